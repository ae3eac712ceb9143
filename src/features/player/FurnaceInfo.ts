import { EventDispatcher } from '../../core/EventDispatcher'
import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { EventNames } from '../../data/EventNames'
import type { ByteArray } from '../../net/ByteArray'
import type { GodWeaponTable, StoneTable } from './PlayerDataReader'
import { type CountedItem, findSmeltable } from './smelting'
import type { WeaponGodInfo } from './WeaponGodInfo'

/** Of a material's properties: how much experience one piece gives to a gem. */
const STONE_EXP = 3

/** What was done to the equipment besides what is kept with each piece: god weapons, gems, weapon soul and furnace. */
export class FurnaceInfo extends EventDispatcher {
  readonly GOD_WEAPON_TYPE: readonly number[] = [1, 2, 3]
  readonly godWeaponlist: GodWeaponTable = new Map()
  /** The god weapon in use. */
  currentShenBin: WeaponGodInfo | null = null
  weaponSoulLevel = 0
  /** The experience of each gem, by the place that it serves and by its type. */
  readonly stoneInfoList: StoneTable = new Map()
  weaponPotLevel = 0
  weaponPotExp = 0

  // ---- what the server tells

  updateGodWeaponInfo(bytes: ByteArray) {
    this.currentShenBin = facade.playerDataReader.setGodWeaponInfo(this.godWeaponlist, bytes)
    this.tell(EventNames.weapon_godInfoUpdate)
  }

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

  updatePotInfo(level: number, exp: number) {
    this.weaponPotLevel = level
    this.weaponPotExp = exp
    this.tell(EventNames.weapon_potInfoUpdate)
  }

  /** Which of the material's properties a washing has drawn. */
  xilianResult(slot: number) {
    this.tell(EventNames.weapon_xilianResult, slot)
  }

  // ---- what there is

  getGodWeaponInfoByType(type: number) {
    return this.godWeaponlist.get(type)
  }

  /** -1 without one. */
  getUseGodWeaponType() {
    return this.currentShenBin?.type ?? -1
  }

  getStoneExpByType(categoryId: number, stoneType: number) {
    return this.stoneInfoList.get(categoryId)?.get(stoneType) ?? 0
  }

  // ---- what can be done now

  getPotEquipList() {
    return findSmeltable()
  }

  checkBodyCanQh() {
    return CategoryType.equipList.some(categoryId => this.checkQHByCategoryType(categoryId))
  }

  /** Whether the worn piece can be strengthened. */
  checkQHByCategoryType(categoryId: number) {
    const { itemInfoList, selfPlayerInfo, allTemplates } = gameData
    const worn = itemInfoList.getBodyEquipByType(categoryId)
    const cost = worn && allTemplates.strengthCostTemplateList.getCost(worn.qhLevel + 1)
    if (!cost || !selfPlayerInfo?.moneyInfo.money2Enough(cost.needCopper)) return false
    return cost.items.every(([id = 0, count = 0]) => itemInfoList.getCountByTempId(id) >= count)
  }

  checkBodyStoneCanUpgrad() {
    return CategoryType.equipList.some(categoryId => this.checkEquipStoneByCategoryType(categoryId))
  }

  /** Whether any gem of the worn piece can reach its next level. */
  checkEquipStoneByCategoryType(categoryId: number) {
    const { itemInfoList, selfPlayerInfo, allTemplates } = gameData
    if (!itemInfoList.getBodyEquipByType(categoryId)) return false
    const level = selfPlayerInfo?.level ?? 0
    const slots = allTemplates.baoShiEquipTemplateList.getTemplateInfoByType(categoryId)?.baoshiList ?? []
    return slots.some(
      ([stoneType = 0, openLevel = 0]) =>
        level >= openLevel &&
        this.checkStoneByTypeAndExp(stoneType, this.getStoneExpByType(categoryId, stoneType)),
    )
  }

  checkStoneByTypeAndExp(stoneType: number, exp: number) {
    const { missing, gain } = this.findStoneMaterials(stoneType, exp)
    return missing > 0 && gain >= missing
  }

  /**
   * What the bags hold for the next level of a gem, as much as it takes: of each material the first stack. At the top
   * level nothing is missing.
   */
  findStoneMaterials(stoneType: number, exp: number) {
    const next = gameData.allTemplates.baoShiTemplateList.getNextTemplateByTypeAndExp(stoneType, exp)
    const missing = next ? next.needExp - exp : 0
    const materials: CountedItem[] = []
    let gain = 0
    for (const templateId of next?.itemList ?? []) {
      const item = gameData.itemInfoList.getItemInfoByTempId(templateId)
      const worth = item?.template?.propertys[STONE_EXP] ?? 0
      if (!item || item.count <= 0 || worth <= 0) continue
      const count = Math.min(item.count, Math.ceil((missing - gain) / worth))
      materials.push([item.id, count])
      gain += count * worth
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
