import { showItem } from '../../ui/common/showItem'
import type { QVNode } from '../../ui/widgets/QVNode'

const LAST_DAY = 7
/** The last day has three cells in the layout: "cell7", "cell8" and "cell9". Each other day has one. */
const LAST_DAY_CELL_COUNT = 3

/** Shows the gift of one of the seven days of a sign-in. */
export function showDayItems(owner: QVNode, day: number, items: readonly (readonly number[])[]) {
  const cellCount = day === LAST_DAY ? LAST_DAY_CELL_COUNT : 1
  for (let i = 0; i < cellCount; i++) showItem(owner, `cell${day + i}`, items[i])
}
