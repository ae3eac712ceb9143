import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ItemGrid } from '../../../ui/common/ItemGrid'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ItemInfo } from '../ItemInfo'

/** A place of the equipment, with the piece that is worn there and what the page does with it. */
export abstract class EquipTabButton extends QVNode {
  protected readonly placeName: string
  private readonly cell: ItemGrid
  private item: ItemInfo | null = null

  /** The subclasses' own fields are not there yet when it shows the piece. */
  constructor(protected readonly categoryId: number) {
    super('weaponEquipBtn.ExportJson')
    this.placeName = CategoryType.getNameByCategoryType(categoryId)
    this.cell = this.put('equipCell', new ItemGrid(false, undefined, undefined, false, false))
    this.cell.setIsShowCount(false)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.itemsUpdate)
    this.setSelect(false)
    this.setItemInfo(this.findWorn())
  }

  /** Whether the page can do something for the piece now. */
  abstract canRaise(): boolean
  /** What stands behind the name of the place. */
  protected abstract getLevelText(item: ItemInfo): string

  setItemInfo(item: ItemInfo | null) {
    this.item = item
    this.cell.setItemInfo(item)
    this.itemInfoUpdate()
  }

  /** Says so where nothing is worn, if that is asked for. */
  getItemInfo(isTip = false) {
    if (!this.item && isTip) {
      facade.tipsManager.quickTip.show(getText('equipTabButton.tipText', this.placeName))
    }
    return this.item
  }

  setSelect(isSelected: boolean) {
    const frame = isSelected ? 'board/ui_board8.png' : 'board/ui_board7.png'
    this.find('btnImg', QVImageView).setFrame(frame)
  }

  protected itemInfoUpdate() {
    this.setTexts({ nameLabel: this.placeName + (this.item ? this.getLevelText(this.item) : '') })
    this.reveal(this.canRaise(), 'tipIcon')
  }

  /** A piece may have been put on meanwhile. */
  private itemsUpdate() {
    const worn = this.findWorn()
    if (worn === this.item) this.itemInfoUpdate()
    else this.setItemInfo(worn)
  }

  private findWorn() {
    return gameData.itemInfoList.getBodyEquipByType(this.categoryId) ?? null
  }
}
