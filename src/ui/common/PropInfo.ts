import type { Node } from '../../engine/Node'

/** What a step writes, by its kind; kind 4 only waits. */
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

/** Moves one value of a node from a start to an end, with a speed and an acceleration a frame. */
export class PropInfo {
  private currentValue: number
  private currentSpeed: number
  private count = 0

  /** With a tick count the step is over after so many frames, wherever it is; 0 is no limit. */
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

  /** One frame; answers whether it was the last. The start value itself is never written. */
  run() {
    if (this.tickCount > 0 && ++this.count > this.tickCount) return this.over()
    this.currentValue += this.currentSpeed
    if (Math.abs(this.endValue - this.currentValue) < Math.abs(this.currentSpeed)) return this.over()
    this.write()
    this.currentSpeed += this.aSpeed
    return false
  }

  /** Jumps to the end, and is ready to run again. */
  over() {
    this.currentValue = this.endValue
    this.write()
    this.currentValue = this.startValue
    this.currentSpeed = this.speed
    this.count = 0
    return true
  }

  dispose() {
    this.target = null
  }

  private write() {
    if (this.target) SETTERS[this.type]?.(this.target, this.currentValue)
  }
}
