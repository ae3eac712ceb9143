import { facade } from '../../core/roots'

/** The longest time that a number takes to count up, in frames. */
const MAX_FRAMES = 40

/** The label or `NumberView` that shows the number. */
export interface NumberTarget {
  text: string
}

/** Animates a number in a label: it counts up to a higher value, and jumps to a lower one. */
export class AddNumberUtils {
  private targetNumber: number
  private increasePerFrame = 0

  constructor(
    private target: NumberTarget | null,
    private currentNumber = 0,
  ) {
    this.targetNumber = currentNumber
    if (target) target.text = String(currentNumber)
  }

  /** Without `isChange` the new number appears at once, even if it is higher. */
  setValue(value: number, isChange = true) {
    this.targetNumber = value
    if (value === this.currentNumber) {
      this.stop()
      return
    }
    if (!isChange || value < this.currentNumber) {
      this.show(value)
      this.stop()
      return
    }
    this.increasePerFrame = Math.ceil((value - this.currentNumber) / MAX_FRAMES)
    facade.ticker.addTick(this.tick, this)
  }

  tick() {
    this.show(Math.min(this.currentNumber + this.increasePerFrame, this.targetNumber))
    if (this.currentNumber === this.targetNumber) this.stop()
  }

  stop() {
    facade.ticker.removeTick(this.tick, this)
  }

  dispose() {
    this.stop()
    this.target = null
  }

  private show(value: number) {
    this.currentNumber = value
    if (this.target) this.target.text = String(value)
  }
}
