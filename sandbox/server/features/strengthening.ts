import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { StrengthCostTemplateInfo } from '../../../src/data/templates/StrengthCostTemplateList'
import { getSoulGains, getStoneGains } from '../../../src/features/player/gains'
import { StoneCategoryRecord, StoneRecord } from '../../../src/features/player/PlayerRecords'
import {
  feedStoneRequest,
  raiseSoulRequest,
  soulReply,
  stonesReply,
  strengthenReply,
  strengthenRequest,
} from '../../../src/features/player/weaponMessages'
import { filled } from '../../../src/net/wire'
import { clientTables } from '../clientTables'
import { equipmentOf } from '../equipment'
import { pay, sendItems } from '../goods'
import { sendStrength } from '../growth'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import { findItemRow, findStrengthening, rowsOf } from '../rows'
import type { World } from '../World'

const { bagType_equip: WORN } = CommonStaticType
const { wuhunTemplateList, baoShiTemplateList, baoShiEquipTemplateList } = clientTables

/** Of a material's properties: how much experience one piece gives to a gem. */
const STONE_EXP = 3

/** What is worn, the gems in it and the weapon soul. The price of each step is told first, the new strength last. */
export default function addStrengthening(world: World) {
  world.strengths.push(role => [
    ...getSoulGains(clientTables, equipmentOf(role).soulLevel),
    ...stoneGainsOf(role),
  ])
  world.ownData.add('WEAPON_STONE_INFO', sendStones)
  world.ownData.add('WEAPON_SOUL_INFO', sendSoul)
  world.answer(strengthenRequest, (player, { itemId }) => {
    player.post(strengthenReply, { isDone: strengthen(player, itemId), itemId })
  })
  world.answer(feedStoneRequest, (player, { categoryId, stoneType, materials }) => {
    const gain = useMaterials(player, categoryId, stoneType, materials)
    if (gain === 0) return player.tip('材料不足')
    equipmentOf(player.role).addStoneExp(categoryId, stoneType, gain)
    sendItems(player)
    sendStones(player)
    sendStrength(player)
  })
  world.answer(raiseSoulRequest, raiseSoul)
}

/** What the gems of a role add, in the slots that its level has opened. */
export function stoneGainsOf(role: Role) {
  const equipment = equipmentOf(role)
  return getStoneGains(clientTables, role.self.level, (category, type) =>
    equipment.getStoneExp(category, type),
  )
}

function strengthen(player: Playing, itemId: number) {
  const { inventory, world } = player.role
  const item = inventory.find(itemId)
  const row = item && findItemRow(item.templateId)
  if (!row || item.bagType !== WORN) return false
  const level = item.qhLevel + 1
  const cost = rowsOf(StrengthCostTemplateInfo).find(({ strengthLevel }) => strengthLevel === level)
  if (!cost || !findStrengthening(row.categoryId, level)) return false
  if (!pay(player, { copper: cost.needCopper, things: cost.items })) return false
  item.qhLevel = level
  inventory.note(item)
  sendItems(player)
  sendStrength(player)
  world.done.tell(player, 'strengthen', row.categoryId, 1)
  return true
}

/** No more than the next level of the gem needs. Answers how much experience it got. */
function useMaterials(
  { role }: Playing,
  categoryId: number,
  stoneType: number,
  materials: readonly { id: number; count: number }[],
) {
  const { inventory, self } = role
  const slots = baoShiEquipTemplateList.getTemplateInfoByType(categoryId)?.baoshiList ?? []
  const isOpen = slots.some(([type, openLevel = 0]) => type === stoneType && self.level >= openLevel)
  const exp = equipmentOf(role).getStoneExp(categoryId, stoneType)
  const next = baoShiTemplateList.getNextTemplateByTypeAndExp(stoneType, exp)
  if (!next || !isOpen || !inventory.findWorn(categoryId)) return 0
  const needed = next.needExp - exp
  let gain = 0
  for (const { id, count } of materials) {
    const item = inventory.find(id)
    const worth = (item && findItemRow(item.templateId)?.propertys[STONE_EXP]) ?? 0
    if (!item || !next.itemList.includes(item.templateId) || worth <= 0) continue
    const used = Math.min(count, item.count, Math.ceil((needed - gain) / worth))
    if (used <= 0) continue
    inventory.take(item, used)
    gain += used * worth
  }
  return gain
}

/** Never past the end of a round. */
function raiseSoul(player: Playing, { levels }: { levels: number }) {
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
  player.role.world.done.tell(player, 'weaponSoul', equipment.soulLevel, levels)
}

function sendSoul(player: Playing) {
  player.post(soulReply, { level: equipmentOf(player.role).soulLevel })
}

function sendStones(player: Playing) {
  player.post(stonesReply, { categories: listStones(player.role) })
}

export function listStones(role: Role) {
  return [...equipmentOf(role).stones].map(([categoryId, stones]) =>
    filled(StoneCategoryRecord, {
      categoryId,
      stones: [...stones].map(([slot, value]) => filled(StoneRecord, { slot, value })),
    }),
  )
}
