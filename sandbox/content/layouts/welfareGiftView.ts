import { background, group, label, paragraph } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { PAGE, PAGE_MIDDLE, sidePage } from './kit/sidePage'
import { styles } from './kit/styles'

const TEXT_AREA = { x: PAGE.x + 50, width: PAGE.width - 100 }

export default sidePage(
  'titileBg',
  innerBoard(PAGE.x, PAGE.y, PAGE.width, PAGE.height),
  paragraph('tipsLabel1', TEXT_AREA.x, 330, TEXT_AREA.width, 70, styles.text),
  paragraph('tipsLabel2', TEXT_AREA.x, 266, TEXT_AREA.width, 60, styles.note),
  label('tipsLabel3', PAGE_MIDDLE - 200, 208, styles.heading, 'right'),
  background('board/ui_board3', PAGE_MIDDLE - 190, 180, 420, 56),
  group('labelLayer', PAGE_MIDDLE - 176, 187, 392, 42),
  textButton('getBtn', PAGE_MIDDLE, 110, { width: 200, kind: 'main', captionName: 'btnLabel' }),
)
