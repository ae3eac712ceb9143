import type { Node } from '../../engine/Node'

/** Writes the value of a step to its node, by the type of the step. Type 4 has no setter: it only waits. */
const SETTERS: Readonly<Record<number, (target: Node, value: number) => void>> = {
  1: (target, value) => {
    target.x = value
  },
  2: (target, value) => {
    target.y = value
  },
  3: (target, value) => {
    target.opacity = value
  },
  5: (target, value) => target.setScale(value),
  6: (target, value) => {
    target.scaleX = value
  },
  7: (target, value) => {
    target.scaleY = value
  },
}

/** An animation step: changes one property of a node, with a speed and an acceleration per frame. */
export class PropInfo {
  private currentValue: number
  private currentSpeed: number
  private count = 0

  /** After `tickCount` frames the step jumps to its end value; 0 means no limit. */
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
    if (this.tickCount > 0 && ++this.count > this.tickCount) return this.over()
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
    this.count = 0
    return true
  }

  dispose() {
    this.target = null
  }

  private applyValue() {
    if (this.target) SETTERS[this.type]?.(this.target, this.currentValue)
  }
}
