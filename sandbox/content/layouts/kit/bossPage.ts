import { button, group, type Items, imageSlot, label, panel } from './notation'
import { innerBoard, TAB_AREA } from './parts'
import { moneyCorner } from './sidePage'
import { styles } from './styles'

/** The height of the line of text below the cards. */
export const BOSS_FOOTER_HEIGHT = 50
const FOOTER_Y = TAB_AREA.y + BOSS_FOOTER_HEIGHT / 2

/** The player's money beside the title, and the help button in the lower right corner. */
export const moneyAndHelp: Items = [
  moneyCorner,
  label('helpLabel', 800, FOOTER_Y, styles.note, 'right'),
  button('click_btn', 'btn/ui_helpBtn', 840, FOOTER_Y),
]

/** How many more challenges the player can buy today. */
export const purchasesLeft: Items = [
  label('desLabel', 40, FOOTER_Y, styles.note),
  label('timesLabel', 232, FOOTER_Y, styles.text),
]

/** The size of a card. Three of them fit beside each other. */
export const BOSS_CARD = { width: 284, height: 480, middle: 142 }

/** A card with the boss and his name in front of a background. `items` are the texts and buttons below him. */
export function bossCard(backgroundName: string, ...items: Items) {
  const { width, height, middle } = BOSS_CARD
  return panel(
    width,
    height,
    innerBoard(0, 0, width, height),
    imageSlot(backgroundName, middle, 352, { scale: 0.3 }),
    group('characterLayer', middle, 330, 0, 0),
    label('nameLabel', middle, height - 26, styles.heading, 'centre', { room: 190 }),
    ...items,
  )
}
