import { Node } from './Node'

type StepCallback = (seconds: number) => void

/** The root of the tree that is drawn. Callbacks that are scheduled here run once per step of game time. */
export class Scene extends Node {
  private readonly callbacks: StepCallback[] = []

  schedule(callback: StepCallback) {
    if (!this.callbacks.includes(callback)) this.callbacks.push(callback)
  }

  unschedule(callback: StepCallback) {
    const index = this.callbacks.indexOf(callback)
    if (index >= 0) this.callbacks.splice(index, 1)
  }

  /** Called by the game loop. */
  runCallbacks(seconds: number) {
    for (const callback of [...this.callbacks]) callback(seconds)
  }
}
