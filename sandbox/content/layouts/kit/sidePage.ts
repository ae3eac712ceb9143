import { box, group, type Items, image, imageSlot, label, list, panel } from './notation'
import { styles } from './styles'

/** The area for the content of a page: beside the column of tabs, and below the picture that is the page's title. */
export const PAGE = { x: 204, y: 24, width: 692, height: 424 }
export const PAGE_MIDDLE = PAGE.x + PAGE.width / 2

/** The column of tabs on the left of the large window. */
export const sideTabs = group('tabLayer', 12, 0, 186, 540)
/** The column of tabs as a list, for panels that create the tabs themselves. */
export const sideTabList = list('tabLayer', 12, 24, 188, 530)
/** The player's money, beside the title of the large window. */
export const moneyCorner = group('moneyLayer', 270, 567, 552, 66)

/** A button that adds the shown player as a friend. It replaces the money in windows that show another player. */
export const friendCorner: Items = [
  box('addFriendBtn', 'board/ui_alphaBoard', 596, 568, 230, 66),
  image('addIcon', 'btn/ui_addFriendBtn', 790, 600),
  label('tipLabel', 752, 600, styles.text, 'right'),
]

/** The size of pages with a layout of their own. The client puts them into `pageLayer`. */
export const PAGE_LAYOUT = { width: PAGE.width, height: 530 }
export const pageLayer = group('panelLayer', PAGE.x, PAGE.y, PAGE_LAYOUT.width, PAGE_LAYOUT.height)

/** A page beside the tabs, with a picture as its title. */
export function sidePage(titleName: string, ...items: Items) {
  return panel(960, 640, imageSlot(titleName, PAGE_MIDDLE, 508), ...items)
}
