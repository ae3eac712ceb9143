import { packColor } from './Drawing'
import type { Frame } from './Frame'
import { PictureNode } from './PictureNode'
import { QuadDrawing } from './QuadDrawing'

/** When a clock hand passes the corners of a square, in fractions of a turn, with the start and the end of the turn. */
const TURNS_AT_CORNERS = [0, 1 / 8, 3 / 8, 5 / 8, 7 / 8, 1]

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
    this.view.reset(frame.texture, TURNS_AT_CORNERS.length)
    if (share === 0) return
    if (this.form === 'bar') this.addBar(frame, share)
    else this.addSector(frame, share)
  }

  private addBar(frame: Frame, share: number) {
    const left = this.isReversed ? 1 - share : 0
    const right = this.isReversed ? 1 : share
    this.addQuad(frame, [left, 0, right, 0, right, 1, left, 1])
  }

  /** Builds the sector from triangles that meet in the middle, up to one for each piece of edge between two corners. */
  private addSector(frame: Frame, share: number) {
    for (let i = 1; i < TURNS_AT_CORNERS.length; i++) {
      const from = TURNS_AT_CORNERS[i - 1]!
      if (from >= share) return
      const to = Math.min(share, TURNS_AT_CORNERS[i]!)
      // A triangle is a quad whose last two corners are the same.
      this.addQuad(frame, [0.5, 0.5, ...this.edgeAt(from), ...this.edgeAt(to), ...this.edgeAt(to)])
    }
  }

  /** Where a clock hand at this turn meets the edge, as fractions of the picture from its upper left corner. */
  private edgeAt(turn: number) {
    const angle = turn * Math.PI * 2
    const x = Math.sin(angle)
    const y = -Math.cos(angle)
    const reach = 0.5 / Math.max(Math.abs(x), Math.abs(y))
    return [0.5 + (this.isReversed ? -x : x) * reach, 0.5 + y * reach] as const
  }

  /** `points` are the x and y of four corners, as fractions of the picture from its upper left corner. */
  private addQuad(frame: Frame, points: readonly number[]) {
    const corners: number[] = []
    for (let i = 0; i < points.length; i += 2) {
      const x = points[i]!
      const y = points[i + 1]!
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
