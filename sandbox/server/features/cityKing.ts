import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { items } from '../../content/ids'
import { give } from '../goods'
import type { Gift } from '../Inventory'
import type { ActivePlayer } from '../Player'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import type { World } from '../World'

/** The gift for bowing before the king. */
const WORSHIP_GIFT: readonly Gift[] = [[items.copper, 10_000]]

/** How often a role has bowed today. */
const worshipOf = perOwner((_role: Role) => ({ count: 0 }))

/** Once a day each player can bow before the king of the city. */
export default function addCityKing(world: World) {
  world.loginData.addDaily('CITYKING_MOBAI', sendWorshipCount)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) worshipOf(role).count = 0
  })
  world.answerCode(ProtocolCodes.CITYKING_MOBAI, player => {
    const worship = worshipOf(player.role)
    if (worship.count === 0 && give(player, WORSHIP_GIFT)) worship.count++
    sendWorshipCount(player)
  })
}

function sendWorshipCount(player: ActivePlayer) {
  player.send(ProtocolCodes.CITYKING_MOBAI, out => out.writeByte(worshipOf(player.role).count))
}
