import { gameData } from '../../../core/roots'
import { addToList } from '../../../data/addToList'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import type { ItemInfo } from '../../player/ItemInfo'

const { bagType_common, bagType_equip } = CommonStaticType
const PILL_CATEGORIES: readonly number[] = [
  CategoryType.JINJIEDAN,
  CategoryType.CHENGZHANGDAN,
  CategoryType.QIANNENG,
  CategoryType.FEISHENG,
].flat()
const OPENABLE_CATEGORIES: readonly number[] = [CategoryType.BOX, CategoryType.CHENGHAO]

/** The contents of the bags, sorted once for all reminder checks. Worn equipment is left out. */
export class BagTally {
  /** Counts of soul stones (魂石), by template id. */
  readonly hunshiList = new Map<number, number>()
  /** Counts of soul pills (魂魄丹), by template id. */
  readonly hunpoList = new Map<number, number>()
  /** Counts of items collected in events, by template id. */
  readonly activityItemList = new Map<number, number>()
  /** Counts of upgrade pills, by category. */
  readonly danList = new Map<number, number>()
  /** Appearance equipment of companions, by category. */
  readonly advanceEquipList = new Map<number, ItemInfo[]>()
  /** For each empty equipment slot of the player, by category, the first piece in the bags that he can wear now. */
  readonly equipsForEmptySlots = new Map<number, ItemInfo>()
  /** The bags contain a box to open or a title to learn. Potions and materials light no red dot. */
  hasOpenableItem = false
  /**
   * The bags contain a piece of equipment that is better than the worn one, or that can re-roll it because both have
   * the same quality.
   */
  hasUsefulEquip = false

  static countBagItems() {
    const tally = new BagTally()
    for (const item of gameData.itemInfoList.list.values()) {
      if (item.bagType !== bagType_equip) tally.add(item)
    }
    return tally
  }

  /** How many upgrade pills of a category the player has. */
  getDanNum(category = 0) {
    return this.danList.get(category) ?? 0
  }

  private add(item: ItemInfo) {
    const { bagType, templateId, count } = item
    const category = item.template?.categoryId ?? 0
    const isOpenable = bagType === bagType_common && canOpen(item) && item.getCanUse()
    this.hasOpenableItem ||= isOpenable
    if (category === CategoryType.HUNSHI) addTo(this.hunshiList, templateId, count)
    else if (category === CategoryType.HUNPODAN) addTo(this.hunpoList, templateId, count)
    else if (category === CategoryType.ACTIVITY) addTo(this.activityItemList, templateId, count)
    else if (PILL_CATEGORIES.includes(category)) addTo(this.danList, category, count)
    else if (CategoryType.isWaiXingEquip(category)) addToList(this.advanceEquipList, category, item)
    else if (CategoryType.isEquip(category)) this.compareWithWorn(item, category)
  }

  private compareWithWorn(item: ItemInfo, category: number) {
    const worn = gameData.itemInfoList.getBodyEquipByType(category)
    if (!worn) {
      if (item.getCanUse() && !this.equipsForEmptySlots.has(category))
        this.equipsForEmptySlots.set(category, item)
      return
    }
    const isRerollMaterial = item.quality === worn.quality
    const isBetter = item.quality > worn.quality && item.getCanUse()
    this.hasUsefulEquip ||= isRerollMaterial || isBetter
  }
}

/** An item with triggers only opens a panel, so it is no reason for a red dot. */
function canOpen({ template }: ItemInfo) {
  if (!template || template.triggers.length > 0) return false
  return OPENABLE_CATEGORIES.includes(template.categoryId)
}

function addTo(sums: Map<number, number>, key: number, count: number) {
  sums.set(key, (sums.get(key) ?? 0) + count)
}
