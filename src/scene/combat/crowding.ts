import { facade } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'

/** Players who fight the same monster automatically stand this far apart, if there is room. */
const PLAYER_GAP = 90
/** Players who stand closer together than this hide each other. */
const MIN_PLAYER_GAP = 70
/** A large monster hides players behind it who are closer than this to its middle, from left to right. */
const HIDING_WIDTH = 110

/**
 * Whether the local player can stand at an open place without hiding another player. Only players with lower ids count:
 * those with higher ids make room for him.
 */
export function hasRoomAt(self: SelfScenePlayerInfo, place: Readonly<Point>) {
  const { mapEntry, sceneInfo } = self.sceneModule
  const others = [...sceneInfo.scenePlayerList.getPlayers().values()]
    .filter(player => player.getObjId() < self.getObjId())
    .map(player => (player.isWalking ? player.pathTarget : player.getPos()))
  const { getDistance } = facade.stringUtils
  return !mapEntry.isBlocked(place) && others.every(other => getDistance(other, place) >= MIN_PLAYER_GAP)
}

/**
 * The nearest place with room that is as far from the monster as the player is now. The player can walk there straight,
 * and the monster does not hide him.
 */
export function findRoomAround(monster: Readonly<Point>, self: SelfScenePlayerInfo) {
  const pos = self.getPos()
  const distance = facade.stringUtils.getDistance(pos, monster)
  const direction = Math.atan2(pos.y - monster.y, pos.x - monster.x)
  const places = [-1, 1, -2, 2].map(step => {
    const angle = direction + (step * PLAYER_GAP) / distance
    return { x: monster.x + distance * Math.cos(angle), y: monster.y + distance * Math.sin(angle) }
  })
  const isHidden = ({ x, y }: Point) => y < monster.y && Math.abs(x - monster.x) < HIDING_WIDTH
  const isStraightWay = (place: Point) => self.sceneModule.walkTester.getAStarPath(pos, place).length === 2
  return places.find(place => !isHidden(place) && hasRoomAt(self, place) && isStraightWay(place))
}
