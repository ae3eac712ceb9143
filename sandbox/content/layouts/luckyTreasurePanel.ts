import { background, bar, box, button, image, imageSlot, label, panel, picture, within } from './kit/notation'
import { line, nightGround } from './kit/parts'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [912, 632]
const MIDDLE = WIDTH / 2

const [LEFT, RIGHT] = [196, 716]
const CELL_SPACING = (RIGHT - LEFT) / 3
const [TOP, CENTER, BOTTOM] = [464, 350, 236]
/** The cells around the buttons, clockwise from the upper left corner. */
const cells = [
  ...[0, 1, 2, 3].map(i => [LEFT + i * CELL_SPACING, TOP]),
  [RIGHT, CENTER],
  ...[3, 2, 1, 0].map(i => [LEFT + i * CELL_SPACING, BOTTOM]),
  [LEFT, CENTER],
] as const

const BAR = { x: 70, width: 772 }
/** Where each reward box stands along the bar, from 0 at its left end to 1 at its right end. */
const boxPlacesOnBar = [0.17, 0.41, 0.66, 0.95]

export default panel(
  WIDTH,
  HEIGHT,
  nightGround(WIDTH, HEIGHT),
  background('board/ui_plainBoard', 0, 0, WIDTH, HEIGHT),
  imageSlot('backGround', MIDDLE, 290),
  label('titleLabel', MIDDLE, 602, styles.title, 'centre'),
  label('roundLabel', MIDDLE + 74, 600, styles.note),
  line(MIDDLE, 572, WIDTH - 60),
  label('remainLabel', MIDDLE, 532, styles.text, 'right'),
  label('TimesLabel', MIDDLE + 10, 532, styles.heading, 'left', { text: '00:00:00' }),
  label('hasLabel', 40, 602, styles.text),
  label('numsLabel', 820, 602, styles.text, 'right'),
  cells.map(([x, y], i) => image(`cell${i + 1}`, 'cell/ui_cell1', x, y)),
  image('selectIcon2', 'effect/effect_12', MIDDLE, CENTER, { scale: 1.1 }),
  box('selectIcon1', 'board/ui_board15', MIDDLE - 48, CENTER - 48, 96, 96),
  within(
    box('okBtn1', 'btn/ui_btn1_1', MIDDLE - 174, CENTER - 34, 160, 68),
    label('desLabel1', 40, 34, styles.heading, 'centre'),
    image('moneyIcon1', 'icon/ui_luckyToken', 84, 34),
    label('nums1', 118, 34, styles.text, 'centre'),
  ),
  within(
    box('okBtn10', 'btn/ui_btn1_2', MIDDLE + 14, CENTER - 34, 160, 68),
    label('desLabel2', 36, 34, styles.heading, 'centre'),
    picture('icon/ui_luckyToken', 80, 34),
    label('nums2', 118, 34, styles.text, 'centre'),
  ),
  background('bar/ui_barBg', BAR.x - 6, 88, BAR.width + 12, 22),
  bar('countBar', 'bar/ui_goldBar', MIDDLE, 99, BAR.width, 0),
  boxPlacesOnBar.map((place, i) => {
    const x = BAR.x + place * BAR.width
    return [
      image(`awardCell${i + 1}`, 'cell/ui_cell1', x, 112),
      image(`hasGetFlag${i + 1}`, 'flag/ui_acceptedFlag', x, 112, { scale: 0.7 }),
      box(`awardBtn${i + 1}`, 'board/ui_alphaBoard', x - 41, 71, 82, 82),
      picture('bar/ui_bar18', x, 48),
      label(`comNumsLabel${i + 1}`, x, 48, styles.text, 'centre'),
    ]
  }),
  button('closeBtn', 'btn/ui_closeBtn2', WIDTH - 24, HEIGHT - 24),
)
