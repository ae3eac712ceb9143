import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Disposable } from '../../../ui/widgets/Belongings'
import type { ItemInfo } from '../ItemInfo'
import { EquipTabButton } from './EquipTabButton'

/** The button of an equipment slot in the strengthening panel. */
export class StrengthEquipTabButton extends EquipTabButton {
  // Only declared: the base constructor already sets it, and an initializer here would reset it afterwards.
  declare private itemListener: Disposable | null | undefined

  constructor(categoryId: number) {
    super(categoryId)
    const { moneyInfo } = gameData.selfPlayerInfo!
    this.follow(moneyInfo, EventNames.playerInfo_moneyUpdate, this.itemInfoUpdate)
  }

  override setItemInfo(item: ItemInfo | null) {
    this.itemListener = this.drop(this.itemListener)
    if (item) this.itemListener = this.follow(item, EventNames.common_itemInfoUpdate, this.itemInfoUpdate)
    super.setItemInfo(item)
  }

  canUpgrade() {
    return gameData.furnaceInfo.checkQHByCategoryType(this.categoryId)
  }

  protected getLevelText({ qhLevel }: ItemInfo) {
    return qhLevel > 0 ? ` +${qhLevel}` : ''
  }
}
