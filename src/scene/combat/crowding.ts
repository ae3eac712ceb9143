import { facade } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'

/** Players who fight the same monster automatically stand this far apart, if there is room. */
const PLAYER_GAP = 90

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
  return !mapEntry.isBlocked(place) && others.every(other => getDistance(other, place) > PLAYER_GAP / 2)
}

/** The nearest place with room that is as far from the target as the player is now, and to which he can walk straight. */
export function findRoomAround(target: Readonly<Point>, self: SelfScenePlayerInfo) {
  const { walkTester } = self.sceneModule
  const pos = self.getPos()
  const distance = facade.stringUtils.getDistance(pos, target)
  const direction = Math.atan2(pos.y - target.y, pos.x - target.x)
  // Behind the monster the player would be hidden, so he first looks for room in front of it.
  const frontStep = (pos.x < target.x ? -PLAYER_GAP : PLAYER_GAP) / distance
  const places = [1, -1, 2, -2].map(steps => {
    const angle = direction + steps * frontStep
    return { x: target.x + distance * Math.cos(angle), y: target.y + distance * Math.sin(angle) }
  })
  return places.find(place => hasRoomAt(self, place) && walkTester.getAStarPath(pos, place).length === 2)
}
