import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneInfo } from '../SceneInfo'
import type { DropInfo } from './DropInfo'
import { SceneObjectTable } from './SceneObjectTable'

const canPick = (drop: DropInfo) => drop.canPick()

/** What lies on the ground. */
export class SceneDropList extends EventDispatcher {
  readonly dropList = new SceneObjectTable<DropInfo>()

  constructor(private readonly sceneInfo: SceneInfo) {
    super()
  }

  addDrop(drop: DropInfo) {
    const id = drop.getObjId()
    if (this.dropList.has(id)) return
    this.dropList.set(id, drop)
    this.tell(EventNames.sceneInfo_addDrop, drop)
  }

  removeDrop(id: number) {
    const drop = this.dropList.get(id)
    if (!drop) return
    this.dropList.delete(id)
    this.sceneInfo.clearSelectObjWhenDead(drop)
    this.tell(EventNames.sceneInfo_removeDrop, drop)
    drop.dispose()
  }

  getDrop(id: number) {
    return this.dropList.get(id)
  }

  /** Whose it is decides, unless somebody asks for more. */
  getNearlyCanPickup(point: Readonly<Point>, fits = canPick) {
    return this.dropList.getNearly(point, fits)
  }

  /** Those for which the server was asked, or will be in a moment. */
  countAsked() {
    let count = 0
    for (const { localPickEnable } of this.dropList.values()) if (!localPickEnable) count++
    return count
  }

  removeOutBrost(startX: number, endX: number, startY: number, endY: number) {
    for (const drop of this.dropList.findOutBrost(startX, endX, startY, endY)) {
      this.removeDrop(drop.getObjId())
    }
  }

  clear() {
    this.dropList.disposeAll()
  }
}
