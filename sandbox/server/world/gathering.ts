import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { collectPoints, items } from '../../content/ids'
import { give } from '../goods'
import type { Gift } from '../Inventory'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import type { Cooldown } from './Cooldowns'
import type { Hero } from './Hero'
import type { Plant } from './Plant'
import { distance } from './space'
import type { Zone } from './Zone'

/** In pixels. The client gathers from at most 60 pixels. */
const MAX_GATHERING_DISTANCE = 120
/**
 * How long a gathered plant needs to grow again. A player who gathers a group of plants one by one never has to wait.
 */
const REGROWTH_MS = 8000

const giftByPlant: Readonly<Record<number, Gift>> = {
  [collectPoints.herb]: [items.pillEssence, 1],
  [collectPoints.ore]: [items.strengthStone, 1],
  [collectPoints.chest]: [items.woodenBox, 1],
}

/** The client reports when gathering starts, is interrupted or is finished. */
export function addGathering(world: World) {
  world.zones.register(ProtocolCodes.COLLECT_START, (hero, zone, input) => {
    setGatheredPlant(hero, findPlant(hero, zone, input.readInt()))
  })
  world.zones.register(ProtocolCodes.PLAYER_COLLECT, (hero, zone, _input, player) => {
    const plant = hero.gathering && findPlant(hero, zone, hero.gathering.id)
    setGatheredPlant(hero, null)
    if (plant) finishGathering(player, zone, plant)
  })
}

function finishGathering(player: ActivePlayer, zone: Zone, plant: Plant) {
  const { hero, role } = player
  const cooldown: Cooldown = ['gather', plant.row.collectTime]
  if (!hero.areCooldownsOver([cooldown])) return
  const gift = giftByPlant[plant.row.id]
  // Some plants only belong to a task or an event and give no item.
  if (gift && !give(player, [gift])) return
  hero.startCooldowns([cooldown])
  removeUntilRegrown(plant, zone, role)
  zone.gathered.emit(hero, plant)
  role.world.actionDone.emit(player, 'gather', plant.row.id, 1)
}

/** The plant, if the hero is alive and close enough to gather it. */
function findPlant(hero: Hero, zone: Zone, id: number) {
  const plant = zone.plants.get(id)
  if (!plant?.isRipeFor(hero.role) || hero.isDead) return null
  return distance(plant.pos, hero.pos) <= MAX_GATHERING_DISTANCE ? plant : null
}

/** Shows the others what the hero is gathering. His own client is not told: it may already be at the next plant. */
function setGatheredPlant(hero: Hero, plant: Plant | null) {
  if (!plant && !hero.gathering) return
  hero.gathering = plant
  hero.broadcastToOthers(ProtocolCodes.COLLECT_STATE, out => {
    const heroCount = 1
    out.writeShort(heroCount)
    out.writeNumber(hero.id)
    out.writeInt(plant?.row.id ?? 0)
  })
}

/** On shared maps a plant is gone only for the player who gathered it: tasks send everybody to the same few plants. */
function removeUntilRegrown(plant: Plant, zone: Zone, gatherer: Role) {
  const onlyFor = zone.copyId === 0 ? gatherer : undefined
  plant.setRipe(false, onlyFor)
  zone.showPlant(plant, onlyFor)
  zone.world.clock.after(REGROWTH_MS, () => {
    // Plants that grow only once have been removed.
    if (!zone.plants.has(plant.id)) return
    plant.setRipe(true, onlyFor)
    zone.showPlant(plant, onlyFor)
  })
}
