import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { getFurnaceBonuses } from '../../../src/features/player/bonuses'
import { getSmeltingValue } from '../../../src/features/player/smelting'
import { furnaceReply, smeltRequest } from '../../../src/features/player/weaponMessages'
import { clientTables } from '../clientTables'
import { equipmentOf } from '../equipment'
import { sendItems } from '../goods'
import { sendStrength } from '../growth'
import type { ActivePlayer } from '../Player'
import { findItemRow } from '../rows'
import type { World } from '../World'

const { bagType_bagEquip: EQUIPMENT } = CommonStaticType

/** Melts pieces from the equipment bag. */
export default function addFurnace(world: World) {
  world.strengthSources.push(role => getFurnaceBonuses(clientTables, equipmentOf(role).furnaceLevel))
  world.loginData.add('WEAPON_POT_UPDATE', sendFurnace)
  world.answer(smeltRequest, (player, { pieces }) => {
    const exp = pieces.reduce((sum, { id, count }) => sum + melt(player, id, count), 0)
    if (exp === 0) return player.tip('没有可熔炼装备')
    equipmentOf(player.role).furnaceExp += exp
    sendItems(player)
    sendFurnace(player)
    sendStrength(player)
  })
}

/** Returns the furnace experience that it gives. */
function melt({ role }: ActivePlayer, id: number, count: number) {
  const item = role.inventory.find(id)
  const template = item && findItemRow(item.templateId)
  if (!template || item.bagType !== EQUIPMENT || count < 1) return 0
  const melted = Math.min(count, item.count)
  role.inventory.take(item, melted)
  return melted * getSmeltingValue({ template, quality: item.quality, qhLevel: item.qhLevel })
}

function sendFurnace(player: ActivePlayer) {
  const { furnaceExp, furnaceLevel } = equipmentOf(player.role)
  player.post(furnaceReply, { exp: furnaceExp, level: furnaceLevel })
}
