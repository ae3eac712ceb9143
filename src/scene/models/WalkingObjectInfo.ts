import { DirType } from '../../data/DirType'
import { EventNames } from '../../data/EventNames'
import type { Point } from '../../engine/geometry'
import type { SceneModule } from '../SceneModule'
import { WalkBehavior } from '../walk/WalkBehavior'
import { SceneObjectInfo } from './SceneObjectInfo'

const NOWHERE: Readonly<Point> = { x: -1, y: -1 }

/** Something on the map that can walk. */
export class WalkingObjectInfo extends SceneObjectInfo {
  /** Pixels per frame. */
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

  /** Whether the present walk has a callback for its end. Steps with the pad have none. */
  get hasArrivalCallback() {
    return this._walkComplete !== null
  }

  /**
   * The callback is called on arrival, at once if the object is already there, but never if the walk is interrupted.
   */
  setPath(path: readonly Readonly<Point>[] | null, walkComplete: (() => unknown) | null = null) {
    const end = path?.at(-1)
    if (!path || !end) {
      if (this.isWalking) this.stand()
      return
    }
    this._walkComplete = walkComplete
    const { x, y } = this.getPos()
    const isAlreadyThere = end.x === x && end.y === y
    if (isAlreadyThere) {
      // Ends the previous walk, which would continue otherwise.
      this._walkBehavior.stopAndReport()
      this.walkPathComplete()
      return
    }
    this.setPathTarget(end)
    this.isWalking = true
    this.tell(EventNames.sceneInfo_walkStart)
    this._walkBehavior.setPath(path)
  }

  /** Sends the event, then calls the callback. Both may start the next walk, which has a callback of its own. */
  walkPathComplete() {
    const callback = this._walkComplete
    this._walkComplete = null
    this.isWalking = false
    this.tell(EventNames.sceneInfo_walkComplete)
    callback?.()
  }

  /** Stops without an event and without the callback. */
  walkStop() {
    this.isWalking = false
    this._walkComplete = null
    this.setPathTarget(NOWHERE)
    this._walkBehavior.walkStop()
  }

  /** Ends the walk here, with the event `sceneInfo_walkComplete` but without the callback. */
  stand() {
    this._walkBehavior.stopAndReport()
    this.walkStop()
    this.walkPathComplete()
  }

  faceToPoint(point: Readonly<Point>) {
    const pos = this.getPos()
    this.setDir(DirType.getDir(pos, point))
    this.currentAngle = DirType.getRadian(pos, point)
  }

  /** Called regularly during a walk. Players leave footprints. */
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
