import { EventDispatcher } from '../core/EventDispatcher'
import type { GameEvent } from '../core/GameEvent'
import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import { EventNames } from '../data/EventNames'
import type { Point } from '../engine/geometry'
import type { SkillItem } from '../features/player/SkillItem'
import { FightOrder } from './combat/FightOrder'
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

/** Nothing farther away is selected by itself. */
const SELECT_RADIUS = 299

/** What is on the player's map, what of it is selected, and what automatic fighting does next. */
export class SceneInfo extends EventDispatcher {
  // People and gates wait for the map's data, so those come first.
  readonly sceneMapList = new MapDataList()
  readonly sceneNpcList = new SceneNpcList(this)
  readonly scenePlayerList = new ScenePlayerList(this)
  readonly sceneMonsterList = new SceneMonsterList(this)
  readonly sceneDropList = new SceneDropList(this)
  readonly sceneCollectList = new SceneCollectList(this)
  readonly sceneGateList = new SceneGateList(this)
  readonly scenePetList = new ScenePetList(this)
  readonly fightOrder = new FightOrder(this)
  /** What the player pressed for the next blow. */
  private currentSkill: SkillItem | null = null
  private afkPathIndex = 0

  constructor(readonly sceneModule: SceneModule) {
    super()
    gameData.skillItemList.addEventListener(EventNames.playerInfo_removeSkill, this.removeSkillHandler, this)
  }

  // ---- the selection

  getCurrentSelectObjInfo() {
    return this.fightOrder.target
  }

  setCurrentSelectObjInfo(object: SceneObjectInfo | null, autoChange = false) {
    this.fightOrder.select(object, autoChange)
  }

  /** Automatic fighting chose the selected object, not the player. */
  get autoChangeSelect() {
    return this.fightOrder.isOwnChoice
  }

  clearSelectObjWhenDead(object: SceneObjectInfo) {
    this.fightOrder.lose(object)
  }

  /** What a player who has come to rest turns to: players only where they fight each other. */
  getNearlySelectRole(point: Readonly<Point>) {
    const { copyTemplateList } = gameData.allTemplates
    const isBattle = copyTemplateList.walkCompleteSelectPlayer(gameData.copyInfo.currentId)
    return this.getNearlySelectable(point, isBattle, true, true, isBattle)
  }

  /** Players come before everything that is nearer. */
  getNearlySelectable(
    point: Readonly<Point>,
    selectPlayer: boolean,
    selectMonster: boolean,
    selectNpc: boolean,
    selectCollect: boolean,
  ): SceneObjectInfo | null {
    let best: SceneObjectInfo | null = null
    let bestDistance = SELECT_RADIUS
    const offer = (object: SceneObjectInfo | null) => {
      if (!object) return
      const distance = facade.stringUtils.getDistance(object.getPos(), point)
      if (distance >= bestDistance) return
      best = object
      bestDistance = distance
    }
    if (selectPlayer) offer(this.scenePlayerList.getNearlyCanattack(point))
    if (best) return best
    if (selectMonster) offer(this.sceneMonsterList.getNearlyCanattack(point))
    if (selectNpc) offer(this.sceneNpcList.getNearlyNpc(point))
    if (selectCollect) offer(this.sceneCollectList.getNearlyCanCollect(point))
    return best
  }

  // ---- fighting

  getCurrentSkill() {
    return this.currentSkill
  }

  setCurrentSkill(skill: SkillItem | null) {
    this.currentSkill = skill
  }

  clearCurrentSkill() {
    this.currentSkill = null
  }

  /** The way that automatic fighting walks, where the map has one. */
  get afkPath() {
    return gameData.allTemplates.mapTemplateList.getMap(gameData.currentMapId)?.afkPath ?? []
  }

  /** Point by point; it stays at the last one. */
  getAFKPointAndSetToNextIndex() {
    const { afkPath: path } = this
    return path[this.afkPathIndex < path.length ? this.afkPathIndex++ : path.length - 1] ?? null
  }

  /** He was stopped before he came to the point that he got: whoever waits for him there must not be passed. */
  returnToAFKPoint() {
    this.afkPathIndex = Math.max(0, this.afkPathIndex - 1)
  }

  /** Whom he left on his way is before him again, when he comes back to life where it begins. */
  restartAFKPath() {
    this.afkPathIndex = 0
  }

  /** Who takes and gives blows, by kind and id. */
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

  // ---- another map, or none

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

  /** Nobody strikes with what he has forgotten. */
  private removeSkillHandler({ data: skill }: GameEvent<SkillItem>) {
    if (this.currentSkill === skill) this.clearCurrentSkill()
  }
}
