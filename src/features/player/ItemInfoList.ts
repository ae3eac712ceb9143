import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { ByteArray } from '../../net/ByteArray'
import type { ItemInfo } from './ItemInfo'

const { bagType_common, bagType_bagEquip, bagType_material, bagType_equip } = CommonStaticType

/** The bags with a limited number of slots. They are kept sorted; the list of worn pieces is not. */
const LIMITED_BAGS: readonly number[] = [bagType_common, bagType_bagEquip, bagType_material]

const DISPATCH_DELAY_TICKS = 5

/**
 * All items of the local player, in his bags and worn. Events about changes are debounced: they are dispatched once
 * after a burst of changes, when the bags are sorted. Only the event for a removed item is dispatched at once.
 */
export class ItemInfoList extends EventDispatcher {
  readonly list = new Map<number, ItemInfo>()
  /** The items of each bag, by bag type, in the order in which they are shown. There is no bag 0. */
  readonly bagTypeList: ItemInfo[][] = [[], [], [], [], []]
  itemCount = 0
  // Ticks until the event about the list or the count is dispatched; 0 if no event is due
  private _listDispatchTick = 0
  private _countDispatchTick = 0

  initTick() {
    facade.ticker.addTick(this.tick, this)
  }

  addItem(itemInfo: ItemInfo) {
    const bag = this.getBag(itemInfo)
    if (!bag) return
    if (!this.list.has(itemInfo.id)) {
      this.itemCount++
      bag.push(itemInfo)
    }
    this.list.set(itemInfo.id, itemInfo)
  }

  /** Called after the bag type of an item has changed. */
  moveItem(itemInfo: ItemInfo) {
    const bag = this.getBag(itemInfo)
    if (!bag || bag.includes(itemInfo)) return
    this.removeFromBags(itemInfo)
    bag.push(itemInfo)
  }

  removeItem(id: number) {
    const itemInfo = this.list.get(id)
    if (!itemInfo) return
    const { bagType } = itemInfo
    this.itemCount--
    this.list.delete(id)
    this.removeFromBags(itemInfo)
    itemInfo.dispose()
    this.tell(EventNames.common_itemInfoDelete, [bagType, id])
  }

  /** Schedules the event that items were added, moved or removed. */
  sortAndDispatch() {
    this._listDispatchTick = DISPATCH_DELAY_TICKS
  }

  /** Schedules the event that the count of items has changed. */
  countChangeDispatch() {
    this._countDispatchTick = DISPATCH_DELAY_TICKS
  }

  tick() {
    if (this._listDispatchTick > 0 && --this._listDispatchTick === 0) {
      for (const bagType of LIMITED_BAGS) this.sortBagByType(bagType)
      this.tell(EventNames.common_itemListUpdate)
    }
    if (this._countDispatchTick > 0 && --this._countDispatchTick === 0) {
      this.tell(EventNames.common_itemCountUpdate)
    }
  }

  sortBagByType(bagType: number) {
    this.bagTypeList[bagType]?.sort(compareItems)
  }

  /** Whether every bag has this number of free slots. */
  getHasPos(count: number) {
    return LIMITED_BAGS.every(bagType => this.countFreeSlots(bagType) >= count)
  }

  /**
   * Whether the bag has room for one more item of this kind, in a free slot or on a stack. `coming` is the number of
   * items that were requested before and have not arrived yet. An item without a template could go into any bag, so all
   * of them need room.
   */
  hasRoomFor(template: ItemTemplateInfo | null, coming = 0) {
    if (!template) return this.getHasPos(coming + 1)
    const { categoryId, templateId } = template
    if (CategoryType.isCurrency(categoryId)) return true
    const bagType = CategoryType.getBagType(categoryId)
    if (this.countFreeSlots(bagType) > coming) return true
    const stackSize = CategoryType.getStackSize(categoryId)
    return this.bagTypeList[bagType]!.some(
      item => item.templateId === templateId && item.count + coming < stackSize,
    )
  }

  getItemById(itemId: number) {
    return this.list.get(itemId)
  }

  getCountByTempId(templateId: number) {
    return this.sumCounts(itemInfo => itemInfo.templateId === templateId)
  }

  getCountByCategoryId(categoryId: number) {
    return this.sumCounts(itemInfo => itemInfo.template?.categoryId === categoryId)
  }

  getItemInfoByTempId(templateId: number) {
    for (const itemInfo of this.list.values()) {
      if (itemInfo.templateId === templateId) return itemInfo
    }
    return undefined
  }

  /** The worn piece of a category. */
  getBodyEquipByType(categoryId: number) {
    return this.bagTypeList[bagType_equip]!.find(itemInfo => itemInfo.template?.categoryId === categoryId)
  }

  /** Reads the result of strengthening a piece (强化). */
  strengthResult(bytes: ByteArray) {
    const isDone = bytes.readBoolean()
    const itemId = bytes.readNumber()
    this.tell(EventNames.weapon_strengthResult, [isDone, itemId])
  }

  clearData() {
    for (const itemInfo of this.list.values()) itemInfo.dispose()
    this.list.clear()
    for (const bag of this.bagTypeList) bag.length = 0
    this.itemCount = 0
    this._listDispatchTick = 0
    this._countDispatchTick = 0
  }

  private countFreeSlots(bagType: number) {
    const slotCount = gameData.selfPlayerInfo?.baggageMaxCount ?? 0
    return slotCount - this.bagTypeList[bagType]!.length
  }

  private getBag({ bagType, id }: ItemInfo) {
    const bag = bagType > 0 ? this.bagTypeList[bagType] : undefined
    if (!bag) console.error(`Error: #itemInfo.bagType:${bagType}, id:${id}数据为空`)
    return bag
  }

  private removeFromBags(itemInfo: ItemInfo) {
    for (const bag of this.bagTypeList) {
      const index = bag.indexOf(itemInfo)
      if (index >= 0) bag.splice(index, 1)
    }
  }

  private sumCounts(matches: (itemInfo: ItemInfo) => boolean) {
    let sum = 0
    for (const itemInfo of this.list.values()) {
      if (matches(itemInfo)) sum += itemInfo.count
    }
    return sum
  }
}

/** Sorts by category, item, quality and strengthening level; larger stacks first, items without a template last. */
function compareItems(one: ItemInfo, other: ItemInfo) {
  if (!one.template || !other.template) return Number(!one.template) - Number(!other.template)
  return (
    one.template.categoryId - other.template.categoryId ||
    one.templateId - other.templateId ||
    one.quality - other.quality ||
    one.qhLevel - other.qhLevel ||
    other.count - one.count
  )
}
