import type { Node } from '../../engine/Node'

/** Places things side by side, the middle of the row at their parent's origin. */
export function placeInRow(items: readonly Node[], interval: number) {
  items.forEach((item, i) => {
    item.setPosition((i - (items.length - 1) / 2) * interval, 0)
  })
}
