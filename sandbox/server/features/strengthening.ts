import { CommonStaticType } from '../../../src/data/CommonStaticType'
import type { BaoShiTemplateInfo } from '../../../src/data/templates/BaoShiTemplateList'
import { StrengthCostTemplateInfo } from '../../../src/data/templates/StrengthCostTemplateList'
import { getGemBonuses, getWeaponSoulBonuses } from '../../../src/features/player/bonuses'
import { StoneCategoryRecord, StoneRecord } from '../../../src/features/player/PlayerRecords'
import {
  gemsReply,
  strengthenReply,
  strengthenRequest,
  upgradeGemRequest,
  upgradeWeaponSoulRequest,
  weaponSoulReply,
} from '../../../src/features/player/weaponMessages'
import { filled } from '../../../src/net/wire'
import { clientTables } from '../clientTables'
import { equipmentOf } from '../equipment'
import { pay, sendItems } from '../goods'
import { updateAndSendStrength } from '../growth'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { findItemRow, findStrengthening, rowsOf } from '../rows'
import type { World } from '../World'

const { bagType_equip: WORN } = CommonStaticType
const { wuhunTemplateList, baoShiTemplateList, baoShiEquipTemplateList } = clientTables

/** Index of the property that says how much experience a material gives to a gem. */
const GEM_EXP_INDEX = 3

/**
 * Worn equipment, its gems and the weapon soul. The order of the replies matters: the price comes first, the new
 * strength last.
 */
export default function addStrengthening(world: World) {
  world.strengthSources.push(role => [
    ...getWeaponSoulBonuses(clientTables, equipmentOf(role).soulLevel),
    ...listGemBonuses(role),
  ])
  world.loginData.add('WEAPON_STONE_INFO', sendGems)
  world.loginData.add('WEAPON_SOUL_INFO', sendWeaponSoul)
  world.answer(strengthenRequest, (player, { itemId }) => {
    player.post(strengthenReply, { isDone: strengthen(player, itemId), itemId })
  })
  world.answer(upgradeGemRequest, upgradeGem)
  world.answer(upgradeWeaponSoulRequest, upgradeWeaponSoul)
}

/** Returns whether the worn piece has gained a level. */
function strengthen(player: ActivePlayer, itemId: number) {
  const { inventory, world } = player.role
  const item = inventory.find(itemId)
  const row = item && findItemRow(item.templateId)
  if (!row || item.bagType !== WORN) return false
  const level = item.qhLevel + 1
  const cost = rowsOf(StrengthCostTemplateInfo).find(({ strengthLevel }) => strengthLevel === level)
  const hasLevel = findStrengthening(row.categoryId, level) !== undefined
  if (!cost || !hasLevel || !pay(player, { copper: cost.needCopper, things: cost.items })) return false
  item.qhLevel = level
  inventory.markChanged(item)
  sendItems(player)
  updateAndSendStrength(player)
  world.actionDone.emit(player, 'strengthen', row.categoryId, 1)
  return true
}

// ---- gems

interface GemUpgrade {
  categoryId: number
  stoneType: number
  materials: readonly { id: number; count: number }[]
}

function upgradeGem(player: ActivePlayer, { categoryId, stoneType, materials }: GemUpgrade) {
  const { role } = player
  const exp = equipmentOf(role).getGemExp(categoryId, stoneType)
  const nextLevel = baoShiTemplateList.getNextTemplateByTypeAndExp(stoneType, exp)
  const canUpgrade = nextLevel && hasGemSlot(role, categoryId, stoneType)
  const gain = canUpgrade ? useMaterials(role, materials, nextLevel, exp) : 0
  if (gain === 0) return player.tip('材料不足')
  equipmentOf(role).addGemExp(categoryId, stoneType, gain)
  sendItems(player)
  sendGems(player)
  updateAndSendStrength(player)
}

/** Whether the role wears a piece of this category, and its level has opened the slot. */
function hasGemSlot({ inventory, self }: Role, categoryId: number, gemType: number) {
  const slots = baoShiEquipTemplateList.getTemplateInfoByType(categoryId)?.baoshiList ?? []
  const isOpen = slots.some(([type, neededLevel]) => type === gemType && self.level >= neededLevel)
  return isOpen && inventory.findWorn(categoryId) !== undefined
}

/** Uses up materials for a gem, but no more than its next level needs. Returns the experience that the gem gains. */
function useMaterials(
  { inventory }: Role,
  materials: GemUpgrade['materials'],
  nextLevel: BaoShiTemplateInfo,
  exp: number,
) {
  const neededExp = nextLevel.needExp - exp
  let gain = 0
  for (const { id, count } of materials) {
    const item = inventory.find(id)
    if (!item || !nextLevel.itemList.includes(item.templateId)) continue
    const expPerItem = findItemRow(item.templateId)?.propertys[GEM_EXP_INDEX] ?? 0
    if (expPerItem <= 0) continue
    const usedCount = Math.min(count, item.count, Math.ceil((neededExp - gain) / expPerItem))
    if (usedCount <= 0) continue
    inventory.remove(item, usedCount)
    gain += usedCount * expPerItem
  }
  return gain
}

/** Properties from the gems of a role, in the slots that its level has opened. */
export function listGemBonuses(role: Role) {
  const equipment = equipmentOf(role)
  return getGemBonuses(clientTables, role.self.level, (category, type) => equipment.getGemExp(category, type))
}

function sendGems(player: ActivePlayer) {
  player.post(gemsReply, { categories: describeGems(player.role) })
}

/** The experience of all gems, by the category of the equipment. */
export function describeGems(role: Role) {
  return [...equipmentOf(role).gemExp].map(([categoryId, expByType]) =>
    filled(StoneCategoryRecord, {
      categoryId,
      stones: [...expByType].map(([slot, value]) => filled(StoneRecord, { slot, value })),
    }),
  )
}

// ---- the weapon soul

/** Raises the weapon soul by some levels, but ignores a request that goes beyond the end of a round. */
function upgradeWeaponSoul(player: ActivePlayer, { levels }: { levels: number }) {
  const equipment = equipmentOf(player.role)
  const { soulLevel } = equipment
  const { levelPerRound } = wuhunTemplateList
  const levelsLeftInRound = levelPerRound - (soulLevel % levelPerRound)
  if (levels < 1 || levels > levelsLeftInRound) return
  const prices = Array.from({ length: levels }, (_, i) =>
    wuhunTemplateList.getNeedCopperByLevel(soulLevel + i + 1),
  )
  if (prices.includes(undefined)) return player.tip('武魂已满级')
  const copper = prices.reduce((sum: number, price = 0) => sum + price, 0)
  if (!pay(player, { copper })) return
  equipment.soulLevel += levels
  sendWeaponSoul(player)
  updateAndSendStrength(player)
  player.role.world.actionDone.emit(player, 'weaponSoul', equipment.soulLevel, levels)
}

function sendWeaponSoul(player: ActivePlayer) {
  player.post(weaponSoulReply, { level: equipmentOf(player.role).soulLevel })
}
