import type { Node } from '../../src/engine/Node'
import { QVListView } from '../../src/ui/widgets/QVListView'
import type { QVScrollView } from '../../src/ui/widgets/QVScrollView'
import { QVTileContainer } from '../../src/ui/widgets/QVTileContainer'

/** Finds the top-most visible node that fits. */
export function findNode(node: Node, fits: (node: Node) => boolean): Node | null {
  if (!node.visible) return null
  for (const child of [...node.children].reverse()) {
    const found = findNode(child, fits)
    if (found) return found
  }
  return fits(node) ? node : null
}

/** Finds the top-most node with this text, or else the top-most one whose text contains it. */
export function findTextNode(scene: Node, text: string) {
  const textOf = (node: Node) => ('text' in node ? String(node.text) : '')
  return (
    findNode(scene, node => textOf(node) === text) ?? findNode(scene, node => textOf(node).includes(text))
  )
}

/**
 * Finds a cell of a list by its index. If the cell is out of view, this scrolls the list to it and returns null, so the
 * caller tries again.
 */
export function findCell(list: Node | null, index: number): Node | null {
  if (list instanceof QVTileContainer)
    return findOrScroll(list, list.getItemByIndex(index), index, list.getCount())
  if (list instanceof QVListView)
    return findOrScroll(list, list.getItem(index), index, list.getItems().length)
  return list?.children[index] ?? null
}

/** Returns the cell if it is in view, or else scrolls the list to its place and returns null. */
function findOrScroll(list: QVScrollView, cell: Node | null | undefined, index: number, count: number) {
  const middle = cell?.toScene({ x: cell.width / 2, y: cell.height / 2 })
  if (middle && cell!.getRoot() === list.getRoot() && list.printInMouseRect(middle)) return cell!
  if (index < count) list.jumpToPercent((100 * index) / Math.max(1, count - 1))
  return null
}
