import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { DirType } from '../../data/DirType'
import { engine } from '../../engine/engine'
import type { Point } from '../../engine/geometry'
import type { WalkingObjectInfo } from '../models/WalkingObjectInfo'

/** Receives the local player's position while he walks. */
export interface StepReporter {
  sendWalkStep(x: number, y: number, index: number): void
}

const TICKS_PER_FOOTPRINT = 10
/**
 * A leg shorter than this does not turn the object, unless it is the last one: paths begin at the server's position,
 * which is often slightly behind.
 */
const MIN_STEPS_TO_TURN = 2

/** Moves a scene object along its path, one step a frame. */
export class WalkBehavior {
  private _path: readonly Readonly<Point>[] = []
  /** Index of the point after the one that the object is walking to. */
  private nextIndex = 0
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
  /** Pixels walked since the last report to the server. */
  private _stepDistance = 0

  constructor(
    private _roleInfo: WalkingObjectInfo | null,
    private _walkComplete: (() => unknown) | null,
  ) {}

  setSender(sender: StepReporter) {
    this._sender = sender
  }

  /** Walks a new path from where the object stands. */
  setPath(path: readonly Readonly<Point>[]) {
    const role = this._roleInfo
    if (!role) return
    const isPlayer = role.getObjType() === CommonStaticType.soType_player
    this._isSelf = isPlayer && role.getObjId() === gameData.selfPlayerInfo?.userId
    const start = role.getPos()
    this._path = copyPathFrom(start, path)
    this.nextIndex = 0
    const end = this._path.at(-1)
    // While the app is in the background, other objects are moved to the end of their path at once.
    const isTeleported = engine.skipsAnimations && !this._isSelf
    if (end && isTeleported) role.setPos(end)
    if (!end || isTeleported) {
      this.finishWalk()
      return
    }
    this.hasArrived = false
    this._nextPos = { x: start.x, y: start.y }
    this._speed = role.speed
    this.updateNextPos()
    facade.ticker.addTick(this.tick, this)
  }

  /** Stops the walk and reports the position to the server, unless the object had arrived. */
  stopAndReport() {
    if (this._path.length > 0 && !this.hasArrived) this.reportStep()
    this.walkStop()
  }

  /** Stops without a callback and without a report: the server may have moved the object elsewhere. */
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
    if (++this._footTick >= TICKS_PER_FOOTPRINT) {
      this._footTick = 0
      role.createFootEffect()
    }
    // Listeners of the move may have stopped the walk or started another one.
    if (this.hasArrived) this.finishWalk()
  }

  dispose() {
    this._roleInfo = null
    this._walkComplete = null
    this._sender = null
    this.walkStop()
  }

  private walkStep() {
    const { _currentPos, _nextPos } = this
    const reachesNextPoint = facade.stringUtils.getDistance(_currentPos, _nextPos) < this._speed
    if (reachesNextPoint) {
      _currentPos.x = _nextPos.x
      _currentPos.y = _nextPos.y
      if (this.nextIndex < this._path.length) this.updateNextPos()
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
    const to = this._path[this.nextIndex++]!
    this._currentPos.x = from.x
    this._currentPos.y = from.y
    this._nextPos = to
    const distance = facade.stringUtils.getDistance(from, to)
    const isLastLeg = this.nextIndex === this._path.length
    const minDistanceToTurn = isLastLeg ? 0 : MIN_STEPS_TO_TURN * this._speed
    if (distance > minDistanceToTurn) role.setDir(DirType.getDir(from, to))
    this._angle = DirType.getRadian(from, to)
    role.currentAngle = this._angle
    this.updateSpeed()
    this.reportStep()
  }

  private updateSpeed() {
    this._speedX = Math.cos(this._angle) * this._speed
    this._speedY = Math.sin(this._angle) * this._speed
  }

  private reportStep() {
    this._stepDistance = 0
    if (!this._isSelf) return
    // The server's path also contains the start, so its indices are higher by one than those of `_path`.
    const reachedIndex = this.nextIndex - 1
    this._sender?.sendWalkStep(this._currentPos.x, this._currentPos.y, reachedIndex)
  }

  private finishWalk() {
    this.walkStop()
    this._walkComplete?.call(this._roleInfo)
  }
}

/** Leaves out the first point if the object already stands there. Copies the rest, since the caller may change it later. */
function copyPathFrom(start: Readonly<Point>, path: readonly Readonly<Point>[]): Readonly<Point>[] {
  const [first] = path
  const isAtFirstPoint = first !== undefined && facade.stringUtils.pointsEqual(first, start)
  const ahead = isAtFirstPoint ? path.slice(1) : path
  return ahead.map(({ x, y }) => ({ x, y }))
}
