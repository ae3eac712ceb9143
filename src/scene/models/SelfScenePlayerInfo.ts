import { gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import type { Color, Point } from '../../engine/geometry'
import type { SelfPlayerInfo } from '../../features/player/SelfPlayerInfo'
import type { SceneModule } from '../SceneModule'
import { ScenePlayerInfo } from './ScenePlayerInfo'

/** For a collect id: he waits until something grows. */
export const NOT_YET = 0

/** The own player on the map. Name, looks and life are those of the own player's data. */
export class SelfScenePlayerInfo extends ScenePlayerInfo {
  /** The collect point that the player is working on; -1 is none. */
  private collectId = -1
  /** The template of what he works on or waits for. */
  collectKind = 0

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

  /** Tells of every call: the bars of the menu show what others have changed in the own player's data. */
  override setHP(current: number, total: number) {
    this.selfInfo.maxHP = total
    this.selfInfo.currentHp = Math.max(0, Math.min(current, total))
    this.tell(EventNames.playerInfo_hpUpdate)
  }

  /** He looks around there. */
  override putTo(place: Readonly<Point>) {
    super.putTo(place)
    this.sceneModule.mapController.lookAnew()
  }

  /** Starts the gathering. */
  setCollectId(id: number, kind = 0) {
    if (this.collectId === id) return
    this.collectId = id
    this.collectKind = kind
    this.tell(EventNames.playerInfo_collect)
  }

  getCollectId() {
    return this.collectId
  }

  override getNameColor(): Readonly<Color> {
    return ColorType.yellow
  }

  /** So far ahead, or as far as there is ground. */
  findPointForeword(dist: number): Point {
    const { x, y } = this.getPos()
    const { mapEntry } = this.sceneModule
    if (!mapEntry.ground) return { x, y }
    const stepX = Math.cos(this.currentAngle)
    const stepY = Math.sin(this.currentAngle)
    const point = { x: x + stepX * dist, y: y + stepY * dist }
    for (let i = 0; i < dist; i += gameData.GRID_SIZE) {
      if (!mapEntry.isBlocked(point)) break
      point.x -= stepX * gameData.GRID_SIZE
      point.y -= stepY * gameData.GRID_SIZE
    }
    return point
  }

  /** The own player's data outlive the map. */
  override clearFigureInfo() {}

  override dispose() {
    console.log('selfScenePlayerInfo dispose')
    super.dispose()
  }
}
