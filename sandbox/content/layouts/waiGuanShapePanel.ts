import {
  background,
  bar,
  box,
  button,
  cell,
  digits,
  group,
  image,
  imageSlot,
  label,
  panel,
  picture,
} from './kit/notation'
import { BUTTON_HEIGHT, innerBoard, line, textButton } from './kit/parts'
import { styles } from './kit/styles'

/** The area for the companion, with its name above and its pills below. */
const COMPANION_AREA = { x: 204, middle: 415, width: 420 }
const PROPERTIES_AREA = { x: 632, width: 256 }
/** Keeps the count above the glow of a pill that can be used. */
const OVER_GLOW = { zorder: 12 }
const pill = (place: number, x: number, y: number) => [
  imageSlot(`danIcon${place}`, x, y),
  image(`numBg${place}`, 'icon/ui_danCount', x, y - 24, OVER_GLOW),
  label(`numLabel${place}`, x, y - 24, styles.note, 'centre', OVER_GLOW),
]

export default panel(
  960,
  640,
  imageSlot('bg', COMPANION_AREA.x + COMPANION_AREA.width / 2, 344, {
    scale: 0.8,
    scaleX: COMPANION_AREA.width / 560,
  }),
  group('show_panel', COMPANION_AREA.middle - 162, 196, 324, 300),
  box('charaterView', 'board/ui_alphaBoard', 300, 204, 230, 260),
  background('bar/ui_bar17', COMPANION_AREA.middle - 150, 512, 300, 36),
  image('stage_iconbg1', 'flag/ui_stageBg1', 246, 516),
  image('stage_iconbg2', 'flag/ui_stageBg2', 258, 516),
  digits('stage_label1', 7, 246, 516, 'centre'),
  digits('stage_label2', 7, 270, 516, 'centre'),
  label('nameLabel', COMPANION_AREA.middle, 530, styles.heading, 'centre', { room: 260 }),
  button('leftBtn', 'btn/ui_leftBtn', 246, 452),
  button('rightBtn', 'btn/ui_rightBtn', 584, 452),
  [1, 2, 3, 4].map(place => cell(`equipCell${place}`, place % 2 ? 249 : 581, place > 2 ? 255 : 361)),
  pill(1, 297, 169),
  pill(2, 527, 169),
  box('useBtn', 'btn/ui_btn1_2', COMPANION_AREA.middle - 70, 169 - BUTTON_HEIGHT / 2, 140, BUTTON_HEIGHT),
  label('useBtnLabel', COMPANION_AREA.middle, 169, styles.heading, 'centre'),
  label('descLabel1', COMPANION_AREA.middle, 169, styles.ink, 'centre'),

  // The board reaches down behind the materials, which are hidden while another player's companion is shown.
  innerBoard(PROPERTIES_AREA.x, 15, PROPERTIES_AREA.width, 539),
  picture('flag/ui_strengthFlag', PROPERTIES_AREA.x + 48, 524),
  label('combatLabel', PROPERTIES_AREA.x + 84, 524, styles.title),
  group(
    'propertyView',
    PROPERTIES_AREA.x,
    292,
    PROPERTIES_AREA.width,
    210,
    [1, 2, 3, 4, 5].map((row, i) => [
      label(`proName${row}`, 14, 186 - i * 36, styles.note),
      label(`proValue${row}`, 112, 186 - i * 36, styles.text),
      label(`proPlusValue${row}`, PROPERTIES_AREA.width - 12, 186 - i * 36, styles.gain, 'right'),
    ]),
    label('proTipsLabel', 118, 42, styles.note),
    label('proTipsLabel2', PROPERTIES_AREA.width - 12, 14, styles.note, 'right'),
  ),
  group(
    'skillView',
    PROPERTIES_AREA.x,
    140,
    PROPERTIES_AREA.width,
    150,
    [1, 2, 3].map(place => group(`skillCell${place}`, (place - 1) * 85, 38, 86, 86)),
    [1, 2].map(place =>
      group(`line${place}`, 0, 136, PROPERTIES_AREA.width, 4, line(PROPERTIES_AREA.width / 2, 2, 220)),
    ),
  ),

  group(
    'btnView',
    590,
    24,
    298,
    104,
    innerBoard(COMPANION_AREA.x - 590, 15 - 24, 684, 117),
    group(
      'materialPanel',
      -374,
      0,
      330,
      104,
      cell('materialCell', 41, 52),
      label('nameLabel', 96, 80, styles.text, 'left', { room: 210 }),
      background('bar/ui_barBg', 96, 24, 212, 20),
      bar('countBar', 'bar/ui_goldBar', 202, 34, 200),
      label('countLabel', 202, 56, styles.note, 'centre'),
    ),
    group('materialPanel2', -374, 0, 330, 104, cell('materialCell1', 41, 52), cell('materialCell2', 141, 52)),
    label('buyTipsLabel', -30, 86, styles.note),
    image('moneyIcon', 'icon/ui_moneyIcon1', 200, 86, { scale: 0.8 }),
    label('moneyLabel', 220, 86, styles.text),
    textButton('buyBtn', 64, 28, { caption: '补足', width: 140, kind: 'danger' }),
    box('upBtn', 'btn/ui_btn1_2', 160, 28 - BUTTON_HEIGHT / 2, 130, BUTTON_HEIGHT),
    label('upBtnLabel', 225, 28, styles.heading, 'centre'),
  ),
)
