import { CategoryType } from '../CategoryType'
import { EquipTemplateInfo } from './EquipTemplateInfo'
import { ItemTemplateInfo } from './ItemTemplateInfo'
import { TemplateList } from './TemplateList'

const CATEGORY_SIZE = 4

/** Every item of the game. */
export class ItemTemplateList extends TemplateList {
  // Items that stand for money and experience where amounts are shown as items
  readonly money0Item = 100004
  readonly money1Item = 100008
  readonly money2Item = 100003
  readonly money3Item = 100005
  readonly money4Item = 100006
  readonly expItem = 100002

  /** The keys of the two kinds of boxes in the celestial palace. */
  readonly tghjKeys = [300001, 300003]

  readonly list = new Map<number, ItemTemplateInfo>()
  readonly equipList = new Map<number, EquipTemplateInfo>()
  readonly otherList = new Map<number, ItemTemplateInfo>()

  override getSliceSize() {
    return 500
  }

  /** The category, which begins the row, decides its form. */
  override parseItem() {
    const categoryId = this._data.readInt()
    this._data.addPosition(-CATEGORY_SIZE)
    if (CategoryType.isEquip(categoryId)) this.file(new EquipTemplateInfo(), this.equipList)
    else this.file(new ItemTemplateInfo(), this.otherList)
  }

  getItem(id: number) {
    return this.list.get(id)
  }

  getEquipItem(id: number) {
    return this.equipList.get(id)
  }

  getOtherItem(id: number) {
    return this.otherList.get(id)
  }

  private file<T extends ItemTemplateInfo>(row: T, group: Map<number, T>) {
    row.readFrom(this._data)
    this.list.set(row.templateId, row)
    group.set(row.templateId, row)
  }
}
