/** The lines of an error's stack that are reported. */
const STACK_LINES = 6

/**
 * Collects what a test of the whole game finds wrong, so that one run reports the faults of all panels or copies and
 * not only the first.
 */
export class FaultReport {
  private readonly faultsByPlace = new Map<string, Set<string>>()

  /** Adds a fault, which is a text or an error. `place` names the panel, button or copy that has it. */
  add(place: string, fault: unknown) {
    const faults = this.faultsByPlace.get(place) ?? new Set()
    this.faultsByPlace.set(place, faults.add(describe(fault)))
  }

  /**
   * Fails the test if there are faults. The advice below them says where to look, or how to repeat a part of the test.
   */
  expectNone(advice: string) {
    if (this.faultsByPlace.size === 0) return
    const places = [...this.faultsByPlace].map(([place, faults]) => [place, ...faults].join('\n  - '))
    const error = new Error(['Faults were found:', ...places, advice].join('\n\n'))
    // The test's own line comes first in the stack, not this one.
    Error.captureStackTrace?.(error, this.expectNone)
    throw error
  }
}

const describe = (fault: unknown) =>
  fault instanceof Error ? String(fault.stack).split('\n').slice(0, STACK_LINES).join('\n') : String(fault)
