import { box, group, type Items, label, panel } from './kit/notation'
import { BUTTON_HEIGHT, innerBoard, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [640, 380]
const MIDDLE = WIDTH / 2

/** A number with what stands before and after it. */
const line = (y: number, before: string, number: string, after: string): Items => [
  label(before, '', 236, y, styles.text, 'right'),
  label(number, '', 296, y, styles.heading, 'centre'),
  label(after, '', 356, y, styles.text),
]

export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, ''),
  label('titleName', '', MIDDLE, HEIGHT - 32, styles.title, 'centre'),
  innerBoard(24, 104, 592, 204),
  label('overContent1', '', MIDDLE, 226, styles.heading, 'centre'),
  label('overContent2', '', MIDDLE, 180, styles.text, 'centre'),
  group(
    'waitGroup',
    24,
    104,
    592,
    204,
    label('content1', '', 296, 164, styles.note, 'centre'),
    label('content2', '', 92, 104, styles.text),
    label('queuingNumLabel', '', 160, 104, styles.heading, 'centre'),
    label('content3', '', 202, 104, styles.text),
    label('numLabel', '', 456, 104, styles.heading, 'centre'),
    label('content4', '', 498, 104, styles.text),
    line(48, 'content5', 'queuingTimeLabel', 'content6'),
  ),
  box('OKBtn__1', 'btn/ui_btn1_2', MIDDLE - 90, 30, 180, BUTTON_HEIGHT),
  label('btnLabel', '', MIDDLE, 58, styles.heading, 'centre'),
)
