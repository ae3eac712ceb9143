import type { Frame } from './Frame'
import { Patchwork } from './Patchwork'
import { packColor } from './Picture'
import { PictureNode } from './PictureNode'

/** Parts of a turn from the top, clockwise, at which the edge of a square has its corners, with the last one. */
const CORNERS = [0, 1 / 8, 3 / 8, 5 / 8, 7 / 8, 1]

/** Shows a part of a picture: a slice that grows clockwise from the top, or a bar that grows to the right. */
export class ProgressTimer extends PictureNode {
  declare readonly view: Patchwork
  protected readonly complaint = 'frame为空'
  private form: 'radial' | 'bar' = 'radial'
  private percent = 0
  private backwards = false

  constructor(frame: Frame | string) {
    super(new Patchwork(), { x: 0.5, y: 0.5 })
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

  /** Counter-clockwise, or from the right. */
  get reversed() {
    return this.backwards
  }
  set reversed(value: boolean) {
    this.backwards = value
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
    this.view.reset(frame.texture, CORNERS.length)
    if (share === 0) return
    if (this.form === 'bar') {
      const [from, to] = this.backwards ? [1 - share, 1] : [0, share]
      this.addPatch(frame, [from, 0, to, 0, to, 1, from, 1])
      return
    }
    for (let i = 1; i < CORNERS.length; i++) {
      const from = CORNERS[i - 1]!
      if (from >= share) return
      const to = Math.min(share, CORNERS[i]!)
      this.addPatch(frame, [0.5, 0.5, ...this.edgeAt(from), ...this.edgeAt(to), ...this.edgeAt(to)])
    }
  }

  /** Where the hand of a clock meets the edge, as parts of the picture from its upper left corner. */
  private edgeAt(turn: number) {
    const angle = turn * Math.PI * 2
    const x = Math.sin(angle)
    const y = -Math.cos(angle)
    const reach = 0.5 / Math.max(Math.abs(x), Math.abs(y))
    return [0.5 + (this.backwards ? -x : x) * reach, 0.5 + y * reach] as const
  }

  /** Four points, each as parts of the picture from its upper left corner. */
  private addPatch(frame: Frame, points: readonly number[]) {
    const corners: number[] = []
    for (let i = 0; i < points.length; i += 2) {
      const [x, y] = [points[i]!, points[i + 1]!]
      corners.push(
        frame.left + (frame.right - frame.left) * x,
        frame.top - (frame.top - frame.bottom) * y,
        frame.u0 + (frame.u1 - frame.u0) * x,
        frame.v0 + (frame.v1 - frame.v0) * y,
      )
    }
    this.view.addPatch(corners, packColor(this.color, this.opacity))
  }
}
