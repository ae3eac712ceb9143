import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import { engine } from '../../engine/engine'
import type { Point } from '../../engine/geometry'
import type { WalkingObjectInfo } from '../models/WalkingObjectInfo'

/** Whom the self player tells how far it has come. */
export interface StepReporter {
  sendWalkStep(x: number, y: number, index: number): void
}

const TICKS_PER_FOOT_PRINT = 10
/** Nobody turns for so few if he then goes on: ways begin where the server has him, often a moment behind. */
const FEW_STEPS = 2

/** Moves a scene object along its path, one step a frame. */
export class WalkBehavior {
  /** What is still to be reached begins at `queued`. */
  private _path: readonly Readonly<Point>[] = []
  private queued = 0
  private readonly _currentPos: Point = { x: 0, y: 0 }
  private _nextPos: Readonly<Point> = this._currentPos
  private _speedX = 0
  private _speedY = 0
  private _speed = 0
  private _angle = 0

  private hasArrived = false
  private _footTick = 0

  private _isSelf = false
  private _sender: StepReporter | null = null
  /** Walked since the last report. */
  private _stepDistance = 0

  constructor(
    private _roleInfo: WalkingObjectInfo | null,
    private _walkComplete: (() => unknown) | null,
  ) {}

  setSender(sender: StepReporter) {
    this._sender = sender
  }

  /** Starts over from where the object stands. */
  setPath(path: readonly Readonly<Point>[]) {
    const role = this._roleInfo
    if (!role) return
    this._isSelf =
      role.getObjType() === CommonStaticType.soType_player &&
      role.getObjId() === gameData.selfPlayerInfo?.userId
    const pos = role.getPos()
    const isAtStart = path.length > 0 && facade.stringUtils.pointsEqual(path[0]!, pos)
    // Points of their own: whoever gave the path may go on working with it.
    this._path = path.slice(isAtStart ? 1 : 0).map(({ x, y }) => ({ x, y }))
    this.queued = 0
    // Who set out while nobody looked has arrived.
    const goal = engine.isUnseen && !this._isSelf ? this._path.at(-1) : undefined
    if (goal) role.setPos(goal)
    if (goal || this._path.length === 0) {
      this.end()
      return
    }
    this.hasArrived = false
    this._nextPos = { x: pos.x, y: pos.y }
    this._speed = role.speed
    this.updateNextPos()
    facade.ticker.addTick(this.tick, this)
  }

  /** Here and now: the server hears where, unless it had arrived. */
  halt() {
    if (this._path.length > 0 && !this.hasArrived) this.reportStep()
    this.walkStop()
  }

  /** Calls nobody back, and tells no place: the server may have put it elsewhere. */
  walkStop() {
    this.hasArrived = false
    this._path = []
    facade.ticker.removeTick(this.tick, this)
  }

  tick(_frameTime: number, tickCount: number) {
    const role = this._roleInfo
    if (!role) return
    if (role.speed !== this._speed) {
      this._speed = role.speed
      this.updateSpeed()
    }
    for (let i = 0; i < tickCount && !this.hasArrived; i++) this.walkStep()
    role.setPos(this._currentPos)
    if (++this._footTick >= TICKS_PER_FOOT_PRINT) {
      this._footTick = 0
      role.createFootEffect()
    }
    // Who heard of the move may have stopped the walk or started another one.
    if (this.hasArrived) this.end()
  }

  dispose() {
    this._roleInfo = null
    this._walkComplete = null
    this._sender = null
    this.walkStop()
  }

  private walkStep() {
    const { _currentPos, _nextPos } = this
    if (facade.stringUtils.getDistance(_currentPos, _nextPos) < this._speed) {
      _currentPos.x = _nextPos.x
      _currentPos.y = _nextPos.y
      if (this.queued < this._path.length) this.updateNextPos()
      else {
        this.hasArrived = true
        this.reportStep()
      }
    } else {
      _currentPos.x += this._speedX
      _currentPos.y += this._speedY
    }
    this._stepDistance += this._speed
    if (this._stepDistance >= gameData.GRID_SIZE) this.reportStep()
  }

  /** Turns to the next point of the path. */
  private updateNextPos() {
    const role = this._roleInfo!
    const from = this._nextPos
    const to = this._path[this.queued++]!
    this._currentPos.x = from.x
    this._currentPos.y = from.y
    this._nextPos = to
    const distance = facade.stringUtils.getDistance(from, to)
    const isLast = this.queued === this._path.length
    if (distance > (isLast ? 0 : FEW_STEPS * this._speed)) role.setDir(DirType.getDir(from, to))
    this._angle = DirType.getRadian(from, to)
    role.currentAngle = this._angle
    this.updateSpeed()
    this.reportStep()
  }

  private updateSpeed() {
    this._speedX = Math.cos(this._angle) * this._speed
    this._speedY = Math.sin(this._angle) * this._speed
  }

  /** With the place in the path of the point that it walks to. */
  private reportStep() {
    this._stepDistance = 0
    if (!this._isSelf) return
    this._sender?.sendWalkStep(this._currentPos.x, this._currentPos.y, this.queued - 1)
  }

  private end() {
    this.walkStop()
    this._walkComplete?.call(this._roleInfo)
  }
}
