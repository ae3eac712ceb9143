import { figureStage, priceButton } from './kit/copyPage'
import { group, label, panel } from './kit/notation'
import { innerBoard } from './kit/parts'
import { SHEET } from './kit/sidePage'
import { styles } from './kit/styles'

export default panel(
  SHEET.width,
  SHEET.height,
  figureStage('', 170),
  innerBoard(350, 218, 342, 312),
  label('infoLabel1', '副本说明', 364, 498, styles.heading),
  label('infoLabel2', '次数说明', 364, 372, styles.heading),
  innerBoard(0, 0, SHEET.width, 206),
  label('awardLabel', '', 20, 174, styles.heading),
  group('cellLayer', 20, 62, 364, 82),
  label('timeLabel', '', 20, 32, styles.note),
  priceButton('fightBtn', 'btnLabel', 'moneyIcon', 600, 100),
)
