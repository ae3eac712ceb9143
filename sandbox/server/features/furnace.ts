import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { getFurnaceBonuses } from '../../../src/features/player/bonuses'
import { getSmeltingValue } from '../../../src/features/player/smelting'
import { furnaceReply, smeltRequest } from '../../../src/features/player/weaponMessages'
import { clientTables } from '../clientTables'
import { equipmentOf } from '../equipment'
import { sendItems } from '../goods'
import { updateAndSendStrength } from '../growth'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import { findItemRow } from '../rows'
import type { World } from '../World'

const { bagType_bagEquip: EQUIPMENT } = CommonStaticType

/** The furnace smelts pieces of equipment. The experience raises its level, which makes the role stronger. */
export default function addFurnace(world: World) {
  world.strengthSources.push(role => getFurnaceBonuses(clientTables, equipmentOf(role).furnaceLevel))
  world.loginData.add('WEAPON_POT_UPDATE', sendFurnace)
  world.answer(smeltRequest, (player, { pieces }) => {
    const experience = pieces.reduce((sum, { id, count }) => sum + smelt(player.role, id, count), 0)
    if (experience === 0) return player.tip('没有可熔炼装备')
    equipmentOf(player.role).furnaceExp += experience
    sendItems(player)
    sendFurnace(player)
    updateAndSendStrength(player)
  })
}

/** Takes the pieces from the bag, and returns the furnace experience that they give. */
function smelt({ inventory }: Role, itemId: number, count: number) {
  const item = inventory.find(itemId)
  const template = item && findItemRow(item.templateId)
  if (!template || item.bagType !== EQUIPMENT || count < 1) return 0
  const smeltedCount = Math.min(count, item.count)
  inventory.remove(item, smeltedCount)
  return smeltedCount * getSmeltingValue({ template, quality: item.quality, qhLevel: item.qhLevel })
}

function sendFurnace(player: ActivePlayer) {
  const { furnaceExp, furnaceLevel } = equipmentOf(player.role)
  player.post(furnaceReply, { exp: furnaceExp, level: furnaceLevel })
}
