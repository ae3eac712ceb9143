import { button, group, type Items, image, label, panel } from './notation'
import { innerBoard, TAB_AREA } from './parts'
import { moneyCorner } from './sidePage'
import { styles } from './styles'

/** Below the cards. */
export const BOSS_FOOT = 50
const y = TAB_AREA.y + BOSS_FOOT / 2

/** The money beside the title, and in the lower right corner what one should know of bosses. */
export const bossHelp: Items = [
  moneyCorner,
  label('helpLabel', '', 800, y, styles.note, 'right'),
  button('click_btn', 'btn/ui_helpBtn', 840, y),
]

/** How many challenges can still be paid for today. */
export const purchasesLeft: Items = [
  label('desLabel', '', 40, y, styles.note),
  label('timesLabel', '', 232, y, styles.text),
]

/** One of three beside each other. */
export const BOSS_CARD = { width: 284, height: 480, middle: 142 }

/** Somebody before his picture, with his name, and below him what the card is for. */
export function bossCard(ground: string, ...items: Items) {
  const { width, height, middle } = BOSS_CARD
  return panel(
    width,
    height,
    innerBoard(0, 0, width, height),
    image(ground, '', middle, 352, { scale: 0.3 }),
    group('characterLayer', middle, 310, 0, 0),
    label('nameLabel', '', middle, height - 26, styles.heading, 'centre', { room: 190 }),
    ...items,
  )
}
