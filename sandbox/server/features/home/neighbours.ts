import { seeds } from '../../../content/crops'
import type { ActivePlayer } from '../../Player'
import type { Role } from '../../Role'
import type { World } from '../../World'
import { Bot } from '../../world/Bot'
import { type Garden, gardenOf, hasGarden, limits } from './Garden'
import { neighboursOf, sendGardenToNeighbours, sendOwnGarden } from './updates'

const VISIT_INTERVAL_MS = 10_000
/** When something can be done in a garden, bots leave it to the owner for this long. */
const OWNER_PRIORITY_SECONDS = 60

/** When a player logs in, each garden of a bot is prepared by one of these, so that there is something to do in it. */
const preparations = [makeDry, makeRipe, leaveOneTheft]

function makeDry(garden: Garden) {
  garden.waterTime -= OWNER_PRIORITY_SECONDS + 1
}

function makeRipe(garden: Garden) {
  garden.seedTime -= garden.secondsToRipe
}

/** Makes the crop ripe, but so often robbed that only one more theft is possible. */
function leaveOneTheft(garden: Garden) {
  makeRipe(garden)
  for (let i = 0; i < limits.MAX_CAN_STEAL - 1; i++) garden.loseLoot()
}

/** Gives the gardens of bots some progress. */
export function prepareBotGardens(world: World) {
  world.bots.forEach(({ role }, i) => {
    if (!hasGarden(role)) return
    const garden = gardenOf(role)
    garden.experience = 300 * (i % 7) ** 2
    garden.soil = 1 + (i % 3)
    garden.sow(chooseSeed(i))
    // Every other bot still has an egg, which is about to hatch.
    const hasPet = i % 2 === 1
    garden.strokes = limits.MAX_CARESS_COUNT - (hasPet ? 0 : 2)
    garden.petExperience = hasPet ? 20 * (i % 5) : 0
  })
}

/** Different seeds for bots that follow each other in a list. */
function chooseSeed(index: number) {
  return seeds[(index * 4) % seeds.length].id
}

/** Called at login, before the client asks for the gardens. */
export function prepareNeighbours(player: ActivePlayer) {
  gardenOf(player.role).ownerOnlineSince = player.role.world.clock.seconds
  botNeighboursOf(player.role).forEach((neighbour, i) => {
    const garden = gardenOf(neighbour)
    garden.sow(chooseSeed(i))
    const prepareGarden = preparations[i % preparations.length]
    prepareGarden(garden)
    sendGardenToNeighbours(neighbour, player)
  })
}

/** From time to time a bot does something in the garden of each player. */
export function startBotVisits(world: World) {
  world.clock.every(VISIT_INTERVAL_MS, () => {
    for (const player of world.activePlayers()) {
      const garden = gardenOf(player.role)
      const wasVisited = botNeighboursOf(player.role).some(bot => doOneChore(garden, gardenOf(bot)))
      if (!wasVisited) continue
      sendOwnGarden(player)
      sendGardenToNeighbours(player.role)
    }
  })
}

function botNeighboursOf(role: Role) {
  return neighboursOf(role).filter(({ id }) => role.world.findHero(id) instanceof Bot)
}

// ---- what bots do in the gardens of players

/** Returns whether there was something to do. */
type Chore = (host: Garden, visitor: Garden) => boolean

const waterCrop: Chore = host => {
  if (host.secondsSinceDry <= OWNER_PRIORITY_SECONDS) return false
  host.water()
  return true
}

/** The owner has the first chance to harvest, also when he logs in and the crop is already ripe. */
const robCrop: Chore = (host, visitor) => {
  const secondsOnline = host.role.world.clock.seconds - host.ownerOnlineSince
  const isLeftToOwner = Math.min(host.secondsSinceRipe, secondsOnline) <= OWNER_PRIORITY_SECONDS
  const isProtected = host.theftsFromCrop >= limits.MAX_CAN_STEAL || visitor.hasRecentlyRobbed(host.role)
  if (isLeftToOwner || isProtected) return false
  host.loseLoot()
  visitor.noteTheftFrom(host.role)
  return true
}

/** Bots leave the last stroke, which hatches the egg, to the owner. */
const strokeEgg: Chore = (host, visitor) => {
  const { stroked } = visitor.today
  if (host.strokes >= limits.MAX_CARESS_COUNT - 1 || stroked.has(host.role)) return false
  host.strokes++
  stroked.add(host.role)
  return true
}

const feedPet: Chore = (host, visitor) => {
  const { fed } = visitor.today
  if (!host.isPetHatched || fed.has(host.role)) return false
  host.feedPet(1)
  host.today.petMeals++
  fed.add(host.role)
  return true
}

const doOneChore: Chore = (host, visitor) =>
  [waterCrop, robCrop, strokeEgg, feedPet].some(tryChore => tryChore(host, visitor))
