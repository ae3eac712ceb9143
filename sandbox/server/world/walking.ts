import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import type { Point } from '../../../src/engine/geometry'
import { filled, i16, list } from '../../../src/net/wire'
import { PlayerMoveRecord, point } from '../../../src/scene/messages/sceneRecords'
import type { World } from '../World'
import type { Hero } from './Hero'
import { distance } from './space'

/** Nobody is put back onto the ground from farther away. */
const FIX_DISTANCE = 400

/** The longest way across a map has fewer corners. */
const MOST_CORNERS = 300

const way = list(i16, point)

/** Ways, steps and mounts. */
export function addWalking(world: World) {
  const { zones, clock } = world
  zones.register(ProtocolCodes.PLAYER_MOVE, (hero, _zone, input) => {
    input.readNumber()
    const path = way.read(input)
    // He will hear that he cannot.
    if (!hero.canMove) return
    if (path.length <= MOST_CORNERS) tellWay(hero, path)
    else fixPlace(hero, hero.pos)
  })
  zones.register(ProtocolCodes.PLAYER_MOVE_STEP, (hero, _zone, input) => {
    const place = point.read(input)
    const index = input.readShort()
    if (!hero.stepTo(place, clock.now)) fixPlace(hero, hero.pos)
    else hero.reached = index
  })
  zones.register(ProtocolCodes.MAP_MONSTER_MOVE, (hero, zone, input) => {
    zone.introduceMonster(input.readInt(), hero)
  })
  zones.register(ProtocolCodes.PLAYER_FIX_POS, (hero, zone, input) => {
    const place = point.read(input)
    const isHonest = zone.ground.isOpen(place) && distance(place, hero.pos) <= FIX_DISTANCE
    fixPlace(hero, isHonest ? place : zone.ground.nearestOpen(hero.pos))
  })
  zones.register(ProtocolCodes.HORSE_UP, (hero, _zone, input) => {
    const isRiding = input.readBoolean()
    if (isRiding && !hero.canRide) hero.tellRiding()
    else hero.mount(isRiding)
  })
}

/** The others walk him along the same way; his own client does already. */
export function tellWay(hero: Hero, path: Point[]) {
  hero.path = path
  hero.reached = 0
  const move = filled(PlayerMoveRecord, { userId: hero.id, path })
  hero.tellOthers(ProtocolCodes.PLAYER_MOVE, out => move.writeTo(out))
}

/** There his way ends. Others may see him elsewhere: they let him come there. */
export function stand(hero: Hero) {
  hero.path = []
  const move = filled(PlayerMoveRecord, { userId: hero.id, pathIndex: -1, path: [hero.pos] })
  hero.tellOthers(ProtocolCodes.PLAYER_MOVE, out => move.writeTo(out))
}

function fixPlace(hero: Hero, place: Readonly<Point>) {
  hero.place(place)
  hero.tell(ProtocolCodes.PLAYER_FIX_POS, out => {
    out.writeNumber(hero.id)
    point.write(out, place)
  })
}
