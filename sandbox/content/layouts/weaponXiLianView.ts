import { box, checkBox, image, label, panel } from './kit/notation'
import { innerBoard, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'
import { cell } from './kit/workshop'

const [WIDTH, HEIGHT] = [820, 560]
const [WORN, MATERIAL] = [24, 420]
const COLUMN = 376
const SLOTS = [1, 2, 3, 4, 5]

/** The light of the draw steps from row to row, by the panel's own measure. */
const yOf = (slot: number) => 366 - (slot - 1) * 42

const rolled = (side: number, slot: number, x: number) => [
  label(`proLabel${side}${slot}`, '', x, yOf(slot), styles.text, 'left', { room: 170 }),
  label(`proStarLabel${side}${slot}`, '', x + 176, yOf(slot), styles.text),
]

// The worn piece and its properties at the left, the material at the right.
export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '洗炼'),
  [
    [WORN, 1],
    [MATERIAL, 2],
  ].map(([x = 0, side]) => [
    innerBoard(x, 164, COLUMN, 326),
    cell(`cell${side}`, x + 58, 440),
    label(`nameLabel${side}`, '', x + 112, 440, styles.text, 'left', { room: 250 }),
  ]),
  image('selectImg', 'bar/ui_choiceBar', MATERIAL + COLUMN / 2, yOf(1)),
  SLOTS.map(slot => [
    box(`checkBoxBtn1${slot}`, 'board/ui_alphaBoard', WORN + 4, yOf(slot) - 21, COLUMN - 8, 42),
    checkBox(`checkBox1${slot}`, WORN + 34, yOf(slot)),
    rolled(1, slot, WORN + 62),
    image(`flag1${slot}`, 'flag/ui_tuiJianFlag', WORN + COLUMN - 34, yOf(slot), { scale: 0.8 }),
    rolled(2, slot, MATERIAL + 40),
  ]),
  label('curProLabel', '', WORN + 20, 132, styles.text, 'left', { room: 340 }),
  label('newProLabel', '', MATERIAL + 20, 132, styles.text, 'left', { room: 340 }),
  textButton('huifuBtn', '恢 复', WIDTH / 2 - 130, 66, 190, 'danger'),
  textButton('xilianBtn', '洗 炼', WIDTH / 2 + 130, 66, 190, 'main', 'xilianBtnLabel'),
)
