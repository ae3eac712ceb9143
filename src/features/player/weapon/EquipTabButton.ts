import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { ItemGrid } from '../../../ui/common/ItemGrid'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { ItemInfo } from '../ItemInfo'

/** The button of an equipment slot. It shows the worn piece, its level, and a red dot if it can be upgraded. */
export abstract class EquipTabButton extends QVNode {
  /** The name of the slot, such as "weapon". */
  protected readonly slotName: string
  private readonly cell: ItemGrid
  private item: ItemInfo | null = null

  /** Calls methods of the subclass before the subclass's own fields are initialized. */
  constructor(protected readonly categoryId: number) {
    super('weaponEquipBtn.ExportJson')
    this.slotName = CategoryType.getNameByCategoryType(categoryId)
    this.cell = this.put('equipCell', ItemGrid.withoutListener())
    this.cell.setIsShowCount(false)
    this.follow(gameData.itemInfoList, EventNames.common_itemCountUpdate, this.itemsUpdate)
    this.setSelect(false)
    this.setItemInfo(this.findWornPiece())
  }

  abstract canUpgrade(): boolean
  /** The text after the name of the slot. */
  protected abstract getLevelText(item: ItemInfo): string

  setItemInfo(item: ItemInfo | null) {
    this.item = item
    this.cell.setItemInfo(item)
    this.itemInfoUpdate()
  }

  /** With `isTip`, a tip tells the player if the slot is empty. */
  getItemInfo(isTip = false) {
    if (!this.item && isTip) {
      facade.tipsManager.quickTip.show(getText('equipTabButton.tipText', this.slotName))
    }
    return this.item
  }

  setSelect(isSelected: boolean) {
    const frame = isSelected ? 'board/ui_board8.png' : 'board/ui_board7.png'
    this.find('btnImg', QVImageView).setFrame(frame)
  }

  /** Shows the level of the worn piece, and whether it can be upgraded. */
  protected itemInfoUpdate() {
    const levelText = this.item ? this.getLevelText(this.item) : ''
    this.setTexts({ nameLabel: this.slotName + levelText })
    this.reveal(this.canUpgrade(), 'tipIcon')
  }

  /** Called after any change in the bags, which may have changed the worn piece, too. */
  private itemsUpdate() {
    const worn = this.findWornPiece()
    if (worn === this.item) this.itemInfoUpdate()
    else this.setItemInfo(worn)
  }

  private findWornPiece() {
    return gameData.itemInfoList.getBodyEquipByType(this.categoryId) ?? null
  }
}
