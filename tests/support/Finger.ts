import { engine } from '../../src/engine/engine'
import type { Node } from '../../src/engine/Node'

let fingers = 0

/** One of the player's fingers, in scene coordinates. He looks before he puts it down; its taps follow quickly. */
export class Finger {
  private readonly id = ++fingers

  constructor() {
    engine.touches.endSeries()
  }

  down(x: number, y: number) {
    engine.touches.began(this.id, { x, y })
    return this
  }

  /** Step by step, as the screen reports it: one place after the other. */
  move(...places: readonly (readonly [x: number, y: number])[]) {
    for (const [x, y] of places) engine.touches.moved(this.id, { x, y })
    return this
  }

  up(x: number, y: number) {
    engine.touches.ended(this.id, { x, y })
  }

  /** Down and up again in one place. */
  tap(x: number, y: number) {
    this.down(x, y).up(x, y)
  }

  /** In the middle of a node. */
  press(node: Node) {
    const { x, y } = node.toScene({ x: node.width / 2, y: node.height / 2 })
    this.tap(x, y)
  }
}
