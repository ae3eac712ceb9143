import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import type { GodWeaponTable, StoneTable } from './PlayerDataReader'
import { type CountedItem, findSmeltable } from './smelting'
import type { WeaponGodInfo } from './WeaponGodInfo'

/** Index in the `template.propertys` of a gem material: how much experience one piece gives. */
const MATERIAL_EXP_INDEX = 3

/** The local player's equipment upgrades that belong to no single item: god weapons, gems, weapon soul and furnace. */
export class FurnaceInfo extends EventDispatcher {
  readonly GOD_WEAPON_TYPE: readonly number[] = [1, 2, 3]
  readonly godWeaponlist: GodWeaponTable = new Map()
  /** The god weapon (神兵) in use. */
  currentShenBin: WeaponGodInfo | null = null
  weaponSoulLevel = 0
  /** The experience of the gems: by the category of the equipment slot, then by gem type. */
  readonly stoneInfoList: StoneTable = new Map()
  // The furnace, in which equipment is smelted for experience
  weaponPotLevel = 0
  weaponPotExp = 0

  // ---- updates from the server

  updateGodWeaponInfo(bytes: ByteArray) {
    this.currentShenBin = facade.playerDataReader.setGodWeaponInfo(this.godWeaponlist, bytes)
    this.tell(EventNames.weapon_godInfoUpdate)
  }

  /** Reads the experience of the gems. */
  updateStoneInfo(bytes: ByteArray) {
    console.log('宝石信息更新')
    facade.playerDataReader.setStoneInfo(this.stoneInfoList, bytes)
    this.tell(EventNames.weapon_stoneInfoUpdate)
  }

  updateWeaponSoul(bytes: ByteArray) {
    this.weaponSoulLevel = bytes.readShort()
    console.log('武魂等级更新', this.weaponSoulLevel)
    this.tell(EventNames.weapon_soulInfoUpdate)
  }

  /** Sets the level and the experience of the furnace. */
  updatePotInfo(level: number, exp: number) {
    this.weaponPotLevel = level
    this.weaponPotExp = exp
    this.tell(EventNames.weapon_potInfoUpdate)
  }

  /** Called when the server has drawn a property for a re-roll (洗炼). `slot` is its slot in the piece that is used up. */
  xilianResult(slot: number) {
    this.tell(EventNames.weapon_xilianResult, slot)
  }

  // ---- current state

  getGodWeaponInfoByType(type: number) {
    return this.godWeaponlist.get(type)
  }

  /** The type of the god weapon in use, -1 without one. */
  getUseGodWeaponType() {
    return this.currentShenBin?.type ?? -1
  }

  /** The experience of a gem in an equipment slot. */
  getStoneExpByType(categoryId: number, stoneType: number) {
    return this.stoneInfoList.get(categoryId)?.get(stoneType) ?? 0
  }

  // ---- possible upgrades

  /** What can be smelted in the furnace. */
  getPotEquipList() {
    return findSmeltable()
  }

  /** Whether any worn piece can be strengthened (强化). */
  checkBodyCanQh() {
    return CategoryType.equipList.some(categoryId => this.checkQHByCategoryType(categoryId))
  }

  /** Whether the worn piece of a category can be strengthened: the player has the copper and the materials. */
  checkQHByCategoryType(categoryId: number) {
    const { itemInfoList, selfPlayerInfo, allTemplates } = gameData
    const worn = itemInfoList.getBodyEquipByType(categoryId)
    const cost = worn && allTemplates.strengthCostTemplateList.getCost(worn.qhLevel + 1)
    if (!cost || !selfPlayerInfo?.moneyInfo.money2Enough(cost.needCopper)) return false
    return cost.items.every(([id = 0, count = 0]) => itemInfoList.getCountByTempId(id) >= count)
  }

  /** Whether any gem of any worn piece can be upgraded. */
  checkBodyStoneCanUpgrad() {
    return CategoryType.equipList.some(categoryId => this.checkEquipStoneByCategoryType(categoryId))
  }

  /** Whether any gem of the worn piece can be upgraded with the materials in the bags. */
  checkEquipStoneByCategoryType(categoryId: number) {
    const { itemInfoList, selfPlayerInfo, allTemplates } = gameData
    if (!itemInfoList.getBodyEquipByType(categoryId)) return false
    const playerLevel = selfPlayerInfo?.level ?? 0
    const slots = allTemplates.baoShiEquipTemplateList.getTemplateInfoByType(categoryId)?.baoshiList ?? []
    return slots.some(([stoneType = 0, openLevel = 0]) => {
      if (playerLevel < openLevel) return false
      return this.checkStoneByTypeAndExp(stoneType, this.getStoneExpByType(categoryId, stoneType))
    })
  }

  /** Whether the bags have enough materials for the next level of a gem with this experience. */
  checkStoneByTypeAndExp(stoneType: number, exp: number) {
    const { missing, gain } = this.findStoneMaterials(stoneType, exp)
    return missing > 0 && gain >= missing
  }

  /**
   * Picks the materials for a gem's next level, from the first stack of each kind in the bags. `missing` is the
   * experience to the next level, 0 at the top level. `gain` is the experience that the picked materials give.
   */
  findStoneMaterials(stoneType: number, exp: number) {
    const next = gameData.allTemplates.baoShiTemplateList.getNextTemplateByTypeAndExp(stoneType, exp)
    const missing = next ? next.needExp - exp : 0
    const materials: CountedItem[] = []
    let gain = 0
    for (const templateId of next?.itemList ?? []) {
      const item = gameData.itemInfoList.getItemInfoByTempId(templateId)
      const expPerPiece = item?.template?.propertys[MATERIAL_EXP_INDEX] ?? 0
      if (!item || item.count <= 0 || expPerPiece <= 0) continue
      const count = Math.min(item.count, Math.ceil((missing - gain) / expPerPiece))
      materials.push([item.id, count])
      gain += count * expPerPiece
      if (gain >= missing) break
    }
    return { missing, materials, gain }
  }

  clearData() {
    this.godWeaponlist.clear()
    this.currentShenBin = null
    this.stoneInfoList.clear()
    this.weaponSoulLevel = this.weaponPotLevel = this.weaponPotExp = 0
  }
}
