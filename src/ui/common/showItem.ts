import { ColorType } from '../../data/ColorType'
import type { Node } from '../../engine/Node'
import { QVLabel } from '../widgets/QVLabel'
import type { QVNode } from '../widgets/QVNode'
import { type Item, ItemGrid, type ItemLook } from './ItemGrid'
import { onClick } from './onClick'

interface CellOptions extends ItemLook {
  /** With the frame on which icons lie, where the layout has none. */
  ground?: boolean
  /** The cell is a button, instead of telling about its item. It counts when the cell is made. */
  onPress?: () => unknown
}

interface RowOptions extends CellOptions {
  /** Beside each other in a single place of the layout, so far from one to the next. */
  pitch?: number
  /** There are never more cells. */
  most?: number
}

/** Shows an item in the place that the layout has for it. The cell is made once, and ends with its owner. */
export function showItem(owner: QVNode, name: string, item: Item, options: CellOptions = {}) {
  return fill(owner, owner.find(name), 0, item, options)
}

/** Shows awards or materials in the places "cell1", "cell2" …, of which there is one at least. The others are hidden. */
export function showItems(
  owner: QVNode,
  name: string,
  items: readonly Item[] | null | undefined,
  { pitch = 0, most = Number.POSITIVE_INFINITY, ...options }: RowOptions = {},
) {
  const list = items ?? []
  if (pitch === 0) {
    for (let i = 0; i < most; i++) {
      const place = i === 0 ? owner.find(`${name}1`) : owner.getChildByName(`${name}${i + 1}`)
      if (!place) return
      fill(owner, place, 0, list[i], options)
      place.visible = Boolean(list[i])
    }
    return
  }
  const place = owner.find(name)
  const count = Math.max(Math.min(most, list.length), getCells(place).length)
  for (let i = 0; i < count; i++) {
    const cell = fill(owner, place, i, list[i], options)
    cell.x = i * pitch
    cell.visible = Boolean(list[i])
  }
}

/** The name of a thing in the colour of its quality. */
export function showItemName(
  owner: QVNode,
  name: string,
  item: { name: string; quality: number } | null | undefined,
) {
  const label = owner.find(name, QVLabel)
  label.text = item?.name ?? ''
  label.color = ColorType.getColorByQuality(item?.quality ?? 0)
}

function fill(owner: QVNode, place: Node, index: number, item: Item, options: CellOptions) {
  const cell = getCells(place)[index] ?? addCell(owner, place, options)
  cell.show(item, options)
  return cell
}

function getCells(place: Node) {
  return place.children.filter(child => child instanceof ItemGrid)
}

function addCell(owner: QVNode, place: Node, { ground, onPress }: CellOptions) {
  const cell = owner.own(new ItemGrid(ground, undefined, undefined, false, !onPress))
  if (onPress) onClick(cell.getTouchObj(), onPress, owner, true)
  place.addChild(cell)
  return cell
}
