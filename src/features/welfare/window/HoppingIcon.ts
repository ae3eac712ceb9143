import type { Node } from '../../../engine/Node'

/** Frames between two series of hops. */
const REST_FRAMES = 180
const BOTTOM_Y = 209
const TOP_Y = 215
/** The icon hops twice: it turns at the top, the bottom and the top again, and rests at the turn after those. */
const MAX_TURNS = 3

/** Lets an icon hop now and then to draw attention. */
export class HoppingIcon {
  private y = BOTTOM_Y
  private step = 1
  private frameCount = 0
  private turns = 0

  constructor(private readonly icon: Node) {}

  /** Counts the frames of rest, then moves the icon by a point every second frame. */
  tick() {
    this.frameCount++
    if (this.frameCount < REST_FRAMES || this.frameCount % 2 !== 0) return
    this.y += this.step
    this.icon.y = this.y
    if (this.y < BOTTOM_Y || this.y > TOP_Y) this.turn()
  }

  private turn() {
    this.step = -this.step
    this.turns++
    const isOver = this.step > 0 && this.turns > MAX_TURNS
    if (isOver) this.turns = this.frameCount = 0
  }
}
