import { STEP } from './engine'

/** A displayed frame runs at most this many steps. Time beyond them is dropped. */
const MAX_STEPS = 4
/** A step may run early by this part of its length, because displays never show frames at quite regular intervals. */
const EARLY_TOLERANCE = 0.25

/** Turns the irregular time between displayed frames into a number of equal steps of game time. */
export class FixedTimestep {
  /** Time that no step has used yet, in steps. Below 0 after a step that ran a little early. */
  private pendingSteps = 0

  /** Returns how many steps to run now. `elapsed` is in seconds since the last displayed frame. */
  countSteps(elapsed: number) {
    this.pendingSteps += elapsed / STEP
    const steps = Math.floor(this.pendingSteps + EARLY_TOLERANCE)
    if (steps > MAX_STEPS) {
      this.pendingSteps = 0
      return MAX_STEPS
    }
    this.pendingSteps -= steps
    return steps
  }
}
