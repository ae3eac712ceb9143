import { box, group, image, label, panel, paragraph } from './kit/notation'
import { textButton } from './kit/parts'
import { styles } from './kit/styles'

const WIDTH = 472

export default panel(
  WIDTH,
  330,
  box('maskBtn', 'board/ui_alphaBoard', 0, 0, 60, 60),
  label('titleLabel', 0, 308, styles.heading),
  paragraph('infoLabel', 0, 166, WIDTH, 120, styles.text),
  image('awardIcon1', 'icon/ui_expIcon', 16, 140),
  label('awardLabel1', 40, 140, styles.heading),
  image('awardIcon2', 'icon/ui_moneyIcon2', 226, 140),
  label('awardLabel2', 250, 140, styles.heading),
  group('cellLayer', 0, 30, 82, 82),
  textButton('taskBtn', WIDTH / 2, -20, { width: 220, kind: 'main' }),
  label('btnLabel', WIDTH / 2, -20, styles.heading, 'centre'),
)
