import { seeds } from '../../../content/crops'
import type { ActivePlayer } from '../../Player'
import type { Role } from '../../Role'
import type { World } from '../../World'
import { Bot } from '../../world/Bot'
import { type Garden, gardenOf, hasGarden, limits } from './Garden'
import { neighboursOf, sendGardenToNeighbours, sendHome } from './updates'

/** How often bots visit the players' gardens, in milliseconds. */
const VISIT_INTERVAL = 10_000
/** Bots leave the work in a garden to its owner for this long, in seconds. */
const OWNER_TIME = 60

/** States of the neighbours' gardens when a player logs in: there is something to do in each. */
const gardenStates: readonly ((garden: Garden) => void)[] = [
  garden => {
    garden.waterTime -= OWNER_TIME + 1
  },
  garden => {
    garden.seedTime -= garden.secondsToRipe
  },
  garden => {
    garden.seedTime -= garden.secondsToRipe
    for (let i = 0; i < limits.MAX_CAN_STEAL - 1; i++) garden.rob()
  },
]

/** Gives the gardens of bots some progress. */
export function prepareBotGardens(world: World) {
  world.bots.forEach(({ role }, i) => {
    if (!hasGarden(role)) return
    const garden = gardenOf(role)
    garden.experience = 300 * (i % 7) ** 2
    garden.soil = 1 + (i % 3)
    garden.sow(seeds[(i * 4) % seeds.length].id)
    // Every other bot still has an egg, which is about to hatch.
    garden.strokes = i % 2 ? 20 : 18
    garden.petExperience = i % 2 ? 20 * (i % 5) : 0
  })
}

/** Called at login, before the client asks for the gardens. */
export function prepareNeighbours(player: ActivePlayer) {
  gardenOf(player.role).ownerSince = player.role.world.clock.seconds
  botNeighboursOf(player.role).forEach((neighbour, i) => {
    const garden = gardenOf(neighbour)
    garden.sow(seeds[(i * 4) % seeds.length].id)
    gardenStates[i % gardenStates.length](garden)
    sendGardenToNeighbours(neighbour, player)
  })
}

/** Every visit does only one thing. */
export function visitPlayers(world: World) {
  world.clock.every(VISIT_INTERVAL, () => {
    for (const player of world.activePlayers()) {
      const garden = gardenOf(player.role)
      const visitor = botNeighboursOf(player.role).find(each => visit(garden, gardenOf(each)))
      if (!visitor) continue
      sendHome(player)
      sendGardenToNeighbours(player.role)
    }
  })
}

/**
 * Returns whether there was something to do. A crop that became ripe while the owner was offline is left to him for a
 * while, too.
 */
function visit(host: Garden, visitor: Garden) {
  const { day } = visitor
  const loots = visitor.recentThefts()
  const { seconds } = host.role.world.clock
  const wasLeft = Math.min(host.secondsSinceRipe, seconds - host.ownerSince) > OWNER_TIME
  if (host.secondsSinceDry > OWNER_TIME) host.water()
  else if (wasLeft && host.theftsFromCrop < limits.MAX_CAN_STEAL && !loots.has(host.role)) {
    host.rob()
    loots.set(host.role, seconds)
  } else if (host.strokes < limits.MAX_CARESS_COUNT - 1 && !day.stroked.has(host.role)) {
    // The last stroke hatches the egg, and is left to the owner.
    host.strokes++
    day.stroked.add(host.role)
  } else if (host.isAwake && !day.fed.has(host.role)) {
    host.petExperience++
    host.day.petMeals++
    day.fed.add(host.role)
  } else return false
  return true
}

function botNeighboursOf(role: Role) {
  return neighboursOf(role).filter(({ id }) => role.world.findHero(id) instanceof Bot)
}
