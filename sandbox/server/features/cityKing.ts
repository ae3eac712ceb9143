import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { items } from '../../content/ids'
import { give } from '../goods'
import type { Gift } from '../Inventory'
import { keep } from '../keep'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'

/** What the king gives to those who bow before him. */
const THANKS: readonly Gift[] = [[items.copper, 10_000]]

const worshipOf = keep((_role: Role) => ({ count: 0 }))

/** Once a day everybody can bow before the king of the city. */
export default function addCityKing(world: World) {
  world.ownData.addDaily('CITYKING_MOBAI', tell)
  world.day.follow(() => {
    for (const role of world.roles.values()) worshipOf(role).count = 0
  })
  world.register(ProtocolCodes.CITYKING_MOBAI, player => {
    if (!player.isPlaying()) return
    const worship = worshipOf(player.role)
    if (worship.count === 0 && give(player, THANKS)) worship.count++
    tell(player)
  })
}

function tell(player: Playing) {
  player.send(ProtocolCodes.CITYKING_MOBAI, out => out.writeByte(worshipOf(player.role).count))
}
