import type { Node } from '../../engine/Node'

/** Places nodes side by side, centred around the origin of their parent. */
export function placeInRow(items: readonly Node[], interval: number) {
  items.forEach((item, i) => {
    item.setPosition((i - (items.length - 1) / 2) * interval, 0)
  })
}
