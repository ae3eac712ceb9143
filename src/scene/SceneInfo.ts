import { EventDispatcher } from '../core/EventDispatcher'
import type { GameEvent } from '../core/GameEvent'
import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { EventNames } from '../data/EventNames'
import type { Point } from '../engine/geometry'
import type { SkillItem } from '../features/player/SkillItem'
import { Targeting } from './combat/Targeting'
import { MapDataList } from './models/MapDataList'
import { SceneCollectList } from './models/SceneCollectList'
import { SceneDropList } from './models/SceneDropList'
import { SceneGateList } from './models/SceneGateList'
import { SceneMonsterList } from './models/SceneMonsterList'
import { SceneNpcList } from './models/SceneNpcList'
import type { SceneObjectInfo } from './models/SceneObjectInfo'
import { ScenePetList } from './models/ScenePetList'
import { ScenePlayerList } from './models/ScenePlayerList'
import type { SceneModule } from './SceneModule'

/** Objects farther away than this are not selected automatically. */
const AUTO_SELECT_RADIUS = 299

/** The objects on the current map, the selected one, and the progress of automatic fighting. */
export class SceneInfo extends EventDispatcher {
  // The lists of NPCs and gates listen to the list of maps, so it is created first.
  readonly sceneMapList = new MapDataList()
  readonly sceneNpcList = new SceneNpcList(this)
  readonly scenePlayerList = new ScenePlayerList(this)
  readonly sceneMonsterList = new SceneMonsterList(this)
  readonly sceneDropList = new SceneDropList(this)
  readonly sceneCollectList = new SceneCollectList(this)
  readonly sceneGateList = new SceneGateList(this)
  readonly scenePetList = new ScenePetList(this)
  readonly targeting = new Targeting(this)
  /** The skill that the player pressed for his next attack. */
  private currentSkill: SkillItem | null = null
  private afkPathIndex = 0

  constructor(readonly sceneModule: SceneModule) {
    super()
    gameData.skillItemList.addEventListener(EventNames.playerInfo_removeSkill, this.removeSkillHandler, this)
  }

  // ---- the selection

  getCurrentSelectObjInfo() {
    return this.targeting.target
  }

  setCurrentSelectObjInfo(object: SceneObjectInfo | null, autoChange = false) {
    this.targeting.select(object, autoChange)
  }

  /** Whether automatic fighting selected the object. False after a tap and any other selection. */
  get autoChangeSelect() {
    return this.targeting.isAutoSelected
  }

  clearSelectObjWhenDead(object: SceneObjectInfo) {
    this.targeting.deselect(object)
  }

  /** What is selected automatically when the player stands still: monsters and NPCs, in PvP copies anything. */
  getNearlySelectRole(point: Readonly<Point>) {
    const { copyTemplateList } = gameData.allTemplates
    const isPvpCopy = copyTemplateList.walkCompleteSelectPlayer(gameData.copyInfo.currentId)
    const selectPlayer = isPvpCopy
    const selectCollect = isPvpCopy
    return this.getNearlySelectable(point, selectPlayer, true, true, selectCollect)
  }

  /** The nearest object of the wanted kinds. If players are wanted, a near player comes before all other objects. */
  getNearlySelectable(
    point: Readonly<Point>,
    selectPlayer: boolean,
    selectMonster: boolean,
    selectNpc: boolean,
    selectCollect: boolean,
  ): SceneObjectInfo | null {
    const distanceTo = (object: SceneObjectInfo) => facade.stringUtils.getDistance(object.getPos(), point)
    const isNear = (object: SceneObjectInfo | null) =>
      object !== null && distanceTo(object) < AUTO_SELECT_RADIUS
    const player = selectPlayer ? this.scenePlayerList.getNearlyCanattack(point) : null
    if (isNear(player)) return player
    const candidates: (SceneObjectInfo | null)[] = [
      selectMonster ? this.sceneMonsterList.getNearlyCanattack(point) : null,
      selectNpc ? this.sceneNpcList.getNearlyNpc(point) : null,
      selectCollect ? this.sceneCollectList.getNearlyCanCollect(point) : null,
    ]
    const nearObjects = candidates.filter(object => object !== null).filter(isNear)
    return nearObjects.sort((one, other) => distanceTo(one) - distanceTo(other))[0] ?? null
  }

  // ---- skill and AFK path

  getCurrentSkill() {
    return this.currentSkill
  }

  setCurrentSkill(skill: SkillItem | null) {
    this.currentSkill = skill
  }

  clearCurrentSkill() {
    this.currentSkill = null
  }

  /** The path that automatic fighting follows; empty on maps without one. */
  get afkPath() {
    return gameData.allTemplates.mapTemplateList.getMap(gameData.currentMapId)?.afkPath ?? []
  }

  /** The next point of the AFK path. At its end this is always the last point. */
  getAFKPointAndSetToNextIndex() {
    const { afkPath } = this
    if (this.afkPathIndex >= afkPath.length) return afkPath.at(-1) ?? null
    const point = afkPath[this.afkPathIndex]!
    this.afkPathIndex++
    return point
  }

  /**
   * Called when the player was stopped on his way to a point of the AFK path. He walks to the same point again, so that
   * he skips no enemies.
   */
  returnToAFKPoint() {
    this.afkPathIndex = Math.max(0, this.afkPathIndex - 1)
  }

  /** Called after a revival far away. The player follows the path from its beginning, so that he skips no enemies. */
  restartAFKPath() {
    this.afkPathIndex = 0
  }

  /** Finds a player, a monster or a pet by type and id. */
  getAttackableRoleInfo(type: number, id: number) {
    switch (type) {
      case CommonStaticType.soType_player:
        return this.scenePlayerList.getPlayer(id)
      case CommonStaticType.soType_monster:
        return this.sceneMonsterList.getMonster(id)
      case CommonStaticType.soType_pet:
        return this.scenePetList.getPet(id)
      default:
        return undefined
    }
  }

  // ---- change of map and logout

  onSceneChange() {
    this.clear()
  }

  /** The map data stay for the next visit. */
  clear() {
    this.restartAFKPath()
    this.setCurrentSelectObjInfo(null)
    this.setCurrentSkill(null)
    this.sceneNpcList.clear()
    this.scenePlayerList.clear()
    this.sceneMonsterList.clear()
    this.sceneDropList.clear()
    this.sceneCollectList.clear()
    this.sceneGateList.clear()
    this.scenePetList.clear()
  }

  /** A skill that was removed must not be used for the next attack. */
  private removeSkillHandler({ data: skill }: GameEvent<SkillItem>) {
    if (this.currentSkill === skill) this.clearCurrentSkill()
  }
}
