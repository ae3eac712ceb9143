import { background, button, cellRow, image, imageSlot, label, panel, paragraph } from './kit/notation'
import { innerBoard, textButton } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [820, 500]
const CONTENT_MIDDLE_X = 540

export default panel(
  WIDTH,
  HEIGHT,
  background('board/ui_panelBoard', 120, 20, WIDTH - 120, 440),
  imageSlot('beautyImg', 150, 240, { scale: 0.82 }),
  imageSlot('titleImg', CONTENT_MIDDLE_X, 412),
  label('tiemDesc', CONTENT_MIDDLE_X, 364, styles.note, 'right', { text: '今日剩余' }),
  label('timeLabel', CONTENT_MIDDLE_X + 12, 364, styles.heading),
  paragraph('descLabel', 310, 300, 460, 36, styles.text, 'centre'),
  innerBoard(296, 116, 490, 168),
  image('tipImg', 'icon/ui_boxIcon4', 334, 254, { scale: 0.5 }),
  // The name of the first reward
  label('awardName', 362, 254, styles.heading),
  cellRow('cell', 5, CONTENT_MIDDLE_X, 178, 94),
  textButton('getBtn', CONTENT_MIDDLE_X, 72, { width: 200, kind: 'main', captionName: 'btnLabel' }),
  button('closeBtn', 'btn/ui_closeBtn2', WIDTH - 20, 440),
)
