import { STEP } from './engine'

/** A displayed frame runs no more steps than this; what it missed beyond them is dropped. */
const MOST_STEPS = 4
/** Parts of a step that a frame may come too early: displays are never quite regular. */
const TOLERANCE = 0.25

/** Says how many steps of the game's time a displayed frame runs, on slow and fast displays. */
export class Pacer {
  /** In steps; below 0 when a step was taken a little early. */
  private rest = 0

  /** Seconds since the last displayed frame. */
  countSteps(elapsed: number) {
    this.rest += elapsed / STEP
    const steps = Math.floor(this.rest + TOLERANCE)
    if (steps > MOST_STEPS) {
      this.rest = 0
      return MOST_STEPS
    }
    this.rest -= steps
    return steps
  }
}
