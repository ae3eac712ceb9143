import { facade } from '../core/roots'
import { delay, fadeTo, sequence } from '../engine/actions'
import type { Node } from '../engine/Node'

/** The height of its picture. */
const HEIGHT = 110
/** From the middle of a figure's picture down to its feet. */
const FOOT = 20
/** In seconds: on a good line nobody sees it. */
const [BEFORE, COMING] = [0.3, 0.4]

/** Somebody whose pictures are still on their way. */
export class SoftShape {
  private readonly sprite = facade.displayFactory.newQVSprite()

  constructor(height: number) {
    this.sprite.setFrame('sceneShape.png')
    this.sprite.setAnchorPoint(0.5, 0)
    this.sprite.setScale(height / HEIGHT)
    this.sprite.opacity = 0
    this.sprite.runAction(sequence(delay(BEFORE), fadeTo(COMING, 255)))
  }

  /** The place is that of the figure. */
  move(x: number, y: number) {
    this.sprite.setPosition(x, y - FOOT)
  }

  show(container: Node, order: number) {
    this.sprite.zOrder = order
    if (!this.sprite.parent) container.addChild(this.sprite)
  }

  hide() {
    this.sprite.removeFromParent(false)
  }

  dispose() {
    this.sprite.dispose()
  }
}
