import { EventDispatcher } from '../../core/EventDispatcher'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneInfo } from '../SceneInfo'
import type { DropInfo } from './DropInfo'
import { SceneObjectTable } from './SceneObjectTable'

const canPick = (drop: DropInfo) => drop.canPick()

/** The drops (items on the ground) of the map. */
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

  /** By default any drop that the player may pick up. */
  getNearlyCanPickup(point: Readonly<Point>, fits = canPick) {
    return this.dropList.getNearest(point, fits)
  }

  /** The drops that the client has asked for, or will in a moment. */
  countRequested() {
    let count = 0
    for (const { localPickEnable } of this.dropList.values()) if (!localPickEnable) count++
    return count
  }

  /** Removes the drops outside a block of map regions. "Brost" stands for "broadcast". */
  removeOutBrost(startX: number, endX: number, startY: number, endY: number) {
    for (const drop of this.dropList.findOutsideRegions(startX, endX, startY, endY)) {
      this.removeDrop(drop.getObjId())
    }
  }

  clear() {
    this.dropList.disposeAll()
  }
}
