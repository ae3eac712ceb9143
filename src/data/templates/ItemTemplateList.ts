import { CategoryType } from '../CategoryType'
import { EquipTemplateInfo } from './EquipTemplateInfo'
import { ItemTemplateInfo } from './ItemTemplateInfo'
import { TemplateList } from './TemplateList'

const CATEGORY_ID_BYTES = 4

/** All items of the game. */
export class ItemTemplateList extends TemplateList {
  // Items that represent money and experience in lists of items
  readonly money0Item = 100004 // diamonds
  readonly money1Item = 100008 // bound diamonds
  readonly money2Item = 100003 // copper
  readonly money3Item = 100005
  readonly money4Item = 100006
  readonly expItem = 100002

  /** The keys to the two kinds of boxes in the illusion palace. */
  readonly tghjKeys = [300001, 300003]

  readonly list = new Map<number, ItemTemplateInfo>()
  readonly equipList = new Map<number, EquipTemplateInfo>()
  readonly otherList = new Map<number, ItemTemplateInfo>()

  override getSliceSize() {
    return 500
  }

  /** Reads the category at the start of the row first, because it determines the format. */
  override parseItem() {
    const categoryId = this._data.readInt()
    this._data.addPosition(-CATEGORY_ID_BYTES)
    if (CategoryType.isEquip(categoryId)) this.readRow(new EquipTemplateInfo(), this.equipList)
    else this.readRow(new ItemTemplateInfo(), this.otherList)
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

  private readRow<T extends ItemTemplateInfo>(row: T, group: Map<number, T>) {
    row.readFrom(this._data)
    this.list.set(row.templateId, row)
    group.set(row.templateId, row)
  }
}
