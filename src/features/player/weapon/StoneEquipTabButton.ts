import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { EquipTabButton } from './EquipTabButton'

/** The button of an equipment slot in the gem panel. */
export class StoneEquipTabButton extends EquipTabButton {
  constructor(categoryId: number) {
    super(categoryId)
    this.follow(gameData.furnaceInfo, EventNames.weapon_stoneInfoUpdate, this.itemInfoUpdate)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_levelUpdate, this.itemInfoUpdate)
  }

  canUpgrade() {
    return gameData.furnaceInfo.checkEquipStoneByCategoryType(this.categoryId)
  }

  /** The sum of the levels of all gems in open slots. */
  protected getLevelText() {
    const { furnaceInfo, allTemplates, selfPlayerInfo } = gameData
    const { baoShiEquipTemplateList, baoShiTemplateList } = allTemplates
    const gemSlots = baoShiEquipTemplateList.getTemplateInfoByType(this.categoryId)?.baoshiList ?? []
    const levels = gemSlots.map(([stoneType = 0, openLevel = 0]) => {
      if (selfPlayerInfo!.level < openLevel) return 0
      const exp = furnaceInfo.getStoneExpByType(this.categoryId, stoneType)
      return baoShiTemplateList.getTemplateByTypeAndExp(stoneType, exp)?.level ?? 0
    })
    return ` Lv${levels.reduce((sum, level) => sum + level, 0)}`
  }
}
