import { box, group, type Items, image, label, list, panel } from './notation'
import { styles } from './styles'

/** What the column of tabs leaves of the large window, and what a page's own title leaves of that. */
export const PAGE = { x: 204, y: 24, width: 692, height: 424 }
export const PAGE_MIDDLE = PAGE.x + PAGE.width / 2

/** The column of tabs at the left of the large window, and the player's money beside its title. */
export const sideTabs = group('tabLayer', 12, 0, 186, 540)
/** The same as a list, which the panel fills itself. */
export const sideTabList = list('tabLayer', 12, 24, 188, 530)
export const moneyCorner = group('moneyLayer', 270, 567, 552, 66)

/** In its place while another player is looked at. */
export const friendCorner: Items = [
  box('addFriendBtn', 'board/ui_alphaBoard', 596, 568, 230, 66),
  image('addIcon', 'btn/ui_addFriendBtn', 790, 600),
  label('tipLabel', '', 752, 600, styles.text, 'right'),
]

/** Pages that are measured from their own corner stand here. */
export const SHEET = { width: PAGE.width, height: 530 }
export const pageLayer = group('panelLayer', PAGE.x, PAGE.y, SHEET.width, SHEET.height)

/** A page beside the tabs: a picture says what it is about. */
export function sidePage(titleName: string, ...items: Items) {
  return panel(960, 640, image(titleName, '', PAGE_MIDDLE, 508), ...items)
}
