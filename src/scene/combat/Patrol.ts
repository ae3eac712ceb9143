import { facade, gameData } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { SelfScenePlayerInfo } from '../models/SelfScenePlayerInfo'
import { hasRoomAt } from './crowding'

/** 5 seconds: how long the player waits for killed monsters to respawn before he moves on. */
const RESPAWN_WAIT_FRAMES = 300
/** 3 seconds: how long the player stands still after he has found no path to the next place. */
const RETRY_DELAY_FRAMES = 180
/** Without monsters, a player farther than this from the middle of his hunting ground walks back to it. */
const RETURN_DISTANCE = 200
const ARRIVED_DISTANCE = 2
/**
 * Where players wait beside a point of the AFK path. The titles of the first three do not overlap. None is so far away
 * that the player would not find a boss on the other side of the point.
 */
const WAITING_OFFSETS = [-160, 160, -80, 80, -240, 240]

/**
 * Leads the local player on when automatic fighting (AFK) finds no target: along the map's AFK path, or on maps without
 * one from one spawn point of monsters to the next.
 */
export class Patrol {
  /** The middle of the area in which the player looks for monsters. Maps with an AFK path don't use it. */
  private huntingGround: Readonly<Point> = { x: 0, y: 0 }
  /** Whether the player is still on his way to the last place that was chosen for him. */
  private isOnWay = false
  // In frames
  private respawnWaitLeft = 0
  private retryDelayLeft = 0

  constructor(private readonly selfPlayer: SelfScenePlayerInfo) {}

  /** Makes the player's position his hunting ground. */
  start() {
    this.huntingGround = { ...this.selfPlayer.getPos() }
    // With a high latency the player arrives before he is told of the monsters here, so he waits for them.
    if (this.sceneInfo.sceneMonsterList.isNearSpawnPoint(this.huntingGround)) this.waitForRespawns()
  }

  waitForRespawns() {
    this.respawnWaitLeft = RESPAWN_WAIT_FRAMES
  }

  /** Called in every frame. */
  tick() {
    if (this.respawnWaitLeft > 0) this.respawnWaitLeft--
    if (this.retryDelayLeft > 0) this.retryDelayLeft--
  }

  /** Whether the player hunts here. Monsters farther away would lead him from one spawn point to the next. */
  isInHuntingGround(place: Readonly<Point>) {
    if (this.sceneInfo.afkPath.length > 0) return true
    return facade.stringUtils.getDistance(place, this.huntingGround) <= gameData.afkRadius
  }

  walkToNextPlace() {
    const place = this.retryDelayLeft === 0 ? this.findNextPlace() : null
    if (!place) return
    this.selfPlayer.sceneModule.walkTester.doWalk(gameData.currentMapId, place, 0, () => {
      this.isOnWay = false
    })
    this.isOnWay = this.selfPlayer.isWalking
    if (!this.isOnWay) this.retryDelayLeft = RETRY_DELAY_FRAMES
  }

  /** Null if the player stays where he is. */
  private findNextPlace() {
    const wasStoppedOnWay = this.isOnWay
    if (wasStoppedOnWay) this.sceneInfo.returnToAFKPoint()
    this.isOnWay = false
    const point = this.sceneInfo.getAFKPointAndSetToNextIndex()
    // In the table of maps the point (0, 0) means that there is no point.
    if (point?.x === 0 && point.y === 0) return null
    const place = point ? this.findSpotAt(point) : this.findNextHuntingGround()
    return place && this.getDistanceTo(place) >= ARRIVED_DISTANCE ? place : null
  }

  /**
   * The AFK path leads all players in a copy to the same point. Those with higher ids leave it to the others, and wait
   * beside them.
   */
  private findSpotAt(point: Readonly<Point>) {
    const besides = WAITING_OFFSETS.map(offset => ({ x: point.x + offset, y: point.y }))
    return [point, ...besides].find(place => hasRoomAt(this.selfPlayer, place)) ?? point
  }

  private findNextHuntingGround() {
    if (this.getDistanceTo(this.huntingGround) > RETURN_DISTANCE) return this.huntingGround
    if (this.sceneInfo.targeting.staysInArea || this.respawnWaitLeft > 0) return null
    const next = this.sceneInfo.sceneMonsterList.getAMonsterTemplatePoint(this.selfPlayer.getPos())
    if (next) this.huntingGround = next
    return next
  }

  private getDistanceTo(place: Readonly<Point>) {
    return facade.stringUtils.getDistance(this.selfPlayer.getPos(), place)
  }

  private get sceneInfo() {
    return this.selfPlayer.sceneModule.sceneInfo
  }
}
