import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import type { Color, Point } from '../../engine/geometry'
import type { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import type { SceneModule } from '../SceneModule'
import { ScenePlayerInfo } from './ScenePlayerInfo'

/** The player's collect id while he gathers nothing. */
export const NOT_GATHERING = -1
/** The player's collect id while he waits for a collect point to grow back. */
export const WAITING_FOR_REGROWTH = 0

/** The local player on the map. His name, looks and HP are those in `SelfPlayerInfo`. */
export class SelfScenePlayerInfo extends ScenePlayerInfo {
  /** Id of the collect point that the player is gathering, `NOT_GATHERING` or `WAITING_FOR_REGROWTH`. */
  private collectId = NOT_GATHERING
  /** Template id of what the player is gathering or waiting for. */
  collectedTemplateId = 0

  constructor(
    private readonly selfInfo: SelfPlayerInfo,
    sceneModule: SceneModule,
  ) {
    super(selfInfo, sceneModule)
    this._walkBehavior.setSender(sceneModule.sceneMessageSender)
  }

  override getMaxHp() {
    return this.selfInfo.maxHP
  }

  override getHp() {
    return this.selfInfo.currentHp
  }

  /** Always sends the HP event, since other code changes the HP in `SelfPlayerInfo` without sending one. */
  override setHP(current: number, total: number) {
    this.selfInfo.maxHP = total
    this.selfInfo.currentHp = Math.max(0, Math.min(current, total))
    this.tell(EventNames.playerInfo_hpUpdate)
  }

  /** Also updates which objects around the new position are visible. */
  override teleport(place: Readonly<Point>) {
    super.teleport(place)
    this.sceneModule.mapController.updateVisibilityNow()
  }

  /** Makes `CollectBehavior` start or end the gathering. `templateId` is the kind of the collect point. */
  setCollectId(id: number, templateId = 0) {
    if (this.collectId === id) return
    this.collectId = id
    this.collectedTemplateId = templateId
    this.tell(EventNames.playerInfo_collect)
  }

  getCollectId() {
    return this.collectId
  }

  override getNameColor(): Readonly<Color> {
    return ColorType.yellow
  }

  /** The point `dist` pixels ahead of the player, or a nearer one if that is blocked. */
  findPointForeword(dist: number): Point {
    const { x, y } = this.getPos()
    const { mapEntry } = this.sceneModule
    if (!mapEntry.mapData) return { x, y }
    const directionX = Math.cos(this.currentAngle)
    const directionY = Math.sin(this.currentAngle)
    const point = { x: x + directionX * dist, y: y + directionY * dist }
    const { GRID_SIZE } = gameData
    for (let distanceBack = 0; distanceBack < dist && mapEntry.isBlocked(point); distanceBack += GRID_SIZE) {
      point.x -= directionX * GRID_SIZE
      point.y -= directionY * GRID_SIZE
    }
    return point
  }

  /** The local player's data are still needed when he leaves the map. */
  override clearFigureInfo() {}

  override dispose() {
    console.log('selfScenePlayerInfo dispose')
    super.dispose()
  }
}
