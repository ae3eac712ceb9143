import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { collects, items } from '../../content/ids'
import { give } from '../goods'
import type { Gift } from '../Inventory'
import type { World } from '../World'
import type { Hero } from './Hero'
import type { Pause } from './Pauses'
import type { Plant } from './Plant'
import { distance } from './space'
import type { Zone } from './Zone'

/** The client stops at 60. */
const REACH = 120
/** Sooner than somebody takes all that grow in one place, so that he never has to wait. */
const REGROWTH = 8000

const harvest: Readonly<Record<number, Gift>> = {
  [collects.herb]: [items.pillEssence, 1],
  [collects.ore]: [items.strengthStone, 1],
  [collects.chest]: [items.woodenBox, 1],
}

/** Gathering: the client tells when it begins, breaks off or has taken its time. */
export function addGathering(world: World) {
  world.zones.register(ProtocolCodes.COLLECT_START, (hero, zone, input) => {
    setGathered(hero, findPlant(hero, zone, input.readInt()))
  })
  world.zones.register(ProtocolCodes.PLAYER_COLLECT, (hero, zone, _input, player) => {
    const plant = hero.gathering && findPlant(hero, zone, hero.gathering.id)
    setGathered(hero, null)
    if (!plant) return
    const work: Pause = ['gather', plant.row.collectTime]
    if (!hero.hasRested([work])) return
    const gift = harvest[plant.row.id]
    // Some only belong to a story.
    if (gift && !give(player, [gift])) return
    hero.rest([work])
    pluck(hero, zone, plant)
    zone.plucked.tell(hero, plant)
    world.done.tell(player, 'gather', plant.row.id, 1)
  })
}

/** What he can work on: who is slain before the end has nothing. */
function findPlant(hero: Hero, zone: Zone, id: number) {
  const plant = zone.plants.get(id)
  if (!plant?.isRipeFor(hero.role) || hero.isDead) return null
  return distance(plant.pos, hero.pos) <= REACH ? plant : null
}

/** The others see what he is about. His own client may work on the next one by now. */
function setGathered(hero: Hero, plant: Plant | null) {
  if (!plant && !hero.gathering) return
  hero.gathering = plant
  hero.tellOthers(ProtocolCodes.COLLECT_STATE, out => {
    out.writeShort(1)
    out.writeNumber(hero.id)
    out.writeInt(plant?.row.id ?? 0)
  })
}

/** In copies it is gone for all, elsewhere for him alone: tasks send everybody to the same few. */
function pluck({ role }: Hero, zone: Zone, plant: Plant) {
  const isForAll = zone.copyId > 0
  const show = (isRipe: boolean) => {
    if (isForAll) plant.isRipe = isRipe
    else if (isRipe) plant.takers.delete(role)
    else plant.takers.add(role)
    zone.showPlant(plant, isForAll ? undefined : role)
  }
  show(false)
  zone.world.clock.after(REGROWTH, () => {
    // Some grew only once.
    if (zone.plants.has(plant.id)) show(true)
  })
}
