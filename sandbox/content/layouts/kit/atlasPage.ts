import { background, bar, group, type Items, imageSlot, label, panel, paragraph, picture } from './notation'
import { innerBoard, textButton } from './parts'
import { PAGE, sideTabs } from './sidePage'
import { styles } from './styles'

const FOOTER_HEIGHT = 96
/** The column with the bonuses. */
const BONUS_COLUMN = { x: 692, width: 196 }
/** The boxes at the bottom. The client puts a halo at these places when a box can be opened. */
const REWARD_BOXES = { x: 476, y: 74, spacing: 120 }

/** The texts of the bonuses, one below the other. */
interface Bonuses {
  count: number
  firstY: number
}

/** The number of stars on all pages of the atlas, and a bar with the boxes that these stars open. */
const footer: Items = [
  innerBoard(PAGE.x, PAGE.y, 684, FOOTER_HEIGHT),
  label('desLabel4', PAGE.x + 20, 86, styles.note),
  label('totalLabel', PAGE.x + 20, 52, styles.title),
  background(
    'bar/ui_barBg',
    REWARD_BOXES.x - REWARD_BOXES.spacing - 6,
    REWARD_BOXES.y - 10,
    4 * REWARD_BOXES.spacing + 12,
    20,
  ),
  bar(
    'loadingBar',
    'bar/ui_goldBar',
    REWARD_BOXES.x + REWARD_BOXES.spacing,
    REWARD_BOXES.y,
    4 * REWARD_BOXES.spacing,
    0,
  ),
  [1, 2, 3, 4].map((place, i) => {
    const boxX = REWARD_BOXES.x + i * REWARD_BOXES.spacing
    return [
      imageSlot(`box${place}`, boxX, REWARD_BOXES.y, { scale: 0.8 }),
      picture('icon/ui_danCount', boxX, 38, { scaleX: 1.5, zorder: 3 }),
      label(`progressLabel${place}`, boxX, 38, styles.note, 'centre', { zorder: 4 }),
    ]
  }),
]

/** A page of the atlas: six cards, the bonuses on the right, and the boxes for the stars of all pages at the bottom. */
export function atlasPage({ count, firstY }: Bonuses, ...details: Items) {
  const { x, width } = BONUS_COLUMN
  return panel(
    960,
    640,
    label('titleLabel', 186, 600, styles.note, 'left', { room: 640 }),
    sideTabs,
    group('itemPanel', PAGE.x + 17, 133, 480, 420),
    innerBoard(x, 126, width, 428),
    picture('flag/ui_strengthFlag', x + 40, 526, { scale: 0.8 }),
    label('combatLabel', x + 70, 526, styles.heading),
    details,
    Array.from({ length: count }, (_, i) =>
      label(`starProValue${i + 1}`, x + 16, firstY - i * 30, styles.note),
    ),
    paragraph('tipsLabel', x + 8, 194, width - 16, 52, styles.note, 'centre'),
    textButton('getBtn', x + width / 2, 166, { width: 170, kind: 'main', captionName: 'btnLabel' }),
    footer,
  )
}

/** A card of the atlas: its name and `items` in front of a landscape. */
export function atlasCard(...items: Items) {
  const { width, height, middle } = ATLAS_CARD
  return panel(
    width,
    height,
    group('bg', 0, 0, width, height),
    background('bar/ui_bar17', 0, height - 32, width, 32),
    ...items,
    label('nameLabel', middle, height - 16, styles.text, 'centre', { room: width - 10, zorder: 11 }),
  )
}
/** The size of a card, and the x of its middle. */
export const ATLAS_CARD = { width: 154, height: 204, middle: 77 }
