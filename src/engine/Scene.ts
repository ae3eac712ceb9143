import { Node } from './Node'

type Step = (seconds: number) => void

/** The top of the tree that is drawn. What is scheduled here runs once a step. */
export class Scene extends Node {
  private readonly steps: Step[] = []

  schedule(step: Step) {
    if (!this.steps.includes(step)) this.steps.push(step)
  }

  unschedule(step: Step) {
    const index = this.steps.indexOf(step)
    if (index >= 0) this.steps.splice(index, 1)
  }

  /** Called by the engine's loop. */
  runSteps(seconds: number) {
    for (const step of [...this.steps]) step(seconds)
  }
}
