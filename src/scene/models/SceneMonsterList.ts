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

const TICKS_PER_MONSTER = 5

/** The server puts numbers of its own before a monster's id, and does not want them back. */
const SERVER_IDS = 100000000

/** The monsters on the map. They appear one by one, and stay for a moment when they are dead. */
export class SceneMonsterList extends EventDispatcher {
  readonly monsterList = new SceneObjectTable<MonsterInfo>()
  /** Not shown yet. */
  private readonly addQueue: MonsterInfo[] = []
  /** Still shown. A new monster may have taken the id meanwhile. */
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
    this.discard(monster)
  }

  getMonster(id: number) {
    return this.monsterList.get(id)
  }

  /** Whom a blow meets does not wait for its turn to appear: it would fall before anybody has seen it. */
  appear(monster: MonsterInfo) {
    if (removeItem(this.addQueue, monster)) this.tell(EventNames.sceneInfo_addMonster, monster)
  }

  monsterDeadUpdate({ data: id }: GameEvent<number>) {
    const monster = this.monsterList.get(id!)
    // A blow that still lands on a corpse must not fell the monster that came back under its id.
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

  /** Whom automatic fighting takes next, if it fits. */
  getAFKMonsterNearPoint(point: Readonly<Point>, fits?: (monster: MonsterInfo) => boolean) {
    const { attackTester } = this.sceneInfo.sceneModule
    const monster = this.monsterList.getNearly(
      point,
      monster =>
        monster.template?.canBeAFKSelect === true &&
        (!fits || fits(monster)) &&
        attackTester.monsterCanBeAttack(monster, false),
    )
    if (!monster || gameData.allTemplates.copyTemplateList.isAllBrost(gameData.copyInfo.currentId)) {
      return monster
    }
    return facade.stringUtils.getDistance(monster.getPos(), point) <= gameData.afkRadius ? monster : null
  }

  /** Where automatic fighting looks for more: the nearest home of monsters that is out of its sight. */
  getAMonsterTemplatePoint(point: Readonly<Point>) {
    const { getDistance } = facade.stringUtils
    let nearest: Readonly<Point> | null = null
    let nearestDistance = Number.POSITIVE_INFINITY
    for (const home of this.listHomes()) {
      const distance = getDistance(home, point)
      if (distance <= gameData.afkRadius || distance >= nearestDistance) continue
      nearest = home
      nearestDistance = distance
    }
    return nearest
  }

  /** Whether monsters live in sight of automatic fighting, wherever they are now. */
  isHome(point: Readonly<Point>) {
    const { getDistance } = facade.stringUtils
    return this.listHomes().some(home => getDistance(home, point) <= gameData.afkRadius)
  }

  /** Whether automatic fighting finds monsters anywhere on the map. */
  get hasHomes() {
    return this.listHomes().length > 0
  }

  getNearlyCanattack(point: Readonly<Point>) {
    const { attackTester } = this.sceneInfo.sceneModule
    return this.monsterList.getNearly(point, monster => attackTester.monsterCanBeAttack(monster, false))
  }

  removeOutBrost(startX: number, endX: number, startY: number, endY: number) {
    for (const monster of this.monsterList.findOutBrost(startX, endX, startY, endY)) {
      this.removeMonster(monster.getObjId())
    }
  }

  changeMonsterId(id: number) {
    return id % SERVER_IDS
  }

  tick(_frameTime: number, tickCount: number) {
    for (let i = this.deadList.length - 1; i >= 0; i--) {
      const monster = this.deadList[i]!
      monster.addDeadTickCount(tickCount)
      if (!monster.ifDeadRemove() && !engine.isUnseen) continue
      this.deadList.splice(i, 1)
      this.discard(monster)
    }
    if (++this._frameCount < TICKS_PER_MONSTER) return
    this._frameCount = 0
    const monster = this.addQueue.shift()
    if (monster) this.tell(EventNames.sceneInfo_addMonster, monster)
  }

  clear() {
    this.addQueue.length = 0
    const corpses = this.deadList.splice(0)
    for (const corpse of corpses) {
      if (this.monsterList.get(corpse.getObjId()) !== corpse) corpse.dispose()
    }
    this.monsterList.disposeAll()
  }

  private listHomes() {
    const { mapMonsterList } = gameData.allTemplates.monsterTemplateList
    const templates = mapMonsterList.get(gameData.currentMapId) ?? []
    return templates.flatMap(({ canBeAFKSelect, birthPoints }) => (canBeAFKSelect ? birthPoints : []))
  }

  /** The view goes first. */
  private discard(monster: MonsterInfo) {
    const id = monster.getObjId()
    if (this.monsterList.get(id) === monster) this.monsterList.delete(id)
    this.sceneInfo.clearSelectObjWhenDead(monster)
    this.tell(EventNames.sceneInfo_removeMonster, monster)
    monster.dispose()
  }
}
