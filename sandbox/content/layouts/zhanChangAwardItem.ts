import { cellRow, image, label, panel } from './kit/notation'
import { line } from './kit/parts'
import { styles } from './kit/styles'

// A range of places in a ranking on the left, its rewards on the right.
export default panel(
  656,
  98,
  image('rankIcon', 'flag/zhangChangRankIcon6', 38, 50),
  label('rankLabel', 72, 50, styles.text),
  cellRow('cellLayer', 5, 435, 51, 88),
  line(328, 2, 600),
)
