import { CommonStaticType } from '../../../src/data/CommonStaticType'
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
import { sendStrength } from '../growth'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { findItemRow, findStrengthening, rowsOf } from '../rows'
import type { World } from '../World'

const { bagType_equip: WORN } = CommonStaticType
const { wuhunTemplateList, baoShiTemplateList, baoShiEquipTemplateList } = clientTables

/** Index of the property that says how much experience a material gives to a gem. */
const STONE_EXP_INDEX = 3

/**
 * Worn equipment, its gems and the weapon soul. The order of the replies matters: the price comes first, the new
 * strength last.
 */
export default function addStrengthening(world: World) {
  world.strengthSources.push(role => [
    ...getWeaponSoulBonuses(clientTables, equipmentOf(role).soulLevel),
    ...stoneGainsOf(role),
  ])
  world.loginData.add('WEAPON_STONE_INFO', sendStones)
  world.loginData.add('WEAPON_SOUL_INFO', sendSoul)
  world.answer(strengthenRequest, (player, { itemId }) => {
    player.post(strengthenReply, { isDone: strengthen(player, itemId), itemId })
  })
  world.answer(upgradeGemRequest, (player, { categoryId, stoneType, materials }) => {
    const gain = useMaterials(player, categoryId, stoneType, materials)
    if (gain === 0) return player.tip('材料不足')
    equipmentOf(player.role).addGemExp(categoryId, stoneType, gain)
    sendItems(player)
    sendStones(player)
    sendStrength(player)
  })
  world.answer(upgradeWeaponSoulRequest, raiseSoul)
}

/** Properties from the gems of a role, in the slots that its level has opened. */
export function stoneGainsOf(role: Role) {
  const equipment = equipmentOf(role)
  return getGemBonuses(clientTables, role.self.level, (category, type) => equipment.getGemExp(category, type))
}

function strengthen(player: ActivePlayer, itemId: number) {
  const { inventory, world } = player.role
  const item = inventory.find(itemId)
  const row = item && findItemRow(item.templateId)
  if (!row || item.bagType !== WORN) return false
  const level = item.qhLevel + 1
  const cost = rowsOf(StrengthCostTemplateInfo).find(({ strengthLevel }) => strengthLevel === level)
  if (!cost || !findStrengthening(row.categoryId, level)) return false
  if (!pay(player, { copper: cost.needCopper, things: cost.items })) return false
  item.qhLevel = level
  inventory.markChanged(item)
  sendItems(player)
  sendStrength(player)
  world.deedDone.emit(player, 'strengthen', row.categoryId, 1)
  return true
}

/** Uses no more than the gem needs for its next level. Returns the experience gained. */
function useMaterials(
  { role }: ActivePlayer,
  categoryId: number,
  stoneType: number,
  materials: readonly { id: number; count: number }[],
) {
  const { inventory, self } = role
  const slots = baoShiEquipTemplateList.getTemplateInfoByType(categoryId)?.baoshiList ?? []
  const isOpen = slots.some(([type, openLevel = 0]) => type === stoneType && self.level >= openLevel)
  const exp = equipmentOf(role).getGemExp(categoryId, stoneType)
  const next = baoShiTemplateList.getNextTemplateByTypeAndExp(stoneType, exp)
  if (!next || !isOpen || !inventory.findWorn(categoryId)) return 0
  const needed = next.needExp - exp
  let gain = 0
  for (const { id, count } of materials) {
    const item = inventory.find(id)
    const worth = (item && findItemRow(item.templateId)?.propertys[STONE_EXP_INDEX]) ?? 0
    if (!item || !next.itemList.includes(item.templateId) || worth <= 0) continue
    const used = Math.min(count, item.count, Math.ceil((needed - gain) / worth))
    if (used <= 0) continue
    inventory.take(item, used)
    gain += used * worth
  }
  return gain
}

/** Raises the weapon soul, but never past the end of a round. */
function raiseSoul(player: ActivePlayer, { levels }: { levels: number }) {
  const equipment = equipmentOf(player.role)
  const from = equipment.soulLevel
  const { levelPerRound } = wuhunTemplateList
  if (levels < 1 || levels > levelPerRound - (from % levelPerRound)) return
  const prices = Array.from({ length: levels }, (_, i) =>
    wuhunTemplateList.getNeedCopperByLevel(from + i + 1),
  )
  if (prices.includes(undefined)) return player.tip('武魂已满级')
  const copper = prices.reduce((sum: number, price = 0) => sum + price, 0)
  if (!pay(player, { copper })) return
  equipment.soulLevel += levels
  sendSoul(player)
  sendStrength(player)
  player.role.world.deedDone.emit(player, 'weaponSoul', equipment.soulLevel, levels)
}

function sendSoul(player: ActivePlayer) {
  player.post(weaponSoulReply, { level: equipmentOf(player.role).soulLevel })
}

function sendStones(player: ActivePlayer) {
  player.post(gemsReply, { categories: listStones(player.role) })
}

export function listStones(role: Role) {
  return [...equipmentOf(role).gemExp].map(([categoryId, stones]) =>
    filled(StoneCategoryRecord, {
      categoryId,
      stones: [...stones].map(([slot, value]) => filled(StoneRecord, { slot, value })),
    }),
  )
}
