import { Container, TilingSprite } from 'pixi.js'
import type { Frame } from './Frame'
import { Node } from './Node'

/** A picture that flows through its box. */
export class FlowNode extends Node {
  private readonly picture: TilingSprite

  constructor(frame: Frame, width = frame.width, height = frame.height) {
    super(new Container())
    this.picture = new TilingSprite({ texture: frame.texture, width, height })
    this.view.addChild(this.picture)
    this.setContentSize(width, height)
  }

  /** How far the picture has flowed, in its own widths and heights. */
  setOffset(u: number, v: number) {
    this.picture.tilePosition.set(-u * this.picture.texture.width, -v * this.picture.texture.height)
  }
}
