import { ColorType } from '../../data/ColorType'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { Node } from '../../engine/Node'
import { QVLabel } from '../widgets/QVLabel'
import type { QVNode } from '../widgets/QVNode'
import { type Item, ItemGrid, type ItemLook } from './ItemGrid'
import { onClickInList } from './onClick'

interface CellOptions extends ItemLook {
  /** Makes the cell a button instead of showing a tooltip. Only has an effect when the cell is created. */
  onPress?: () => unknown
}

interface RowOptions extends CellOptions {
  /** Puts all cells side by side into a single place of the layout, at this distance, each in a frame. */
  spacing?: number
  /** The maximum number of cells. */
  max?: number
}

/** An option for `showItem` and `showItems` that hides the count. */
export const NO_COUNT = { count: -1 }

/** Shows an item at a place of the layout. The cell is created by the first call, and disposed with the owner. */
export function showItem(owner: QVNode, name: string, item: Item, options: CellOptions = {}) {
  return showInCell(owner, owner.find(name), 0, item, options)
}

/**
 * Shows several items. By default the layout has a numbered place for each, with its frame: with the name "cell", they
 * are "cell1", "cell2" and so on. Places without an item are hidden.
 */
export function showItems(
  owner: QVNode,
  name: string,
  items: readonly Item[] | null | undefined,
  { spacing = 0, max = Number.POSITIVE_INFINITY, ...options }: RowOptions = {},
) {
  const list = items ?? []
  if (spacing === 0) {
    fillNumberedPlaces(owner, name, list, max, options)
    return
  }
  const place = owner.find(name)
  // Cells that are no longer needed are hidden.
  const count = Math.max(Math.min(max, list.length), getCells(place).length)
  for (let i = 0; i < count; i++) {
    const cell = showInCell(owner, place, i, list[i], options)
    cell.setGround(true)
    cell.x = i * spacing
    cell.visible = Boolean(list[i])
  }
}

function fillNumberedPlaces(
  owner: QVNode,
  name: string,
  items: readonly Item[],
  max: number,
  options: CellOptions,
) {
  for (let i = 0; i < max; i++) {
    // The first place must exist, so that a wrong name is noticed.
    const place = i === 0 ? owner.find(`${name}1`) : owner.getChildByName(`${name}${i + 1}`)
    if (!place) return
    showInCell(owner, place, 0, items[i], options)
    place.visible = Boolean(items[i])
  }
}

/** Shows only the picture of an item, without count and tooltip. */
export function showItemPicture(owner: QVNode, name: string, template: ItemTemplateInfo | null | undefined) {
  const cell = new ItemGrid()
  cell.setMouseEnabled(false)
  cell.setIsShowCount(false)
  cell.setItemTemplateInfo(template)
  return owner.put(name, cell)
}

/** Shows the name of an item in the colour of its quality. */
export function showItemName(
  owner: QVNode,
  name: string,
  item: { name: string; quality: number } | null | undefined,
) {
  const label = owner.find(name, QVLabel)
  label.text = item?.name ?? ''
  label.color = ColorType.getColorByQuality(item?.quality ?? 0)
}

function showInCell(owner: QVNode, place: Node, index: number, item: Item, options: CellOptions) {
  const cell = getCells(place)[index] ?? addCell(owner, place, options)
  cell.show(item, options)
  return cell
}

function getCells(place: Node) {
  return place.children.filter(child => child instanceof ItemGrid)
}

function addCell(owner: QVNode, place: Node, { onPress }: CellOptions) {
  const cell = owner.own(onPress ? ItemGrid.withoutListener() : new ItemGrid())
  if (onPress) onClickInList(cell.getTouchObj(), onPress, owner)
  place.addChild(cell)
  return cell
}
