import {
  background,
  bar,
  box,
  button,
  type Items,
  image,
  imageSlot,
  label,
  panel,
  paragraph,
  text,
  tiles,
  within,
} from './kit/notation'
import { styles } from './kit/styles'

const [WIDTH, HEIGHT] = [960, 640]

// ---- the plots

/** Twenty plots in five columns of four, as an isometric grid. */
const PLOT_GRID = { x: 510, y: 458, columns: 5, rows: 4 }
const PLOT_SPACING = { x: 58, y: 30 }

interface Plot {
  x: number
  y: number
  column: number
  row: number
}
const plots: readonly Plot[] = Array.from({ length: PLOT_GRID.columns * PLOT_GRID.rows }, (_, i) => {
  const [column, row] = [i % PLOT_GRID.columns, Math.floor(i / PLOT_GRID.columns)]
  return {
    x: PLOT_GRID.x + (column - row) * PLOT_SPACING.x,
    y: PLOT_GRID.y - (column + row) * PLOT_SPACING.y,
    column,
    row,
  }
})

/** The columns in the order of the plot numbers, from the middle outwards: small gardens have only the first plots. */
const COLUMN_ORDER = [2, 1, 3, 0, 4]
const plotNumberOf = ({ column, row }: Plot) => COLUMN_ORDER.indexOf(column) * PLOT_GRID.rows + row + 1
/** The plots, drawn from back to front. */
const plotPictures: Items = [...plots]
  .sort((one, other) => other.y - one.y)
  .map(place => image(`land${plotNumberOf(place)}`, 'icon/home_land1', place.x, place.y))

// ---- the owner, the pet, the buttons and the friends

const ownerInfo: Items = [
  background('board/ui_innerBoard', 8, 520, 478, 112),
  image('careerIcon', 'sceneIcon/PlayerHeadIcon2_1', 60, 574),
  label('nameLabel', 108, 604, styles.text, 'left', { room: 236 }),
  label('countLabel', 460, 604, styles.text, 'right'),
  text('仙园', 108, 574, styles.note),
  label('levelLabel', 152, 574, styles.heading),
  background('bar/ui_barBg', 186, 563, 162, 22),
  bar('expBar', 'bar/ui_jadeBar', 267, 574, 150, 0),
  label('expCount', 267, 574, styles.text, 'centre'),
  image('homeLevelImg', 'icon/home_land1', 374, 572, { scale: 0.3 }),
  label('homeLevelLabel', 474, 574, styles.gain, 'right', { room: 74 }),
  label('todayFlatLabel', 108, 541, styles.note),
  label('todayHuntLabel', 300, 541, styles.note),
]

/** The distance of a red dot from the middle of its button. */
const RED_DOT = { x: 28, y: 26 }
const BUTTONS_Y = 586
const buttons: Items = [
  { name: 'shuomingBtn', frame: 'icon/home_rules', x: 612 },
  { name: 'jinjieBtn', frame: 'icon/home_soil', x: 704, redDot: 'jinJieTipIcon' },
  { name: 'liandanBtn', frame: 'icon/home_alchemy', x: 796, redDot: 'lianDanTipIcon' },
  { name: 'closeBtn', frame: 'icon/ui_backIcon', x: 900 },
].map(({ name, frame, x, redDot }) => [
  button(name, frame, x, BUTTONS_Y),
  redDot ? image(redDot, 'icon/ui_numTipIcon', x + RED_DOT.x, BUTTONS_Y + RED_DOT.y) : [],
])

/** The caption below a button, on a dark plate. */
const buttonCaption = (name: string, x: number, y: number, width: number): Items => [
  box(`${name}Bg`, 'board/ui_board3', x - width / 2, y - 17, width, 34),
  label(`${name}Label`, x, y, styles.small, 'centre'),
]

const FEED_BUTTON = { x: 75, y: 150 }
const HUNT_BUTTON = { x: 206, y: 150 }
const pet: Items = [
  imageSlot('nestImg', 135, 306),
  box('petLevelBarBg', 'bar/ui_barBg', 112, 226, 142, 22),
  bar('petLevelBar', 'bar/ui_goldBar', 183, 237, 130, 0),
  label('petLevelLabel', 75, 237, styles.ink, 'centre'),
  label('petExpLabel', 183, 237, styles.text, 'centre'),
  button('feedBtn', 'icon/home_weiyang', FEED_BUTTON.x, FEED_BUTTON.y),
  buttonCaption('feedTime', FEED_BUTTON.x, 94, 142),
  button('huntBtn', 'icon/home_shoulie', HUNT_BUTTON.x, HUNT_BUTTON.y),
  buttonCaption('huntTime', HUNT_BUTTON.x, 94, 106),
  box('foodTipBg', 'board/ui_board3', 30, 186, 50, 32),
  label('foodCount', 55, 202, styles.text, 'centre'),
  box('petChatBg', 'board/ui_innerBoard', 10, 438, 276, 74),
  paragraph('petChatLabel', 24, 442, 252, 60, styles.small),
]

const DRAWER = { x: 258, top: 45, width: 692, height: 240 }
/** The drawer with the list of friends. The client slides it up and down, and places it by its upper edge. */
const drawer = within(
  box('friendBtn', 'board/ui_plainBoard', DRAWER.x, DRAWER.top - DRAWER.height, DRAWER.width, DRAWER.height, {
    anchor: [0.5, 1],
    zorder: 6,
  }),
  text('仙友仙园', DRAWER.width / 2, DRAWER.height - 25, styles.heading, 'centre'),
  image('friendTipIcon', 'icon/ui_numTipIcon', DRAWER.width / 2 + 66, DRAWER.height - 16),
  label('emptyLabel', DRAWER.width / 2, 100, styles.text, 'centre', {
    text: '好友和家族成员60级起才有仙园可逛',
    visible: false,
  }),
  tiles('scrollView__1', 14, 8, DRAWER.width - 28, 183, 'horizontal'),
)

export default panel(
  WIDTH,
  HEIGHT,
  imageSlot('bg', WIDTH / 2, HEIGHT / 2),
  plotPictures,
  pet,
  ownerInfo,
  buttons,
  button('landBtn', 'icon/home_bozhong', 872, 336),
  buttonCaption('time', 872, 276, 140),
  drawer,
)
