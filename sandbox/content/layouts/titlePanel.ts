import { image, label, panel, paragraph, text, tiles } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { moneyCorner } from './kit/sidePage'
import { styles } from './kit/styles'

const DESCRIPTION_X = 648
const DESCRIPTION_MIDDLE = DESCRIPTION_X + 120

// The kinds of titles on the left, the titles of one kind in the middle, the selected title's text on the right.
export default panel(
  960,
  640,
  moneyCorner,
  tiles('btn_ScrollView__1', 24, 24, 285, 530),
  tiles('titleLayer__1', 316, 24, 320, 530),
  innerBoard(DESCRIPTION_X, 24, 240, 530),
  text('称号说明', DESCRIPTION_MIDDLE, 520, styles.heading, 'centre'),
  paragraph('infoLabel', DESCRIPTION_X + 18, 280, 204, 200, styles.text),
  label('timeLabel', DESCRIPTION_MIDDLE, 236, styles.note, 'centre', { room: 210 }),
  image('noGetIcon', 'flag/ui_notGetFlag', DESCRIPTION_MIDDLE, 140),
  textButton('Btn_get', DESCRIPTION_MIDDLE, 76, { width: 180, kind: 'main', captionName: 'btnName' }),
)
