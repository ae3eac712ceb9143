import { facade, gameData } from '../core/roots'
import { engine } from '../engine/engine'
import type { Point } from '../engine/geometry'
import type { DropInfo } from './models/DropInfo'
import type { SceneModule } from './SceneModule'

/** Who fights on with a full bag reads of it so often, in milliseconds. */
const REMINDER_PAUSE = 60_000

/** Judges what the own player may pick up. */
export class PickupTester {
  private remindedAt = Number.NEGATIVE_INFINITY

  constructor(private readonly sceneModule: SceneModule) {}

  /** Nobody is told why not. */
  canPickup(drop: DropInfo, _showTip = false) {
    return drop.canPick() && gameData.itemInfoList.hasRoomFor(drop.itemTemplate, this.drops.countAsked())
  }

  /** The nearest that finds room: a sword does not keep the copper behind it from him. */
  findNext(point: Readonly<Point>) {
    const next = this.drops.getNearlyCanPickup(point, this.fits)
    if (!next) this.remind(point)
    return next
  }

  /** The next role has bags of its own. */
  clear() {
    this.remindedAt = Number.NEGATIVE_INFINITY
  }

  private readonly fits = (drop: DropInfo) => this.canPickup(drop)

  /** What still lies there for him stays there, unless it only waits for what is on its way. */
  private remind(point: Readonly<Point>) {
    const now = engine.now()
    if (now - this.remindedAt < REMINDER_PAUSE) return
    if (this.drops.countAsked() > 0 || !this.drops.getNearlyCanPickup(point)) return
    this.remindedAt = now
    facade.tipsManager.quickTip.show('背包已满，无法拾取')
  }

  private get drops() {
    return this.sceneModule.sceneInfo.sceneDropList
  }
}
