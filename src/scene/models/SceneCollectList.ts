import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneInfo } from '../SceneInfo'
import type { CollectInfo } from './CollectInfo'
import { removeItem } from './removeItem'
import { SceneObjectTable } from './SceneObjectTable'

const TICKS_PER_COLLECT = 2

/** What `sceneInfo_removeCollect` carries. */
export interface RemovedCollect {
  id: number
  /** It was gathered, and is seen to go. */
  playEffect: boolean
}

/** What can be gathered on the map. */
export class SceneCollectList extends EventDispatcher {
  readonly collectList = new SceneObjectTable<CollectInfo>()
  /** Not shown yet. */
  private readonly _waitList: CollectInfo[] = []
  private _frameCount = 0

  constructor(private readonly _sceneInfo: SceneInfo) {
    super()
    facade.ticker.addTick(this.tick, this)
  }

  addCollect(collect: CollectInfo) {
    const id = collect.getObjId()
    if (this.collectList.has(id)) return
    this.collectList.set(id, collect)
    this._waitList.push(collect)
  }

  tick() {
    if (++this._frameCount < TICKS_PER_COLLECT) return
    this._frameCount = 0
    const collect = this._waitList.shift()
    if (collect) this.tell(EventNames.sceneInfo_addCollect, collect)
  }

  removeCollect(id: number, playEffect = false) {
    const collect = this.collectList.get(id)
    if (!collect) return
    removeItem(this._waitList, collect)
    this.collectList.delete(id)
    this._sceneInfo.clearSelectObjWhenDead(collect)
    const removed: RemovedCollect = { id, playEffect }
    this.tell(EventNames.sceneInfo_removeCollect, removed)
    collect.dispose()
  }

  getCollect(id: number) {
    return this.collectList.get(id)
  }

  /** Without a template any kind will do. One may be left out. */
  getNearlyCollectByTemplateId(point: Readonly<Point>, templateId?: number, except?: CollectInfo) {
    const { selfPlayer } = this._sceneInfo.scenePlayerList
    if (!selfPlayer) return null
    return this.collectList.getNearly(
      point,
      collect =>
        collect !== except &&
        (templateId === undefined || collect.templateId === templateId) &&
        collect.canCollect(selfPlayer),
    )
  }

  getNearlyCanCollect(point: Readonly<Point>) {
    return this.getNearlyCollectByTemplateId(point)
  }

  removeOutBrost(startX: number, endX: number, startY: number, endY: number) {
    for (const collect of this.collectList.findOutBrost(startX, endX, startY, endY)) {
      this.removeCollect(collect.getObjId())
    }
  }

  clear() {
    this._waitList.length = 0
    this.collectList.disposeAll()
  }
}
