import { box, group, label, panel } from './kit/notation'
import { BUTTON_HEIGHT, innerBoard, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [640, 380]
const MIDDLE = WIDTH / 2

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT),
  label('titleName', MIDDLE, HEIGHT - 32, styles.title, 'centre'),
  innerBoard(24, 104, 592, 204),
  label('overContent1', MIDDLE, 226, styles.heading, 'centre'),
  label('overContent2', MIDDLE, 180, styles.text, 'centre'),
  group(
    'waitGroup',
    24,
    104,
    592,
    204,
    label('content1', 296, 164, styles.note, 'centre'),
    label('content2', 82, 104, styles.text),
    label('queuingNumLabel', 148, 104, styles.heading, 'centre'),
    label('content3', 192, 104, styles.text),
    label('numLabel', 450, 104, styles.heading, 'centre'),
    label('content4', 492, 104, styles.text),
    label('content5', 272, 50, styles.text, 'right'),
    label('queuingTimeLabel', 312, 50, styles.heading, 'centre'),
    label('content6', 352, 50, styles.text),
  ),
  box('OKBtn__1', 'btn/ui_btn1_2', MIDDLE - 90, 30, 180, BUTTON_HEIGHT),
  label('btnLabel', MIDDLE, 58, styles.heading, 'centre'),
)
