import { facade } from '../core/roots'
import { delay, fadeTo, sequence } from '../engine/actions'
import type { Node } from '../engine/Node'

/** The height of the silhouette's picture. */
const PICTURE_HEIGHT = 110
/** Distance from the position of a figure down to its feet. */
const FOOT_OFFSET = 20
// In seconds. With a fast connection the figure is loaded before its silhouette becomes visible.
const FADE_DELAY = 0.3
const FADE_DURATION = 0.4

/** Stands in for a character whose pictures are still loading. */
export class LoadingSilhouette {
  private readonly sprite = facade.displayFactory.newQVSprite()

  constructor(height: number) {
    this.sprite.setFrame('sceneShape.png')
    this.sprite.setAnchorPoint(0.5, 0)
    this.sprite.setScale(height / PICTURE_HEIGHT)
    this.sprite.opacity = 0
    this.sprite.runAction(sequence(delay(FADE_DELAY), fadeTo(FADE_DURATION, 255)))
  }

  /** `x` and `y` are the position of the figure. */
  move(x: number, y: number) {
    this.sprite.setPosition(x, y - FOOT_OFFSET)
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
