import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { GateTemplateInfo } from '../../../src/data/templates/GateTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import { maps } from '../../content/ids'
import type { Player } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { describeCityKing } from './bots'
import type { Hero } from './Hero'
import { moveToZone } from './moveToZone'
import { distance } from './space'

/** Players arrive this far from a gate, so that their names do not cover the gate's. */
const ARRIVAL_DISTANCE = 110
/** The greatest distance from which a gate can be used, in pixels. */
const MAX_GATE_DISTANCE = 250

/** Moves players between maps and into copies. */
export function addTravel(world: World) {
  const { zones } = world
  world.entered.listen(({ hero }) => {
    const { mapId, place } = hero.role
    hero.assignedZone = zones.get(mapId)
    hero.pos = place ?? hero.assignedZone.arrival
    if (hero.isDead) hero.hp = hero.maxHp
  })
  world.left.listen(({ hero }) => hero.assignedZone?.leave(hero))
  world.register(ProtocolCodes.MAP_ENTER, ({ hero }, input) => {
    if (hero) passThroughGate(world, hero, input.readInt())
  })
  world.register(ProtocolCodes.MAP_ROUND_INFO, player => {
    if (!player.isPlaying()) return
    const { hero } = player
    const { assignedZone } = hero
    if (!assignedZone) return
    const isNew = !hero.zone
    if (isNew) assignedZone.enter(hero)
    assignedZone.sendSurroundings(hero)
    if (isNew) world.arrived.emit(player, assignedZone)
  })
  world.arrived.listen((player, { map }) => {
    if (map.mapId === maps.city.id) {
      player.send(ProtocolCodes.CITYKING_INFO, out => describeCityKing(world).writeTo(out))
    }
  })
  zones.register(ProtocolCodes.MAP_FLY, (hero, _zone, input, player) => {
    const mapId = input.readInt()
    if (hero.isDead || !zones.mayEnter(hero, mapId)) return player.tip('无法前往该地图')
    const goal = zones.get(mapId)
    moveToZone(hero, goal, goal.arrival)
  })
  zones.answer(enterCopyRequest, (hero, zone, { copyId, mission }, player) => {
    const enter = world.copyEntrances.get(copyId)
    if (!enter || hero.isDead || zone.copyId > 0) return refuseEntry(player, '现在无法进入该副本')
    enter(player, mission - 1, copyId)
  })
  zones.register(ProtocolCodes.COPY_EXIT, (hero, zone) => {
    if (zone.copyId > 0) hero.comeHome()
  })
}

/**
 * The client waits for this answer to its request to enter a copy. `reason` is left out if the player has already been
 * told.
 */
export function refuseEntry(player: Player, reason?: string) {
  if (reason) player.tip(reason)
  player.send(ProtocolCodes.COPY_ENTER, out => {
    out.writeInt(0)
    out.writeByte(0)
  })
}

/** If the hero cannot pass, the client is sent back to the present map. */
function passThroughGate({ zones }: World, hero: Hero, gateId: number) {
  const { zone, assignedZone } = hero
  // Copies have no gates: the hero was moved into one while the request was on its way.
  if (!assignedZone || assignedZone.copyId > 0) return
  const gate = rowsOf(GateTemplateInfo).find(({ id, mapId }) => id === gateId && mapId === zone?.map.mapId)
  const isThere = gate && !hero.isDead && distance(gate.pos, hero.pos) <= MAX_GATE_DISTANCE
  if (isThere && zones.mayEnter(hero, gate.nextMapId)) {
    const wayBack = rowsOf(GateTemplateInfo).find(
      ({ mapId, nextMapId }) => mapId === gate.nextMapId && nextMapId === gate.mapId,
    )
    const goal = zones.get(gate.nextMapId)
    moveToZone(hero, goal, wayBack ? pointBeside(wayBack.pos, goal.arrival) : goal.arrival)
  } else moveToZone(hero, assignedZone, hero.pos)
}

function pointBeside(gate: Readonly<Point>, inside: Readonly<Point>): Point {
  const part = ARRIVAL_DISTANCE / distance(gate, inside)
  return { x: gate.x + (inside.x - gate.x) * part, y: gate.y + (inside.y - gate.y) * part }
}
