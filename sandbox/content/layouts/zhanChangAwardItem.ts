import { cellRow, image, label, panel } from './kit/notation'
import { line } from './kit/parts'
import { styles } from './kit/styles'

// A range of places in a ranking on the left, its rewards on the right.
export default panel(
  696,
  98,
  image('rankIcon', 'flag/zhangChangRankIcon6', 46, 50),
  label('rankLabel', 84, 50, styles.text),
  cellRow('cellLayer', 5, 447, 51, 88),
  line(348, 2, 640),
)
