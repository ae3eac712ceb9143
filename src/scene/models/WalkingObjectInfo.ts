import { DirType } from '../../data/DirType'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneModule } from '../SceneModule'
import { WalkBehavior } from '../walk/WalkBehavior'
import { SceneObjectInfo } from './SceneObjectInfo'

const NOWHERE: Readonly<Point> = { x: -1, y: -1 }

/** Something on the map that can walk. */
export class WalkingObjectInfo extends SceneObjectInfo {
  /** Pixels a frame. */
  speed = 0
  isWalking = false
  /** Where the present walk ends. */
  readonly pathTarget: Point = { ...NOWHERE }
  /** In radians, clockwise from the right. */
  currentAngle = 0
  protected readonly _walkBehavior: WalkBehavior
  private _walkComplete: (() => unknown) | null = null

  constructor(sceneModule: SceneModule) {
    super(sceneModule)
    this._walkBehavior = new WalkBehavior(this, this.walkPathComplete)
  }

  /** Somebody waits for him to arrive, as nobody does at the end of a mere step. */
  get isExpected() {
    return this._walkComplete !== null
  }

  /** Walks the path; who is there already has arrived. The callback is lost when the walk is stopped or replaced. */
  setPath(path: readonly Readonly<Point>[] | null, walkComplete: (() => unknown) | null = null) {
    const end = path?.at(-1)
    if (!path || !end) {
      if (this.isWalking) this.stand()
      return
    }
    this._walkComplete = walkComplete
    const { x, y } = this.getPos()
    if (end.x === x && end.y === y) {
      // A former walk would go on without this.
      this._walkBehavior.halt()
      this.walkPathComplete()
      return
    }
    this.setPathTarget(end)
    this.isWalking = true
    this.tell(EventNames.sceneInfo_walkStart)
    this._walkBehavior.setPath(path)
  }

  /** Listeners hear of it before the callback. Either may start the next walk, with a callback of its own. */
  walkPathComplete() {
    const callback = this._walkComplete
    this._walkComplete = null
    this.isWalking = false
    this.tell(EventNames.sceneInfo_walkComplete)
    callback?.()
  }

  /** Tells nobody. */
  walkStop() {
    this.isWalking = false
    this._walkComplete = null
    this.setPathTarget(NOWHERE)
    this._walkBehavior.walkStop()
  }

  /** Here his way ends, and whoever looks sees him stand. Nobody is called back. */
  stand() {
    this._walkBehavior.halt()
    this.walkStop()
    this.walkPathComplete()
  }

  faceToPoint(point: Readonly<Point>) {
    const pos = this.getPos()
    this.setDir(DirType.getDir(pos, point))
    this.currentAngle = DirType.getRadian(pos, point)
  }

  /** Now and then while it walks; who leaves traces does so here. */
  createFootEffect() {}

  override dispose() {
    this.isWalking = false
    this._walkComplete = null
    this._walkBehavior.dispose()
    super.dispose()
  }

  private setPathTarget({ x, y }: Readonly<Point>) {
    this.pathTarget.x = x
    this.pathTarget.y = y
  }
}
