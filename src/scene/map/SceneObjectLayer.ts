import { facade } from '../../core/roots'
import type { Point, Size } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { removeItem } from '../models/removeItem'
import type { SceneObjectInfo } from '../models/SceneObjectInfo'

/** What the layer needs from the view of a scene object. */
export interface PlacedView extends Node {
  getRoleInfo(): SceneObjectInfo
  /** The size of the area that reacts to taps. It reaches from the object's position upwards. */
  getContentSize(): Size
  responseMouse(): boolean
  doMouseClick(): void
  setZIndex(value: number): void
}

const FRAMES_PER_SORT = 5
/** The layers of a figure need up to four z-orders. */
const Z_ORDER_STEP = 5

/** The layer in which all scene objects stand. Those lower on the map are drawn in front. */
export class SceneObjectLayer {
  /** Views that have moved. Each is positioned once per frame, however often it moved. */
  private readonly pendingMoves = new Set<PlacedView>()
  /** The views on the screen, from back to front. */
  private readonly sortList: PlacedView[] = []
  private sortDirty = false
  private _frameCount = 0

  constructor(private readonly _container: Node) {
    facade.ticker.addTick(this.tick, this)
  }

  addSceneObj(view: PlacedView) {
    this.moveSceneObj(view)
  }

  moveSceneObj(view: PlacedView) {
    if (!view.parent && view.isShown()) {
      this._container.addChild(view)
      this.sortList.push(view)
    }
    this.pendingMoves.add(view)
    this.sortDirty = true
  }

  removeSceneObj(view: PlacedView) {
    view.removeFromParent()
    this.pendingMoves.delete(view)
    removeItem(this.sortList, view)
  }

  tick() {
    for (const view of this.pendingMoves) {
      const { x, y } = view.getRoleInfo().getPos()
      view.setPosition(Math.ceil(x), -Math.ceil(y))
    }
    this.pendingMoves.clear()
  }

  /** Called once per frame while a map is shown. */
  update() {
    if (++this._frameCount < FRAMES_PER_SORT) return
    this._frameCount = 0
    if (!this.sortDirty) return
    this.sortDirty = false
    this.doSort()
  }

  doSort() {
    if (this.sortList.length < 2) return
    this.sortList.sort(byDepth)
    this.sortList.forEach((view, i) => {
      view.setZIndex(i * Z_ORDER_STEP)
    })
  }

  /** The front-most view at this point of the map that reacts to taps. */
  hitTest(point: Readonly<Point>) {
    return this.sortList.findLast(view => view.responseMouse() && isOverView(point, view))
  }

  /** Nothing to do: each view leaves the layer when its controller disposes of it. */
  clear() {}
}

/** Whether a point lies in the view's area that reacts to taps. */
function isOverView({ x, y }: Readonly<Point>, view: PlacedView) {
  const feet = view.getRoleInfo().getPos()
  const { width, height } = view.getContentSize()
  return Math.abs(x - feet.x) <= width / 2 && y <= feet.y && y >= feet.y - height
}

function byDepth(one: PlacedView, other: PlacedView) {
  const a = one.getRoleInfo()
  const b = other.getRoleInfo()
  return a.getPos().y - b.getPos().y || a.getObjId() - b.getObjId()
}
