import type { Node } from '../../engine/Node'

/** The properties of a node that a step can change. With `wait` it changes none. */
export const StepType = { x: 1, y: 2, opacity: 3, wait: 4, scale: 5, scaleX: 6, scaleY: 7 } as const

const SETTER_BY_STEP_TYPE: Readonly<Record<number, (target: Node, value: number) => void>> = {
  [StepType.x]: (target, value) => {
    target.x = value
  },
  [StepType.y]: (target, value) => {
    target.y = value
  },
  [StepType.opacity]: (target, value) => {
    target.opacity = value
  },
  [StepType.scale]: (target, value) => target.setScale(value),
  [StepType.scaleX]: (target, value) => {
    target.scaleX = value
  },
  [StepType.scaleY]: (target, value) => {
    target.scaleY = value
  },
}

/** An animation step: changes one property of a node. Speed and acceleration (`aSpeed`) are per frame. */
export class PropInfo {
  private currentValue: number
  private currentSpeed: number
  private playedTicks = 0

  /** The type is one of `StepType`. After `tickCount` frames the step jumps to its end value; 0 means no limit. */
  constructor(
    private target: Node | null,
    private readonly type: number,
    private readonly tickCount: number,
    private readonly startValue: number,
    private readonly endValue: number,
    private readonly speed: number,
    private readonly aSpeed: number,
  ) {
    this.currentValue = startValue
    this.currentSpeed = speed
  }

  /** Advances the step by one frame, and returns true in its last one. */
  run() {
    if (this.tickCount > 0 && ++this.playedTicks > this.tickCount) return this.over()
    this.currentValue += this.currentSpeed
    if (Math.abs(this.endValue - this.currentValue) < Math.abs(this.currentSpeed)) return this.over()
    this.applyValue()
    this.currentSpeed += this.aSpeed
    return false
  }

  /** Jumps to the end value, and resets the step so that it can run again. */
  over() {
    this.currentValue = this.endValue
    this.applyValue()
    this.currentValue = this.startValue
    this.currentSpeed = this.speed
    this.playedTicks = 0
    return true
  }

  dispose() {
    this.target = null
  }

  private applyValue() {
    if (this.target) SETTER_BY_STEP_TYPE[this.type]?.(this.target, this.currentValue)
  }
}
