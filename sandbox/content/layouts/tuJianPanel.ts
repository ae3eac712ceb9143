import { atlasPage } from './kit/atlasPage'
import { label } from './kit/notation'
import { styles } from './kit/styles'

export default atlasPage(
  { count: 4, firstY: 358 },
  label('desLabel2', 708, 484, styles.heading),
  label('baseProValue', 708, 448, styles.text),
  label('desLabel', 708, 400, styles.heading),
)
