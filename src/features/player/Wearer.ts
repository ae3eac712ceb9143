import { gameData } from '../../core/roots'
import type { FashionHuaxingInfo } from '../growth/FashionItemInfo'
import type { ItemInfo } from './ItemInfo'
import type { PlayerDetailInfo } from './PlayerDetailInfo'
import type { WeaponGodInfo } from './WeaponGodInfo'

/** The player whose figure and equipment a view shows: the local player, or the one that he looks at (`LookInfo`). */
export interface Wearer {
  readonly playerInfo: PlayerDetailInfo
  getBodyEquipByType(categoryId: number): ItemInfo | undefined
  getGodWeaponInfoByType(type: number): WeaponGodInfo | undefined
  /** The type of the god weapon in use, -1 without one. */
  getUseGodWeaponType(): number
  getStoneExpByType(categoryId: number, stoneType: number): number
  getSkillLevel(id: number): number
  getFashionInfo(type: number, templateId: number): FashionHuaxingInfo | undefined
}

/** The local player. */
export const ownWearer: Wearer = {
  get playerInfo() {
    return gameData.selfPlayerInfo!
  },
  getBodyEquipByType: categoryId => gameData.itemInfoList.getBodyEquipByType(categoryId),
  getGodWeaponInfoByType: type => gameData.furnaceInfo.getGodWeaponInfoByType(type),
  getUseGodWeaponType: () => gameData.furnaceInfo.getUseGodWeaponType(),
  getStoneExpByType: (categoryId, stoneType) => gameData.furnaceInfo.getStoneExpByType(categoryId, stoneType),
  getSkillLevel: id => gameData.skillItemList.getSkillLevel(id),
  getFashionInfo: (type, templateId) => gameData.fashionInfo.getFashionInfo(type, templateId),
}
