import { gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { fileUnder } from '../../../data/fileUnder'
import type { ItemInfo } from '../../player/ItemInfo'

const { bagType_common, bagType_equip } = CommonStaticType
const PILLS: readonly number[] = [
  CategoryType.JINJIEDAN,
  CategoryType.CHENGZHANGDAN,
  CategoryType.QIANNENG,
  CategoryType.FEISHENG,
].flat()
const OPENABLE: readonly number[] = [CategoryType.BOX, CategoryType.CHENGHAO]

/** What the bags hold, sorted once for all who ask. What is worn does not count. */
export class BagTally {
  // By template id: soul stones, soul pills, and what events collect
  readonly hunshiList = new Map<number, number>()
  readonly hunpoList = new Map<number, number>()
  readonly activityItemList = new Map<number, number>()
  /** Pills, by category. */
  readonly danList = new Map<number, number>()
  /** What mount, wing and the like can wear, by category. */
  readonly advanceEquipList = new Map<number, ItemInfo[]>()
  /** Of each place of the body that is bare, the first piece that he can wear there now. */
  readonly missingEquips = new Map<number, ItemInfo>()
  /** To open, or to learn a title from: potions and materials wait for nobody. */
  hasItem = false
  /** Better than the worn one, or as good and useful for washing. */
  hasGoodEquip = false

  /** Looks through the bags. */
  static take() {
    const tally = new BagTally()
    for (const item of gameData.itemInfoList.list.values()) {
      if (item.bagType !== bagType_equip) tally.add(item)
    }
    return tally
  }

  getDanNum(category = 0) {
    return this.danList.get(category) ?? 0
  }

  private add(item: ItemInfo) {
    const { bagType, templateId, count } = item
    const category = item.template?.categoryId ?? 0
    this.hasItem ||= bagType === bagType_common && canOpen(item) && item.getCanUse()
    if (category === CategoryType.HUNSHI) addTo(this.hunshiList, templateId, count)
    else if (category === CategoryType.HUNPODAN) addTo(this.hunpoList, templateId, count)
    else if (category === CategoryType.ACTIVITY) addTo(this.activityItemList, templateId, count)
    else if (PILLS.includes(category)) addTo(this.danList, category, count)
    else if (CategoryType.isWaiXingEquip(category)) fileUnder(this.advanceEquipList, category, item)
    else if (CategoryType.isEquip(category)) this.compare(item, category)
  }

  private compare(item: ItemInfo, category: number) {
    const worn = gameData.itemInfoList.getBodyEquipByType(category)
    if (worn && item.quality === worn.quality) this.hasGoodEquip = true
    else if (!item.getCanUse()) return
    else if (worn) this.hasGoodEquip ||= item.quality > worn.quality
    else if (!this.missingEquips.has(category)) this.missingEquips.set(category, item)
  }
}

/** What only leads to a page stays as it is. */
function canOpen({ template }: ItemInfo) {
  return template !== null && OPENABLE.includes(template.categoryId) && template.triggers.length === 0
}

function addTo(sums: Map<number, number>, key: number, count: number) {
  sums.set(key, (sums.get(key) ?? 0) + count)
}
