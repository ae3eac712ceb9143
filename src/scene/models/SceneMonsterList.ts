import { EventDispatcher } from '../../core/EventDispatcher'
import type { GameEvent } from '../../core/GameEvent'
import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { engine } from '../../engine/engine'
import type { Point } from '../../engine/geometry'
import type { SceneInfo } from '../SceneInfo'
import type { MonsterInfo } from './MonsterInfo'
import { removeItem } from './removeItem'
import { SceneObjectTable } from './SceneObjectTable'

/** Waiting monsters appear one by one, at this interval. */
const TICKS_PER_APPEARANCE = 5

/** The server puts digits of its own before a monster's id. Requests to the server leave them out. */
const SERVER_ID_MODULUS = 100000000

/** The monsters on the map. They appear one by one, and stay for a moment when they are dead. */
export class SceneMonsterList extends EventDispatcher {
  readonly monsterList = new SceneObjectTable<MonsterInfo>()
  /** Monsters that are not shown yet. */
  private readonly addQueue: MonsterInfo[] = []
  /** Corpses that are still shown. A new monster may already have the same id. */
  private readonly deadList: MonsterInfo[] = []
  private _frameCount = 0

  constructor(private readonly sceneInfo: SceneInfo) {
    super()
    facade.ticker.addTick(this.tick, this)
    facade.dispatcher.addEventListener(EventNames.sceneInfo_monsterDead, this.monsterDeadUpdate, this)
  }

  addMonster(monster: MonsterInfo) {
    if (monster.getHp() <= 0) return
    this.monsterList.set(monster.getObjId(), monster)
    this.addQueue.push(monster)
  }

  removeMonster(id: number) {
    const monster = this.monsterList.get(id)
    if (!monster) return
    removeItem(this.addQueue, monster)
    removeItem(this.deadList, monster)
    this.removeFromScene(monster)
  }

  getMonster(id: number) {
    return this.monsterList.get(id)
  }

  /** Shows a waiting monster before the others. */
  showNow(monster: MonsterInfo) {
    if (removeItem(this.addQueue, monster)) this.tell(EventNames.sceneInfo_addMonster, monster)
  }

  monsterDeadUpdate({ data: id }: GameEvent<number>) {
    const monster = this.monsterList.get(id!)
    // A late hit on a corpse must not kill the respawned monster with the same id.
    if (!monster || monster.getHp() > 0) return
    this.sceneInfo.clearSelectObjWhenDead(monster)
    this.addToDeadList(id!)
  }

  addToDeadList(id: number) {
    const monster = this.monsterList.get(id)
    if (!monster) return
    removeItem(this.addQueue, monster)
    if (!this.deadList.includes(monster)) this.deadList.push(monster)
  }

  removeFromDeadList(monster: MonsterInfo) {
    removeItem(this.deadList, monster)
  }

  /** The nearest monster that automatic fighting may attack. */
  getAFKMonsterNearPoint(point: Readonly<Point>, fits?: (monster: MonsterInfo) => boolean) {
    const { attackTester } = this.sceneInfo.sceneModule
    const canBeTarget = (monster: MonsterInfo) =>
      monster.template?.canBeAFKSelect === true &&
      (!fits || fits(monster)) &&
      attackTester.monsterCanBeAttack(monster, false)
    const nearest = this.monsterList.getNearest(point, canBeTarget)
    if (!nearest) return null
    const isAnyDistanceAllowed = gameData.allTemplates.copyTemplateList.isAllBrost(
      gameData.copyInfo.currentId,
    )
    const distance = facade.stringUtils.getDistance(nearest.getPos(), point)
    return isAnyDistanceAllowed || distance <= gameData.afkRadius ? nearest : null
  }

  /** Where automatic fighting looks for more monsters: the nearest spawn point outside `afkRadius`. */
  getAMonsterTemplatePoint(point: Readonly<Point>) {
    const { getDistance } = facade.stringUtils
    let nearest: Readonly<Point> | null = null
    let nearestDistance = Number.POSITIVE_INFINITY
    for (const spawnPoint of this.listSpawnPoints()) {
      const distance = getDistance(spawnPoint, point)
      if (distance <= gameData.afkRadius || distance >= nearestDistance) continue
      nearest = spawnPoint
      nearestDistance = distance
    }
    return nearest
  }

  /** Whether monsters spawn within `afkRadius` of the point. */
  isNearSpawnPoint(point: Readonly<Point>) {
    const { getDistance } = facade.stringUtils
    return this.listSpawnPoints().some(spawnPoint => getDistance(spawnPoint, point) <= gameData.afkRadius)
  }

  /** Whether monsters for automatic fighting spawn anywhere on the map. */
  get hasSpawnPoints() {
    return this.listSpawnPoints().length > 0
  }

  getNearlyCanattack(point: Readonly<Point>) {
    const { attackTester } = this.sceneInfo.sceneModule
    return this.monsterList.getNearest(point, monster => attackTester.monsterCanBeAttack(monster, false))
  }

  /**
   * Removes the monsters outside a block of map regions. "Brost" stands for "broadcast". Walking monsters stay: on the
   * server one may have reached the block already, and would not be sent again.
   */
  removeOutBrost(startX: number, endX: number, startY: number, endY: number) {
    for (const monster of this.monsterList.findOutsideRegions(startX, endX, startY, endY)) {
      if (!monster.isWalking) this.removeMonster(monster.getObjId())
    }
  }

  /** Returns the id by which requests to the server name the monster. */
  changeMonsterId(id: number) {
    return id % SERVER_ID_MODULUS
  }

  tick(_frameTime: number, tickCount: number) {
    this.removeOldCorpses(tickCount)
    if (++this._frameCount < TICKS_PER_APPEARANCE) return
    this._frameCount = 0
    const monster = this.addQueue.shift()
    if (monster) this.tell(EventNames.sceneInfo_addMonster, monster)
  }

  private removeOldCorpses(tickCount: number) {
    for (let i = this.deadList.length - 1; i >= 0; i--) {
      const monster = this.deadList[i]!
      monster.addDeadTickCount(tickCount)
      const wasShownLongEnough = monster.ifDeadRemove() || engine.skipsAnimations
      if (!wasShownLongEnough) continue
      this.deadList.splice(i, 1)
      this.removeFromScene(monster)
    }
  }

  clear() {
    this.addQueue.length = 0
    const corpses = this.deadList.splice(0)
    for (const corpse of corpses) {
      const isInList = this.monsterList.get(corpse.getObjId()) === corpse
      if (!isInList) corpse.dispose()
    }
    this.monsterList.disposeAll()
  }

  private listSpawnPoints() {
    const { mapMonsterList } = gameData.allTemplates.monsterTemplateList
    const templates = mapMonsterList.get(gameData.currentMapId) ?? []
    return templates.flatMap(({ canBeAFKSelect, birthPoints }) => (canBeAFKSelect ? birthPoints : []))
  }

  /** The event removes the monster's view before the monster is disposed of. */
  private removeFromScene(monster: MonsterInfo) {
    const id = monster.getObjId()
    if (this.monsterList.get(id) === monster) this.monsterList.delete(id)
    this.sceneInfo.clearSelectObjWhenDead(monster)
    this.tell(EventNames.sceneInfo_removeMonster, monster)
    monster.dispose()
  }
}
