import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { GateTemplateInfo } from '../../../src/data/templates/GateTemplateList'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import type { ActivePlayer, Player } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import type { Hero } from './Hero'
import { moveToZone } from './moveToZone'
import { distance, pointTowards } from './space'
import type { Zone } from './Zone'

/** Players arrive this far from a gate, in pixels, so that their names do not cover the gate's. */
const ARRIVAL_DISTANCE = 110
/** The greatest distance from which a gate can be used, in pixels. */
const MAX_GATE_DISTANCE = 250

/** Moves players between maps and into copies. */
export function addTravel(world: World) {
  const { zones } = world
  world.playerEntered.listen(({ hero }) => {
    const { mapId, pos } = hero.role
    hero.assignedZone = zones.get(mapId)
    hero.pos = pos ?? hero.assignedZone.findPlaceFor(hero)
    if (hero.isDead) hero.hp = hero.maxHp
  })
  world.playerLeft.listen(({ hero }) => hero.assignedZone?.leave(hero))
  world.register(ProtocolCodes.MAP_ENTER, ({ hero }, input) => {
    if (hero) passThroughGate(world, hero, input.readInt())
  })
  // Sent when the client has loaded the map's files, and later to test a connection that has been silent.
  world.register(ProtocolCodes.MAP_ROUND_INFO, player => {
    if (player.isPlaying()) sendSurroundings(world, player)
  })
  zones.register(ProtocolCodes.MAP_FLY, (hero, _zone, input, player) => {
    const mapId = input.readInt()
    if (hero.isDead || !zones.mayEnter(hero, mapId)) return player.tip('无法前往该地图')
    const goal = zones.get(mapId)
    moveToZone(hero, goal, goal.findPlaceFor(hero))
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

/** Puts the hero on his map first, if he has just arrived. */
function sendSurroundings(world: World, player: ActivePlayer) {
  const { hero } = player
  const { assignedZone } = hero
  if (!assignedZone) return
  const hasJustArrived = !hero.zone
  if (hasJustArrived) assignedZone.enter(hero)
  assignedZone.sendSurroundings(hero)
  if (hasJustArrived) world.playerArrived.emit(player, assignedZone)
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
  const { assignedZone } = hero
  // A hero in a copy cannot use a gate. He was moved into the copy while the request was on its way.
  if (!assignedZone || assignedZone.copyId > 0) return
  const gate = findReachableGate(hero, gateId)
  if (!gate || !zones.mayEnter(hero, gate.nextMapId)) return moveToZone(hero, assignedZone, hero.pos)
  const nextZone = zones.get(gate.nextMapId)
  moveToZone(hero, nextZone, nextZone.findPlaceFor(hero, findArrivalPoint(gate, nextZone)))
}

function findReachableGate({ zone, pos, isDead }: Hero, gateId: number) {
  const gate = rowsOf(GateTemplateInfo).find(({ id, mapId }) => id === gateId && mapId === zone?.map.mapId)
  return gate && !isDead && distance(gate.pos, pos) <= MAX_GATE_DISTANCE ? gate : undefined
}

/** Players arrive beside the gate that leads back, if the map has one. */
function findArrivalPoint(gate: GateTemplateInfo, { arrival }: Zone) {
  const gateBack = rowsOf(GateTemplateInfo).find(
    ({ mapId, nextMapId }) => mapId === gate.nextMapId && nextMapId === gate.mapId,
  )
  return gateBack ? pointTowards(gateBack.pos, arrival, ARRIVAL_DISTANCE) : arrival
}
