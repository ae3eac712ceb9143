import { facade } from '../../core/roots'
import { DirType } from '../../data/DirType'
import type { Point } from '../../engine/geometry'
import type { FighterObjectView } from '../roles/FighterObjectView'

/** The jump types of the server. Any other number is a short jump forward. */
export const JumpType = { high: 1, hitBack: 4, knockAway: 5 } as const

/** The figure's height above the ground in pixels, frame by frame. */
const JUMP_HEIGHTS = [0, 30, 60, 75, 82, 86, 88, 90, 90, 88, 86, 82, 75, 60, 30, 0]
const SHORT_JUMP_STEPS = 8

/** Moves a fighter to another place in a straight line: by a jump, or by a push along the ground. */
export class JumpBehavior {
  private target: Readonly<Point> = { x: 0, y: 0 }
  private jumpType = 0
  private frameIndex = 0
  private totalSteps = 0
  private current: Point = { x: 0, y: 0 }
  private stepX = 0
  private stepY = 0

  constructor(private readonly view: FighterObjectView) {}

  init({ x, y }: Readonly<Point>, jumpType: number) {
    const { role } = this
    const start = role.getPos()
    const target = { x, y }
    this.target = target
    this.current = { x: start.x, y: start.y }
    this.jumpType = jumpType
    this.frameIndex = 0
    this.totalSteps = jumpType === JumpType.high ? JUMP_HEIGHTS.length : SHORT_JUMP_STEPS
    this.stepX = (x - start.x) / this.totalSteps
    this.stepY = (y - start.y) / this.totalSteps
    const isKnockedBack = jumpType === JumpType.hitBack || jumpType === JumpType.knockAway
    role.setDir(isKnockedBack ? DirType.getDir(target, start) : DirType.getDir(start, target))
    role.stateInfo.jumping = true
    role.walkStop()
    facade.ticker.addTick(this.tick, this)
  }

  stop() {
    this.role.stateInfo.jumping = false
    facade.ticker.removeTick(this.tick, this)
  }

  jumpEnd() {
    if (!this.role.stateInfo.jumping) return
    this.stop()
    this.role.land(this.target)
  }

  dispose() {
    this.stop()
  }

  private get role() {
    return this.view.getRoleInfo()
  }

  private tick() {
    // The fighter was teleported during the jump.
    if (!this.role.stateInfo.jumping) {
      this.stop()
      this.view.setCharacterYOffset(0)
      return
    }
    this.current.x += this.stepX
    this.current.y += this.stepY
    this.role.setPos(this.current)
    if (this.jumpType === JumpType.high) this.view.setCharacterYOffset(JUMP_HEIGHTS[this.frameIndex]!)
    if (++this.frameIndex >= this.totalSteps) this.jumpEnd()
  }
}
