import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import { filled, i16, list } from '../../../src/net/wire'
import { PlayerMoveRecord, point } from '../../../src/scene/messages/sceneRecords'
import type { World } from '../World'
import type { Hero } from './Hero'
import { distance } from './space'

/** A client may correct its own position by this distance, in pixels. */
const MAX_CORRECTION_DISTANCE = 400

/** No path across a map has more corners. */
const MAX_CORNERS = 300

const pathCodec = list(i16, point)

/** Walking and riding. */
export function addWalking(world: World) {
  const { zones, clock } = world
  zones.register(ProtocolCodes.PLAYER_MOVE, (hero, _zone, input) => {
    input.readNumber()
    const path = pathCodec.read(input)
    // The client is about to hear that the hero is dazed or dead.
    if (!hero.canMove) return
    if (path.length <= MAX_CORNERS) broadcastPath(hero, path)
    else correctPosition(hero, hero.pos)
  })
  zones.register(ProtocolCodes.PLAYER_MOVE_STEP, (hero, _zone, input) => {
    const place = point.read(input)
    const index = input.readShort()
    if (!hero.tryStepTo(place, clock.now)) correctPosition(hero, hero.pos)
    else hero.pathIndex = index
  })
  zones.register(ProtocolCodes.MAP_MONSTER_MOVE, (hero, zone, input) => {
    zone.sendMonster(input.readInt(), hero)
  })
  zones.register(ProtocolCodes.PLAYER_FIX_POS, (hero, zone, input) => {
    const place = point.read(input)
    const isPlausible = zone.ground.isOpen(place) && distance(place, hero.pos) <= MAX_CORRECTION_DISTANCE
    correctPosition(hero, isPlausible ? place : zone.ground.nearestOpen(hero.pos))
  })
  zones.register(ProtocolCodes.HORSE_UP, (hero, _zone, input) => {
    const isRiding = input.readBoolean()
    if (isRiding && !hero.canRide) hero.broadcastRiding()
    else hero.setRiding(isRiding)
  })
}

/** Lets the other clients walk the hero along the path; his own does so already. */
export function broadcastPath(hero: Hero, path: Point[]) {
  hero.path = path
  hero.pathIndex = 0
  const move = filled(PlayerMoveRecord, { userId: hero.id, path })
  hero.broadcastToOthers(ProtocolCodes.PLAYER_MOVE, out => move.writeTo(out))
}

/** Ends the path here. Clients that still show the hero elsewhere walk him to this point. */
export function stopWalking(hero: Hero) {
  hero.path = []
  const move = filled(PlayerMoveRecord, { userId: hero.id, pathIndex: -1, path: [hero.pos] })
  hero.broadcastToOthers(ProtocolCodes.PLAYER_MOVE, out => move.writeTo(out))
}

function correctPosition(hero: Hero, place: Readonly<Point>) {
  hero.teleport(place)
  hero.broadcast(ProtocolCodes.PLAYER_FIX_POS, out => {
    out.writeNumber(hero.id)
    point.write(out, place)
  })
}
