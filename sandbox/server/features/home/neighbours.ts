import { seeds } from '../../../content/crops'
import type { Playing } from '../../Player'
import type { Role } from '../../Role'
import type { World } from '../../World'
import { Wayfarer } from '../../world/Wayfarer'
import { type Garden, gardenOf, hasGarden, limits } from './Garden'
import { neighboursOf, showGarden, tellHome } from './tell'

/** Every so many milliseconds somebody looks over the fence. */
const ROUND = 10_000
/** In seconds: so long they leave the owner to it. */
const PATIENCE = 60

/** How his neighbours' gardens look when a player comes: something can be done in each. */
const scenes: readonly ((garden: Garden) => void)[] = [
  garden => {
    garden.waterTime -= PATIENCE + 1
  },
  garden => {
    garden.seedTime -= garden.secondsToRipe
  },
  garden => {
    garden.seedTime -= garden.secondsToRipe
    for (let i = 0; i < limits.MAX_CAN_STEAL - 1; i++) garden.rob()
  },
]

/** Those who play without a client have tended their gardens for long. */
export function furnish(world: World) {
  world.wayfarers.forEach(({ role }, i) => {
    if (!hasGarden(role)) return
    const garden = gardenOf(role)
    garden.experience = 300 * (i % 7) ** 2
    garden.soil = 1 + (i % 3)
    garden.sow(seeds[(i * 4) % seeds.length]!.id)
    // Every other one has still an egg, which wakes soon.
    garden.strokes = i % 2 ? 20 : 18
    garden.petExperience = i % 2 ? 20 * (i % 5) : 0
  })
}

/** Before he asks for what is his. */
export function setScenes(player: Playing) {
  gardenOf(player.role).ownerSince = player.role.world.clock.seconds
  neighboursWithoutClient(player.role).forEach((neighbour, i) => {
    const garden = gardenOf(neighbour)
    garden.sow(seeds[(i * 4) % seeds.length]!.id)
    scenes[i % scenes.length]!(garden)
    showGarden(neighbour, player)
  })
}

/** One thing at a time. */
export function visitPlayers(world: World) {
  world.clock.every(ROUND, () => {
    for (const player of world.playing()) {
      const garden = gardenOf(player.role)
      const visitor = neighboursWithoutClient(player.role).find(each => visit(garden, gardenOf(each)))
      if (!visitor) continue
      tellHome(player)
      showGarden(player.role)
    }
  })
}

/** Says whether there was something to do. What got ripe while the owner was away is left to him, too. */
function visit(host: Garden, visitor: Garden) {
  const { day } = visitor
  const loots = visitor.recentLoots()
  const { seconds } = host.role.world.clock
  const wasLeft = Math.min(host.ripeSince, seconds - host.ownerSince) > PATIENCE
  if (host.drySince > PATIENCE) host.water()
  else if (wasLeft && host.thefts < limits.MAX_CAN_STEAL && !loots.has(host.role)) {
    host.rob()
    loots.set(host.role, seconds)
  } else if (host.strokes < limits.MAX_CARESS_COUNT - 1 && !day.stroked.has(host.role)) {
    // The last one wakes it, and is the owner's.
    host.strokes++
    day.stroked.add(host.role)
  } else if (host.isAwake && !day.fed.has(host.role)) {
    host.petExperience++
    host.day.petMeals++
    day.fed.add(host.role)
  } else return false
  return true
}

function neighboursWithoutClient(role: Role) {
  return neighboursOf(role).filter(({ id }) => role.world.findHero(id) instanceof Wayfarer)
}
