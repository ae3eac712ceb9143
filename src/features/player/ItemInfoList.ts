import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { EventNames } from '../../data/EventNames'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import type { ByteArray } from '../../net/ByteArray'
import type { ItemInfo } from './ItemInfo'

const { bagType_common, bagType_bagEquip, bagType_material, bagType_equip } = CommonStaticType

/** The bags that have a limited number of places. What is worn has its own ones and is never sorted. */
const BAGS: readonly number[] = [bagType_common, bagType_bagEquip, bagType_material]

const DISPATCH_DELAY = 5

/**
 * Everything that the own player holds. Views hear of a burst of changes once, some ticks after its end, and find the
 * bags in order.
 */
export class ItemInfoList extends EventDispatcher {
  readonly list = new Map<number, ItemInfo>()
  /** The items of each bag in the order in which they are shown; there is no bag 0. */
  readonly bagTypeList: ItemInfo[][] = [[], [], [], [], []]
  itemCount = 0
  /** Ticks that are left; 0 while nothing waits. */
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

  /** A held item was read anew and lies in another bag now. */
  moveItem(itemInfo: ItemInfo) {
    const bag = this.getBag(itemInfo)
    if (!bag || bag.includes(itemInfo)) return
    this.takeOutOfBag(itemInfo)
    bag.push(itemInfo)
  }

  removeItem(id: number) {
    const itemInfo = this.list.get(id)
    if (!itemInfo) return
    const { bagType } = itemInfo
    this.itemCount--
    this.list.delete(id)
    this.takeOutOfBag(itemInfo)
    itemInfo.dispose()
    this.tell(EventNames.common_itemInfoDelete, [bagType, id])
  }

  sortAndDispatch() {
    this._listDispatchTick = DISPATCH_DELAY
  }

  countChangeDispatch() {
    this._countDispatchTick = DISPATCH_DELAY
  }

  tick() {
    if (this._listDispatchTick > 0 && --this._listDispatchTick === 0) {
      for (const bagType of BAGS) this.sortBagByType(bagType)
      this.tell(EventNames.common_itemListUpdate)
    }
    if (this._countDispatchTick > 0 && --this._countDispatchTick === 0) {
      this.tell(EventNames.common_itemCountUpdate)
    }
  }

  sortBagByType(bagType: number) {
    this.bagTypeList[bagType]?.sort(compareItems)
  }

  /** Whether each of the bags has so many free places. */
  getHasPos(count: number) {
    return BAGS.every(bagType => this.countFree(bagType) >= count)
  }

  /**
   * Whether one more such thing finds a place in its own bag, or a stack of its kind, though so many others are on their
   * way to him. What the item table does not know may need any bag.
   */
  hasRoomFor(template: ItemTemplateInfo | null, coming = 0) {
    if (!template) return this.getHasPos(coming + 1)
    const { categoryId, templateId } = template
    if (CategoryType.isAmount(categoryId)) return true
    const bagType = CategoryType.getBagType(categoryId)
    if (this.countFree(bagType) > coming) return true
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

  /** The piece that is worn at a place. */
  getBodyEquipByType(categoryId: number) {
    return this.bagTypeList[bagType_equip]!.find(itemInfo => itemInfo.template?.categoryId === categoryId)
  }

  strengthResult(bytes: ByteArray) {
    this.tell(EventNames.weapon_strengthResult, [bytes.readBoolean(), bytes.readNumber()])
  }

  clearData() {
    for (const itemInfo of this.list.values()) itemInfo.dispose()
    this.list.clear()
    for (const bag of this.bagTypeList) bag.length = 0
    this.itemCount = 0
    this._listDispatchTick = 0
    this._countDispatchTick = 0
  }

  private countFree(bagType: number) {
    return (gameData.selfPlayerInfo?.baggageMaxCount ?? 0) - this.bagTypeList[bagType]!.length
  }

  private getBag({ bagType, id }: ItemInfo) {
    const bag = bagType > 0 ? this.bagTypeList[bagType] : undefined
    if (!bag) console.error(`Error: #itemInfo.bagType:${bagType}, id:${id}数据为空`)
    return bag
  }

  private takeOutOfBag(itemInfo: ItemInfo) {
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

/** By kind and strength, the larger stack first; what the item table does not know comes last. */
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
