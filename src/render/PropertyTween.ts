import { DirType } from '../data/DirType'
import type { Point } from '../engine/geometry'

/** Anything that can be moved, such as an effect. */
export interface Movable {
  getSceneX(): number
  getSceneY(): number
  move(x: number, y: number): void
}

// Values of `changeType`. With any other value the target moves back and forth.
const MOVE_ONCE = 1
/** The target jumps back to the start each time it has arrived. */
const MOVE_REPEATEDLY = 2

// Values of `propertyType`. With any other value the target does not move, and the tween only measures time.
const ALONG_X = 1
const ALONG_Y = 2
/** Two values with the same meaning: the target moves to a point. */
const TO_POINT = [4, 5]

/** Moves a target at constant speed, along one axis or to a point. The owner must call `tick`. */
export class PropertyTween {
  private readonly changeType: number
  private target: Movable | null
  private callback: (() => unknown) | null = null
  private isRunning = false
  /** Pixels per tick. */
  private speed = 0

  // Used when the target moves along one axis
  private startValue: number
  private currentValue: number
  private endValue = 0

  // Used when the target moves to a point
  private startPoint: Readonly<Point>
  private endPoint: Readonly<Point>
  private speedX = 0
  private speedY = 0

  /** `changeType` is 1 to move once, 2 to jump back to the start and repeat, 3 to move back and forth. */
  constructor(
    target: Movable,
    private readonly propertyType: number,
    changeType?: number,
  ) {
    this.target = target
    this.changeType = changeType || MOVE_ONCE
    this.startPoint = { x: target.getSceneX(), y: target.getSceneY() }
    this.endPoint = this.startPoint
    this.startValue = this.getStartValue()
    this.currentValue = this.startValue
  }

  private getStartValue() {
    if (this.propertyType === ALONG_X) return this.startPoint.x
    return this.propertyType === ALONG_Y ? this.startPoint.y : 0
  }

  /** `speed` is in pixels per tick. The callback is called only by a tween that moves once, at its end. */
  start(end: number | Readonly<Point>, speed: number, callback?: (() => unknown) | null) {
    if (!this.target) return
    this.isRunning = true
    this.callback = callback ?? null
    this.speed = speed
    if (typeof end === 'number') {
      this.endValue = end
      return
    }
    this.endPoint = end
    const angle = DirType.getRadian({ x: this.target.getSceneX(), y: this.target.getSceneY() }, end)
    this.speedX = speed * Math.cos(angle)
    this.speedY = speed * Math.sin(angle)
  }

  tick(_frameTime: number, tickCount: number) {
    if (!this.isRunning) return
    if (TO_POINT.includes(this.propertyType)) this.moveToPoint(tickCount)
    else this.moveAlongAxis(tickCount)
  }

  dispose() {
    this.isRunning = false
    this.target = null
    this.callback = null
  }

  private moveAlongAxis(tickCount: number) {
    const { currentValue, endValue } = this
    const step = this.speed * tickCount
    const hasArrived = Math.abs(endValue - currentValue) <= step
    if (!hasArrived) {
      this.setValue(endValue > currentValue ? currentValue + step : currentValue - step)
      return
    }
    this.setValue(this.changeType === MOVE_REPEATEDLY ? this.startValue : endValue)
    this.finishOrTurnBack()
  }

  private setValue(value: number) {
    const target = this.target!
    this.currentValue = value
    if (this.propertyType === ALONG_X) target.move(value, target.getSceneY())
    if (this.propertyType === ALONG_Y) target.move(target.getSceneX(), value)
  }

  private moveToPoint(tickCount: number) {
    const target = this.target!
    const { endPoint } = this
    const x = target.getSceneX()
    const y = target.getSceneY()
    const hasArrived = Math.hypot(endPoint.x - x, endPoint.y - y) <= this.speed * tickCount
    if (!hasArrived) {
      target.move(x + this.speedX * tickCount, y + this.speedY * tickCount)
      return
    }
    const next = this.changeType === MOVE_REPEATEDLY ? this.startPoint : endPoint
    target.move(next.x, next.y)
    this.finishOrTurnBack()
  }

  private finishOrTurnBack() {
    const movesBackAndForth = this.changeType !== MOVE_ONCE && this.changeType !== MOVE_REPEATEDLY
    if (movesBackAndForth) this.turnBack()
    else if (this.changeType === MOVE_ONCE) this.finish()
  }

  private turnBack() {
    const { startValue, endValue, startPoint, endPoint } = this
    this.startValue = endValue
    this.endValue = startValue
    this.startPoint = endPoint
    this.endPoint = startPoint
    this.speedX = -this.speedX
    this.speedY = -this.speedY
  }

  private finish() {
    this.isRunning = false
    this.callback?.()
  }
}
