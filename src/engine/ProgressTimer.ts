import { packColor } from './Drawing'
import type { Frame } from './Frame'
import type { Point } from './geometry'
import { PictureNode } from './PictureNode'
import { QuadDrawing } from './QuadDrawing'

/**
 * A sector is drawn as triangles that reach from the centre to the edge of the picture. Each ends in one of these
 * directions, in fractions of a clockwise turn from the top: the four corners, and the top again.
 */
const TRIANGLE_ENDS = [1 / 8, 3 / 8, 5 / 8, 7 / 8, 1]
const CENTER: Readonly<Point> = { x: 0.5, y: 0.5 }

/** Shows a part of a picture: a sector that grows clockwise from the top, or a bar that grows to the right. */
export class ProgressTimer extends PictureNode {
  declare readonly view: QuadDrawing
  protected readonly missingFrameMessage = 'frame为空'
  private form: 'radial' | 'bar' = 'radial'
  private percent = 0
  private isReversed = false

  constructor(frame: Frame | string) {
    super(new QuadDrawing(), { x: 0.5, y: 0.5 })
    this.setSpriteFrame(frame)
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
    return this.percent
  }
  set percentage(value: number) {
    const percent = Math.min(100, Math.max(0, value))
    if (percent === this.percent) return
    this.percent = percent
    this.redraw()
  }

  /** Whether the sector grows counter-clockwise, or the bar to the left. */
  get reversed() {
    return this.isReversed
  }
  set reversed(value: boolean) {
    this.isReversed = value
    this.redraw()
  }

  protected onFrameChange(frame: Frame) {
    this.setContentSize(frame.width, frame.height)
    this.redraw()
  }

  protected override onColorChange() {
    this.view.setColor(packColor(this.color, this.opacity))
  }

  private redraw() {
    const frame = this.getSpriteFrame()
    if (!frame) return
    const share = this.percent / 100
    this.view.reset(frame.texture, TRIANGLE_ENDS.length)
    if (share === 0) return
    if (this.form === 'bar') this.addBar(frame, share)
    else this.addSector(frame, share)
  }

  private addBar(frame: Frame, share: number) {
    const left = this.isReversed ? 1 - share : 0
    const right = this.isReversed ? 1 : share
    this.addQuad(frame, [
      { x: left, y: 0 },
      { x: right, y: 0 },
      { x: right, y: 1 },
      { x: left, y: 1 },
    ])
  }

  private addSector(frame: Frame, share: number) {
    let start = this.findEdgePoint(0)
    for (const triangleEnd of TRIANGLE_ENDS) {
      const end = this.findEdgePoint(Math.min(share, triangleEnd))
      // A triangle is a quad whose last two corners are the same.
      this.addQuad(frame, [CENTER, start, end, end])
      if (triangleEnd >= share) return
      start = end
    }
  }

  /** Where a clock hand meets the edge of the picture. `turn` is a fraction of a full turn, clockwise from the top. */
  private findEdgePoint(turn: number): Point {
    const angle = turn * Math.PI * 2
    const right = Math.sin(angle) * (this.isReversed ? -1 : 1)
    const down = -Math.cos(angle)
    const distance = 0.5 / Math.max(Math.abs(right), Math.abs(down))
    return { x: CENTER.x + right * distance, y: CENTER.y + down * distance }
  }

  /** The corners are given in fractions of the picture from its upper left corner. */
  private addQuad(frame: Frame, points: readonly Readonly<Point>[]) {
    const corners: number[] = []
    for (const { x, y } of points) {
      corners.push(
        frame.left + (frame.right - frame.left) * x,
        frame.top - (frame.top - frame.bottom) * y,
        frame.u0 + (frame.u1 - frame.u0) * x,
        frame.v0 + (frame.v1 - frame.v0) * y,
      )
    }
    this.view.addQuad(corners, packColor(this.color, this.opacity))
  }
}
