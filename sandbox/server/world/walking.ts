import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import type { ByteArray } from '../../../src/net/ByteArray'
import { message } from '../../../src/net/message'
import { filled, i16, list, num64 } from '../../../src/net/wire'
import { PlayerMoveRecord, point } from '../../../src/scene/messages/sceneRecords'
import type { World } from '../World'
import type { Hero } from './Hero'
import { distance } from './space'

/** How far a client may move a character that it found on blocked ground, in pixels. */
const MAX_CORRECTION_DISTANCE = 400

/** No path across a map has more corners. */
const MAX_CORNERS = 300

const walkRequest = message(ProtocolCodes.PLAYER_MOVE, { userId: num64, path: list(i16, point) })
/** `pathIndex` is the index of the last corner that the player has reached. */
const stepRequest = message(ProtocolCodes.PLAYER_MOVE_STEP, { pos: point, pathIndex: i16 })

/** Walking and riding. */
export function addWalking(world: World) {
  const { zones, clock } = world
  zones.answer(walkRequest, (hero, _zone, { path }) => {
    // The client is about to hear that the hero is dazed or dead.
    if (!hero.canMove) return
    // Paths begin where the player stands, but a path within one cell is only its end.
    const wholePath = path.length === 1 ? [hero.pos, ...path] : path
    if (path.length <= MAX_CORNERS) broadcastPath(hero, wholePath)
    else correctPosition(hero, hero.pos)
  })
  zones.answer(stepRequest, (hero, _zone, { pos, pathIndex }) => {
    if (!hero.tryStepTo(pos, clock.now)) return correctPosition(hero, hero.pos)
    hero.pathIndex = pathIndex
    // The client was paused, and the server has ended the walk meanwhile. So other clients are sent each further step.
    if (!hero.isWalking && hero.canMove) stopWalking(hero)
  })
  // The client has heard of a monster's movement, but does not know the monster.
  zones.register(ProtocolCodes.MAP_MONSTER_MOVE, (hero, zone, input) => {
    zone.sendMonster(input.readInt(), hero)
  })
  zones.register(ProtocolCodes.PLAYER_FIX_POS, (hero, zone, input) => {
    const pos = point.read(input)
    const isPlausible = zone.ground.isOpen(pos) && distance(pos, hero.pos) <= MAX_CORRECTION_DISTANCE
    correctPosition(hero, isPlausible ? pos : zone.ground.nearestOpen(hero.pos))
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
  hero.mayBeShownElsewhere = true
  const move = filled(PlayerMoveRecord, { userId: hero.id, path })
  hero.broadcastToOthers(ProtocolCodes.PLAYER_MOVE, out => move.writeTo(out))
}

/** Ends the path here. Clients that still show the hero elsewhere walk him to this point, or move him if he is dead. */
export function stopWalking(hero: Hero) {
  const end = hero.path.at(-1)
  hero.path = []
  hero.mayBeShownElsewhere = false
  if (hero.isDead) return hero.broadcastToOthers(ProtocolCodes.PLAYER_FIX_POS, writePosition(hero))
  // Clients round positions up, but paths down. A figure at the end of its path would turn round for this one pixel.
  const place = end && distance(end, hero.pos) < 2 ? end : hero.pos
  // With index -1 the path's only point is still ahead.
  const move = filled(PlayerMoveRecord, { userId: hero.id, pathIndex: -1, path: [place] })
  hero.broadcastToOthers(ProtocolCodes.PLAYER_MOVE, out => move.writeTo(out))
}

function correctPosition(hero: Hero, pos: Readonly<Point>) {
  hero.teleport(pos)
  hero.broadcast(ProtocolCodes.PLAYER_FIX_POS, writePosition(hero))
  // The player's client was ahead of the server, and has removed what it had left far behind.
  hero.zone?.sendObjectsAround(hero)
}

/** Writes the content of `PLAYER_FIX_POS`. */
function writePosition({ id, pos }: Hero) {
  return (out: ByteArray) => {
    out.writeNumber(id)
    point.write(out, pos)
  }
}
