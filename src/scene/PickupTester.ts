import { facade, gameData } from '../core/roots'
import { engine } from '../engine/engine'
import type { Point } from '../engine/geometry'
import type { DropInfo } from './models/DropInfo'
import type { SceneModule } from './SceneModule'

/** How often the player is told that his bag is full. */
const FULL_BAG_TIP_INTERVAL_MS = 60_000

/** Decides which drops the local player can pick up. */
export class PickupTester {
  private fullBagTipShownAt = Number.NEGATIVE_INFINITY

  constructor(private readonly sceneModule: SceneModule) {}

  /** Ignores `_showTip`: the only tip is the one about a full bag, which `findNextDrop` shows. */
  canPickup(drop: DropInfo, _showTip = false) {
    return drop.canPick() && gameData.itemInfoList.hasRoomFor(drop.itemTemplate, this.drops.countRequested())
  }

  /** The nearest drop for which the bag has room. The player skips drops that do not fit, and gets those behind them. */
  findNextDrop(point: Readonly<Point>) {
    const next = this.drops.getNearlyCanPickup(point, this.isPickable)
    if (!next) this.showFullBagTip(point)
    return next
  }

  /** Called at logout. */
  clear() {
    this.fullBagTipShownAt = Number.NEGATIVE_INFINITY
  }

  private readonly isPickable = (drop: DropInfo) => this.canPickup(drop)

  /** Tells the player that his bag is full, if that keeps him from picking up a drop. */
  private showFullBagTip(point: Readonly<Point>) {
    const now = engine.now()
    if (now - this.fullBagTipShownAt < FULL_BAG_TIP_INTERVAL_MS) return
    if (this.drops.countRequested() > 0 || !this.drops.getNearlyCanPickup(point)) return
    this.fullBagTipShownAt = now
    facade.tipsManager.quickTip.show('背包已满，无法拾取')
  }

  private get drops() {
    return this.sceneModule.sceneInfo.sceneDropList
  }
}
