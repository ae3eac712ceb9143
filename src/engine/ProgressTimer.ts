import { Container, Graphics, Sprite as PixiSprite } from 'pixi.js'
import type { Frame } from './Frame'
import { Node } from './Node'

/** Shows a part of a picture: a slice that grows clockwise from the top, or a bar that grows to the right. */
export class ProgressTimer extends Node {
  private readonly picture: PixiSprite
  private readonly stencil = new Graphics()
  private form: 'radial' | 'bar' = 'radial'
  private part = 0
  private backwards = false

  constructor(frame: Frame) {
    super(new Container(), { x: 0.5, y: 0.5 })
    this.picture = new PixiSprite(frame.texture)
    this.picture.mask = this.stencil
    this.view.addChild(this.picture, this.stencil)
    this.setContentSize(frame.width, frame.height)
  }

  get kind() {
    return this.form
  }
  set kind(value: 'radial' | 'bar') {
    this.form = value
    this.redraw()
  }

  /** 0 shows nothing, 100 the whole picture. */
  get percentage() {
    return this.part
  }
  set percentage(value: number) {
    this.part = Math.min(100, Math.max(0, value))
    this.redraw()
  }

  /** Counter-clockwise, or from the right. */
  get reversed() {
    return this.backwards
  }
  set reversed(value: boolean) {
    this.backwards = value
    this.redraw()
  }

  protected override onColorChange() {
    this.picture.alpha = this.opacity / 255
  }

  private redraw() {
    const { width, height, stencil } = this
    const part = this.part / 100
    stencil.clear()
    if (this.form === 'bar') {
      stencil.rect(this.backwards ? width * (1 - part) : 0, 0, width * part, height).fill(0xffffff)
      return
    }
    const turn = (this.backwards ? 1 : -1) * part * Math.PI * 2
    const start = Math.PI / 2
    stencil
      .moveTo(width / 2, height / 2)
      .arc(width / 2, height / 2, Math.hypot(width, height), start, start + turn, !this.backwards)
      .fill(0xffffff)
  }
}
