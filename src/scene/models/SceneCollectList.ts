import { EventDispatcher } from '../../core/EventDispatcher'
import { facade } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneInfo } from '../SceneInfo'
import type { CollectInfo } from './CollectInfo'
import { removeItem } from './removeItem'
import { SceneObjectTable } from './SceneObjectTable'

/** Waiting collect points appear one by one, at this interval. */
const TICKS_PER_APPEARANCE = 2

/** The data of the event `sceneInfo_removeCollect`. */
export interface RemovedCollect {
  id: number
  /** True if the collect point was gathered, false if the player has only moved too far away. */
  playEffect: boolean
}

/** The collect points (things to gather) on the map. */
export class SceneCollectList extends EventDispatcher {
  readonly collectList = new SceneObjectTable<CollectInfo>()
  /** Collect points that are not shown yet. */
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
    if (++this._frameCount < TICKS_PER_APPEARANCE) return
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

  /** The nearest collect point that the player can gather, except `except`. Without a `templateId` any kind will do. */
  getNearlyCollectByTemplateId(point: Readonly<Point>, templateId?: number, except?: CollectInfo) {
    const { selfPlayer } = this._sceneInfo.scenePlayerList
    if (!selfPlayer) return null
    const fits = (collect: CollectInfo) =>
      collect !== except &&
      (templateId === undefined || collect.templateId === templateId) &&
      collect.canCollect(selfPlayer)
    return this.collectList.getNearest(point, fits)
  }

  getNearlyCanCollect(point: Readonly<Point>) {
    return this.getNearlyCollectByTemplateId(point)
  }

  /** Removes the collect points outside a block of map regions. "Brost" stands for "broadcast". */
  removeOutBrost(startX: number, endX: number, startY: number, endY: number) {
    for (const collect of this.collectList.findOutsideRegions(startX, endX, startY, endY)) {
      this.removeCollect(collect.getObjId())
    }
  }

  clear() {
    this._waitList.length = 0
    this.collectList.disposeAll()
  }
}
