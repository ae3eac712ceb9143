import { packColor } from './Drawing'
import type { Frame } from './Frame'
import { PictureNode } from './PictureNode'
import { SpriteDrawing } from './SpriteDrawing'

/** Shows a picture at its own size. */
export class Sprite extends PictureNode {
  declare readonly view: SpriteDrawing
  protected readonly missingFrameMessage = 'frame为空'

  constructor(frame?: Frame | string) {
    super(new SpriteDrawing(), { x: 0.5, y: 0.5 })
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
