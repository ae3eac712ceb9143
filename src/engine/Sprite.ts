import type { Frame } from './Frame'
import { Picture, packColor } from './Picture'
import { PictureNode } from './PictureNode'

/** Shows one picture at its own size. */
export class Sprite extends PictureNode {
  declare readonly view: Picture
  protected readonly complaint = 'frame为空'

  constructor(frame?: Frame | string) {
    super(new Picture(), { x: 0.5, y: 0.5 })
    if (frame !== undefined) this.setSpriteFrame(frame)
  }

  protected onFrameChange(frame: Frame) {
    this.view.setFrame(frame)
    this.setContentSize(frame.width, frame.height)
  }

  protected override onColorChange() {
    this.view.setColor(packColor(this.color, this.opacity))
  }
}
