import { engine } from '../../src/engine/engine'
import type { Node } from '../../src/engine/Node'

let fingers = 0

/**
 * One of the player's fingers, in scene coordinates. The first tap of a new finger never counts as a double tap; the
 * following ones may.
 */
export class Finger {
  private readonly id = ++fingers

  constructor() {
    engine.touches.endTapSeries()
  }

  down(x: number, y: number) {
    engine.touches.began(this.id, { x, y })
    return this
  }

  /** Moves the finger to one place after the other. */
  move(...places: readonly (readonly [x: number, y: number])[]) {
    for (const [x, y] of places) engine.touches.moved(this.id, { x, y })
    return this
  }

  up(x: number, y: number) {
    engine.touches.ended(this.id, { x, y })
  }

  /** Puts the finger down and lifts it in the same place. */
  tap(x: number, y: number) {
    this.down(x, y).up(x, y)
  }

  /** Taps on the middle of a node. */
  press(node: Node) {
    const { x, y } = node.toScene({ x: node.width / 2, y: node.height / 2 })
    this.tap(x, y)
  }
}
