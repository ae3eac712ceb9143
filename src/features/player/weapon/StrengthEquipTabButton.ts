import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { Disposable } from '../../../ui/widgets/Belongings'
import type { ItemInfo } from '../ItemInfo'
import { EquipTabButton } from './EquipTabButton'

/** A place whose piece can be strengthened. */
export class StrengthEquipTabButton extends EquipTabButton {
  // The base sets it before fields of this class would be made.
  declare private followed: Disposable | null | undefined

  constructor(categoryId: number) {
    super(categoryId)
    const { moneyInfo } = gameData.selfPlayerInfo!
    this.follow(moneyInfo, EventNames.playerInfo_moneyUpdate, this.itemInfoUpdate)
  }

  override setItemInfo(item: ItemInfo | null) {
    this.followed = this.drop(this.followed)
    if (item) this.followed = this.follow(item, EventNames.common_itemInfoUpdate, this.itemInfoUpdate)
    super.setItemInfo(item)
  }

  canRaise() {
    return gameData.furnaceInfo.checkQHByCategoryType(this.categoryId)
  }

  protected getLevelText({ qhLevel }: ItemInfo) {
    return qhLevel > 0 ? ` +${qhLevel}` : ''
  }
}
