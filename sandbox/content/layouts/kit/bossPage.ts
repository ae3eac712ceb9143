import { button, type Items, label } from './notation'
import { TAB_AREA } from './parts'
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
