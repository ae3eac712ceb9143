import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { GateTemplateInfo } from '../../../src/data/templates/GateTemplateList'
import type { Point } from '../../../src/engine/geometry'
import { enterCopyRequest } from '../../../src/features/copy/copyMessages'
import { maps } from '../../content/ids'
import type { Player } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'
import { bring } from './bring'
import type { Hero } from './Hero'
import { distance } from './space'
import { describeKing } from './wayfarers'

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
  world.left.follow(({ hero }) => hero.ownZone?.leave(hero))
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
      player.send(ProtocolCodes.CITYKING_INFO, out => describeKing(world).writeTo(out))
    }
  })
  zones.register(ProtocolCodes.MAP_FLY, (hero, _zone, input, player) => {
    const mapId = input.readInt()
    if (hero.isDead || !zones.isOpenTo(hero, mapId)) return player.tip('无法前往该地图')
    const goal = zones.get(mapId)
    bring(hero, goal, goal.arrival)
  })
  zones.answer(enterCopyRequest, (hero, zone, { copyId, mission }, player) => {
    const enter = world.copies.get(copyId)
    if (!enter || hero.isDead || zone.copyId > 0) return refuseCopy(player, '现在无法进入该副本')
    enter(player, mission - 1, copyId)
  })
  zones.register(ProtocolCodes.COPY_EXIT, (hero, zone) => {
    if (zone.copyId > 0) hero.comeHome()
  })
}

/** The client waits for the answer, too. Without a reason it has been said already. */
export function refuseCopy(player: Player, reason?: string) {
  if (reason) player.tip(reason)
  player.send(ProtocolCodes.COPY_ENTER, out => {
    out.writeInt(0)
    out.writeByte(0)
  })
}

/** Who may not pass, or names no gate, is answered with the map that he is on. */
function passGate({ zones }: World, hero: Hero, gateId: number) {
  const { zone, ownZone } = hero
  // No copy has a gate: who asks for one was led into it at the same moment, and stays there.
  if (!ownZone || ownZone.copyId > 0) return
  const gate = rowsOf(GateTemplateInfo).find(({ id, mapId }) => id === gateId && mapId === zone?.map.mapId)
  const isThere = gate && !hero.isDead && distance(gate.pos, hero.pos) <= GATE_REACH
  if (isThere && zones.isOpenTo(hero, gate.nextMapId)) {
    const wayBack = rowsOf(GateTemplateInfo).find(
      ({ mapId, nextMapId }) => mapId === gate.nextMapId && nextMapId === gate.mapId,
    )
    const goal = zones.get(gate.nextMapId)
    bring(hero, goal, wayBack ? beside(wayBack.pos, goal.arrival) : goal.arrival)
  } else bring(hero, ownZone, hero.pos)
}

function beside(gate: Readonly<Point>, inside: Readonly<Point>): Point {
  const part = STEP_ASIDE / distance(gate, inside)
  return { x: gate.x + (inside.x - gate.x) * part, y: gate.y + (inside.y - gate.y) * part }
}
