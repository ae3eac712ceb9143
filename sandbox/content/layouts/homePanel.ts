import { bar, box, button, type Items, image, label, panel, paragraph, tiles, within } from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [960, 640]

// ---- the lands

/** Twenty lands in five lines of four, seen from above and from the side. */
const FIELD = { x: 510, y: 458, columns: 5, rows: 4 }
const STEP = { x: 58, y: 30 }

interface Land {
  x: number
  y: number
  column: number
  row: number
}
const places: readonly Land[] = Array.from({ length: FIELD.columns * FIELD.rows }, (_, i) => {
  const [column, row] = [i % FIELD.columns, Math.floor(i / FIELD.columns)]
  return { x: FIELD.x + (column - row) * STEP.x, y: FIELD.y - (column + row) * STEP.y, column, row }
})

/** A garden begins with the line in its middle. */
const LINES = [2, 1, 3, 0, 4]
const numberOf = ({ column, row }: Land) => LINES.indexOf(column) * FIELD.rows + row + 1
/** What is nearer stands before what is farther away. */
const lands: Items = [...places]
  .sort((one, other) => other.y - one.y)
  .map(place => image(`land${numberOf(place)}`, 'icon/home_land1', place.x, place.y))

// ---- what stands around them

const owner: Items = [
  box('', 'board/ui_innerBoard', 8, 520, 478, 112),
  image('careerIcon', 'sceneIcon/PlayerHeadIcon2_1', 60, 574),
  label('nameLabel', '', 108, 604, styles.text, 'left', { room: 236 }),
  label('countLabel', '', 460, 604, styles.text, 'right'),
  label('', '仙园', 108, 574, styles.note),
  label('levelLabel', '', 152, 574, styles.heading),
  box('', 'bar/ui_barBg', 186, 563, 162, 22),
  bar('expBar', 'bar/ui_jadeBar', 267, 574, 150, 0),
  label('expCount', '', 267, 574, styles.text, 'centre'),
  image('homeLevelImg', 'icon/home_land1', 374, 572, { scale: 0.3 }),
  label('homeLevelLabel', '', 474, 574, styles.gain, 'right', { room: 74 }),
  label('todayFlatLabel', '', 108, 541, styles.note),
  label('todayHuntLabel', '', 300, 541, styles.note),
]

const RED_DOT = { x: 28, y: 26 }
const buttons: Items = [
  ['shuomingBtn', 'icon/home_rules', 612, ''],
  ['jinjieBtn', 'icon/home_soil', 704, 'jinJieTipIcon'],
  ['liandanBtn', 'icon/home_alchemy', 796, 'lianDanTipIcon'],
  ['closeBtn', 'icon/ui_backIcon', 900, ''],
].map(([name = '', frame = '', x = 0, dot]) => [
  button(String(name), String(frame), Number(x), 586),
  dot ? image(String(dot), 'icon/ui_numTipIcon', Number(x) + RED_DOT.x, 586 + RED_DOT.y) : [],
])

const words = { ...styles.text, fontSize: 20 }

/** A button's word, on a dark plate below it. */
const note = (name: string, x: number, y: number, width: number): Items => [
  box(`${name}Bg`, 'board/ui_board3', x - width / 2, y - 17, width, 34),
  label(`${name}Label`, '', x, y, words, 'centre'),
]

const CARE = { x: 75, y: 150 }
const HUNT = { x: 198, y: 150 }
const pet: Items = [
  image('nestImg', '', 135, 306),
  box('petLevelBarBg', 'bar/ui_barBg', 112, 226, 142, 22),
  bar('petLevelBar', 'bar/ui_goldBar', 183, 237, 130, 0),
  label('petLevelLabel', '', 75, 237, styles.ink, 'centre'),
  label('petExpLabel', '', 183, 237, styles.text, 'centre'),
  button('feedBtn', 'icon/home_weiyang', CARE.x, CARE.y),
  note('feedTime', CARE.x, 94, 134),
  button('huntBtn', 'icon/home_shoulie', HUNT.x, HUNT.y),
  note('huntTime', HUNT.x, 94, 106),
  box('foodTipBg', 'board/ui_board3', 30, 186, 50, 32),
  label('foodCount', '', 55, 202, styles.text, 'centre'),
  box('petChatBg', 'board/ui_innerBoard', 10, 438, 276, 74),
  paragraph('petChatLabel', '', 24, 442, 252, 60, words),
]

const DRAWER = { x: 258, top: 45, width: 692, height: 240, handle: 45 }
/** Held by its upper edge, since it slides. */
const drawer = within(
  box('friendBtn', 'board/ui_panelBoard', DRAWER.x, DRAWER.top - DRAWER.height, DRAWER.width, DRAWER.height, {
    anchor: [0.5, 1],
    zorder: 6,
  }),
  label('', '仙友仙园', DRAWER.width / 2, DRAWER.height - 25, styles.heading, 'centre'),
  image('friendTipIcon', 'icon/ui_numTipIcon', DRAWER.width / 2 + 66, DRAWER.height - 16),
  label('emptyLabel', '好友和家族成员60级起才有仙园可逛', DRAWER.width / 2, 100, styles.text, 'centre', {
    visible: false,
  }),
  tiles('scrollView__1', 14, 8, DRAWER.width - 28, 183, 'horizontal'),
)

export default panel(
  WIDTH,
  HEIGHT,
  image('bg', '', WIDTH / 2, HEIGHT / 2),
  lands,
  pet,
  owner,
  buttons,
  button('landBtn', 'icon/home_bozhong', 872, 336),
  note('time', 872, 276, 140),
  drawer,
)
