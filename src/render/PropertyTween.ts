import { DirType } from '../data/DirType'
import type { Point } from '../engine/geometry'

/** What can be moved: the effects, for instance. */
export interface Movable {
  getSceneX(): number
  getSceneY(): number
  move(x: number, y: number): void
}

// How often it goes
const ONCE = 1
const LOOP = 2

// What it moves along; with any other kind it only measures a time
const X = 1
const Y = 2
const POINT = [4, 5]

/** Moves something by the same step each tick: along one axis or towards a point. Its owner calls `tick`. */
export class PropertyTween {
  private readonly changeType: number
  private target: Movable | null
  private callback: (() => unknown) | null = null
  private isRunning = false

  // Along an axis
  private startValue: number
  private currentValue: number
  private endValue = 0
  private speed = 0

  // Towards a point
  private startPoint: Readonly<Point>
  private endPoint: Readonly<Point>
  private speedX = 0
  private speedY = 0

  /** It goes once (1), again and again (2) or back and forth (3). */
  constructor(
    target: Movable,
    private readonly propertyType: number,
    changeType?: number,
  ) {
    this.target = target
    this.changeType = changeType || ONCE
    this.startPoint = this.endPoint = { x: target.getSceneX(), y: target.getSceneY() }
    this.startValue = { [X]: this.startPoint.x, [Y]: this.startPoint.y }[propertyType] ?? 0
    this.currentValue = this.startValue
  }

  /** `speed` in pixels a tick. The callback comes only where there is an end. */
  start(end: number | Readonly<Point>, speed: number, callback?: (() => unknown) | null) {
    if (!this.target) return
    this.isRunning = true
    this.callback = callback ?? null
    this.speed = speed
    if (typeof end === 'number') {
      this.endValue = end
      this.speed = end < this.currentValue ? -speed : speed
      return
    }
    this.endPoint = end
    const angle = DirType.getRadian({ x: this.target.getSceneX(), y: this.target.getSceneY() }, end)
    this.speedX = speed * Math.cos(angle)
    this.speedY = speed * Math.sin(angle)
  }

  tick(_frameTime: number, tickCount: number) {
    if (!this.isRunning) return
    if (POINT.includes(this.propertyType)) this.moveToPoint(tickCount)
    else this.moveAlong(tickCount)
  }

  dispose() {
    this.isRunning = false
    this.target = null
    this.callback = null
  }

  private moveAlong(tickCount: number) {
    const step = this.speed * tickCount
    if (Math.abs(this.endValue - this.currentValue) > Math.abs(step)) {
      this.setValue(this.currentValue + step)
      return
    }
    const { startValue, endValue, changeType } = this
    if (changeType === ONCE) {
      this.setValue(endValue)
      this.finish()
    } else if (changeType === LOOP) {
      this.setValue(startValue)
    } else {
      this.endValue = startValue
      this.startValue = endValue
      this.speed = -this.speed
      this.setValue(endValue)
    }
  }

  private setValue(value: number) {
    const target = this.target!
    this.currentValue = value
    if (this.propertyType === X) target.move(value, target.getSceneY())
    if (this.propertyType === Y) target.move(target.getSceneX(), value)
  }

  private moveToPoint(tickCount: number) {
    const target = this.target!
    const { startPoint, endPoint, changeType } = this
    const [x, y] = [target.getSceneX(), target.getSceneY()]
    if (Math.hypot(endPoint.x - x, endPoint.y - y) > this.speed * tickCount) {
      target.move(x + this.speedX * tickCount, y + this.speedY * tickCount)
      return
    }
    const next = changeType === LOOP ? startPoint : endPoint
    target.move(next.x, next.y)
    if (changeType === ONCE) {
      this.finish()
    } else if (changeType !== LOOP) {
      this.endPoint = startPoint
      this.startPoint = endPoint
      this.speedX = -this.speedX
      this.speedY = -this.speedY
    }
  }

  private finish() {
    this.isRunning = false
    this.callback?.()
  }
}
