import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { CopyTemplateInfo } from '../../../src/data/templates/CopyTemplateList'
import { GateTemplateInfo } from '../../../src/data/templates/GateTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { maps } from '../../content/ids'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { bring } from './bring'
import { CopyZone } from './CopyZone'
import type { Hero } from './Hero'
import { distance } from './space'

/** So far from the gate through which one comes, where its name and his do not cover each other. */
const STEP_ASIDE = 110
/** Nobody passes a gate from farther away. */
const GATE_REACH = 250

/** Between the maps, and into copies. */
export function addTravel(world: World) {
  const { zones } = world
  world.entered.follow(({ hero }) => {
    const { mapId, place } = hero.role
    hero.ownZone = zones.get(mapId)
    hero.pos = place ?? hero.ownZone.arrival
    if (hero.isDead) hero.hp = hero.maxHp
  })
  world.left.follow(({ hero }) => hero.zone?.leave(hero))
  world.register(ProtocolCodes.MAP_ENTER, ({ hero }, input) => {
    if (hero) passGate(world, hero, input.readInt())
  })
  world.register(ProtocolCodes.MAP_ROUND_INFO, player => {
    if (!player.isPlaying()) return
    const { hero } = player
    const { ownZone } = hero
    if (!ownZone) return
    const isNew = !hero.zone
    if (isNew) ownZone.enter(hero)
    ownZone.showAll(hero)
    if (isNew) world.arrived.tell(player, ownZone)
  })
  world.arrived.follow((player, { map }) => {
    if (map.mapId === maps.city.id) {
      player.send(ProtocolCodes.CITYKING_INFO, out => zones.cityKing.writeTo(out))
    }
  })
  zones.register(ProtocolCodes.MAP_FLY, (hero, zone, input, player) => {
    const mapId = input.readInt()
    if (hero.isDead || !zones.isOpenTo(hero, mapId)) return player.tip('无法前往该地图')
    if (zone instanceof CopyZone) zone.tellExit(hero)
    const goal = zones.get(mapId)
    bring(hero, goal, goal.arrival)
  })
  zones.register(ProtocolCodes.COPY_ENTER, (hero, zone, input, player) => {
    const copyId = input.readInt()
    const copy = rowsOf(CopyTemplateInfo).find(({ id }) => id === copyId)
    const mission = copy?.missions[input.readShort() - 1]
    if (!copy || !mission || hero.isDead || zone instanceof CopyZone) return
    if (hero.level < mission.needLevel) return player.tip(`达到${mission.needLevel}级可进入该副本。`)
    const goal = new CopyZone(world, copy, mission, hero)
    goal.tellEntry(hero)
    bring(hero, goal, goal.arrival)
  })
  zones.register(ProtocolCodes.COPY_EXIT, (hero, zone) => {
    if (zone instanceof CopyZone) zone.sendHome(hero)
  })
}

/** Who may not pass, or names no gate, is answered with the map that he is on. */
function passGate({ zones }: World, hero: Hero, gateId: number) {
  const { zone, ownZone } = hero
  const gate = rowsOf(GateTemplateInfo).find(({ id, mapId }) => id === gateId && mapId === zone?.map.mapId)
  const isThere = gate && !hero.isDead && distance(gate.pos, hero.pos) <= GATE_REACH
  if (isThere && zones.isOpenTo(hero, gate.nextMapId)) {
    const wayBack = rowsOf(GateTemplateInfo).find(
      ({ mapId, nextMapId }) => mapId === gate.nextMapId && nextMapId === gate.mapId,
    )
    const goal = zones.get(gate.nextMapId)
    bring(hero, goal, wayBack ? beside(wayBack.pos, goal.arrival) : goal.arrival)
  } else if (ownZone) bring(hero, ownZone, hero.pos)
}

function beside(gate: Readonly<Point>, inside: Readonly<Point>): Point {
  const part = STEP_ASIDE / distance(gate, inside)
  return { x: gate.x + (inside.x - gate.x) * part, y: gate.y + (inside.y - gate.y) * part }
}
