import { bar, box, image, label, panel } from './kit/notation'
import { innerBoard, line } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [432, 530]
const MIDDLE = WIDTH / 2
const COLUMN_X = [20, 228]
const PROPERTY_COUNT = 13

/** A property with its value. There are two in each row. */
const property = (i: number) => {
  const x = COLUMN_X[i % 2]!
  const y = 374 - Math.floor(i / 2) * 34
  return [
    label(`proName${i + 1}`, x, y, styles.note),
    label(`proValue${i + 1}`, x + 188, y, styles.text, 'right'),
  ]
}

const relationRow = (name: string, y: number) => [
  label(`${name}Title`, 20, y, styles.note),
  label(`${name}Label`, 110, y, styles.text, 'left', { text: '无', room: 300 }),
]

export default panel(
  WIDTH,
  HEIGHT,
  innerBoard(0, 0, WIDTH, HEIGHT),
  relationRow('club', 508),
  relationRow('marry', 478),
  relationRow('jieyi', 448),
  label('expTitel', 20, 414, styles.note, 'left', { text: '经验' }),
  box('ImageView_736612_Copy0', 'bar/ui_barBg', 80, 404, 332, 20),
  bar('expBar', 'bar/ui_jadeBar', 246, 414, 320),
  label('expLabel', 246, 414, styles.small, 'centre'),
  Array.from({ length: PROPERTY_COUNT }, (_, i) => property(i)),
  line(MIDDLE, 142, 392),
  [1, 2, 3, 4].map(place => image(`skillCell${place}`, 'cell/ui_cell2', MIDDLE + (place - 2.5) * 100, 76)),
)
