import { box, cell, checkBox, image, label, panel } from './kit/notation'
import { innerBoard, textButton, windowFrame } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [820, 560]
const [WORN_X, MATERIAL_X] = [24, 420]
const COLUMN_WIDTH = 376

/** The y of a row. The client moves the selection light by the same distance from row to row. */
const rowY = (slot: number) => 366 - (slot - 1) * 42

const rolledProperty = (side: number, slot: number, x: number) => [
  label(`proLabel${side}${slot}`, x, rowY(slot), styles.text, 'left', { room: 170 }),
  label(`proStarLabel${side}${slot}`, x + 176, rowY(slot), styles.text),
]

// Re-rolling (洗炼): the worn piece with its properties on the left, the material on the right.
export default panel(
  WIDTH,
  HEIGHT,
  windowFrame(WIDTH, HEIGHT, '洗炼'),
  [
    { side: 1, x: WORN_X },
    { side: 2, x: MATERIAL_X },
  ].map(({ side, x }) => [
    innerBoard(x, 164, COLUMN_WIDTH, 326),
    cell(`cell${side}`, x + 58, 440),
    label(`nameLabel${side}`, x + 112, 440, styles.text, 'left', { room: 250 }),
  ]),
  image('selectImg', 'bar/ui_choiceBar', MATERIAL_X + COLUMN_WIDTH / 2, rowY(1)),
  [1, 2, 3, 4, 5].map(slot => [
    box(`checkBoxBtn1${slot}`, 'board/ui_alphaBoard', WORN_X + 4, rowY(slot) - 21, COLUMN_WIDTH - 8, 42),
    checkBox(`checkBox1${slot}`, WORN_X + 34, rowY(slot)),
    rolledProperty(1, slot, WORN_X + 62),
    image(`flag1${slot}`, 'flag/ui_tuiJianFlag', WORN_X + COLUMN_WIDTH - 34, rowY(slot), { scale: 0.8 }),
    rolledProperty(2, slot, MATERIAL_X + 40),
  ]),
  label('curProLabel', WORN_X + 20, 132, styles.text, 'left', { room: 340 }),
  label('newProLabel', MATERIAL_X + 20, 132, styles.text, 'left', { room: 340 }),
  textButton('huifuBtn', WIDTH / 2 - 130, 66, { caption: '恢 复', width: 190, kind: 'danger' }),
  textButton('xilianBtn', WIDTH / 2 + 130, 66, {
    caption: '洗 炼',
    width: 190,
    kind: 'main',
    captionName: 'xilianBtnLabel',
  }),
)
