import type { Frame } from './Frame'
import type { Rect } from './geometry'
import { Patchwork } from './Patchwork'
import { packColor } from './Picture'
import { PictureNode } from './PictureNode'

const HALF_PIXEL = 0.5

/** The borders of the corners along one side: where they lie in the frame, and where in the view. */
interface Cuts {
  from: [number, number, number, number]
  to: [number, number, number, number]
}

const across: Cuts = { from: [0, 0, 0, 0], to: [0, 0, 0, 0] }
const upwards: Cuts = { from: [0, 0, 0, 0], to: [0, 0, 0, 0] }

/** Corners keep their size, and shrink when the view has no room for both. */
function cut(cuts: Cuts, length: number, start: number, middle: number, size: number) {
  const rest = length - start - middle
  const shrink = Math.min(1, size / Math.max(start + rest, Number.MIN_VALUE))
  cuts.from = [0, start, start + middle, length]
  cuts.to = [0, start * shrink, size - rest * shrink, size]
}

/** A picture of any size: stretched as a whole, or with corners that keep their shape. */
export class ImageView extends PictureNode {
  declare readonly view: Patchwork
  protected readonly complaint = '#empty frame：'

  private sliced = false
  private insets: Readonly<Rect> | null = null
  /** Somebody gave it a size; until then the frame does. */
  private isSized = false

  constructor(frame?: Frame | string) {
    super(new Patchwork(), { x: 0.5, y: 0.5 })
    if (frame !== undefined) this.setSpriteFrame(frame)
  }

  /** Whether the corners keep their shape. */
  get scale9() {
    return this.sliced
  }
  set scale9(value: boolean) {
    this.sliced = value
    this.redraw()
  }

  /** The part between the corners, in pixels of the frame, its y counted from the frame's top. */
  setCapInsets(rect: Readonly<Rect>) {
    this.insets = rect
    this.redraw()
  }

  override setContentSize(width: number, height: number) {
    super.setContentSize(width, height)
    this.isSized = width > 0 || height > 0
    this.redraw()
  }

  protected onFrameChange(frame: Frame) {
    if (!this.isSized) super.setContentSize(frame.width, frame.height)
    this.redraw()
  }

  protected override onColorChange() {
    this.view.setColor(packColor(this.color, this.opacity))
  }

  private redraw() {
    const frame = this.getSpriteFrame()
    if (!frame) return
    const { width, height } = frame
    const middle = this.sliced
      ? (this.insets ?? { x: width / 3, y: height / 3, width: width / 3, height: height / 3 })
      : { x: 0, y: 0, width, height }
    cut(across, width, middle.x, middle.width, this.width)
    cut(upwards, height, height - middle.y - middle.height, middle.height, this.height)
    this.view.reset(frame.texture, this.sliced ? 9 : 1)
    for (let row = 0; row < 3; row++)
      for (let column = 0; column < 3; column++) this.addPart(frame, column, row)
  }

  /** One of the nine parts, as far as the frame has pixels there. */
  private addPart(frame: Frame, column: number, row: number) {
    const left = Math.max(frame.left, across.from[column]!)
    const right = Math.min(frame.right, across.from[column + 1]!)
    const bottom = Math.max(frame.bottom, upwards.from[row]!)
    const top = Math.min(frame.top, upwards.from[row + 1]!)
    if (right <= left || top <= bottom) return
    const u = (frame.u1 - frame.u0) / (frame.right - frame.left)
    const v = (frame.v1 - frame.v0) / (frame.top - frame.bottom)
    // A stretched part ends in the middle of its last pixels, or the corners would run into it.
    const insetX = this.sliced && column === 1 ? HALF_PIXEL : 0
    const insetY = this.sliced && row === 1 ? HALF_PIXEL : 0
    this.view.addRect(
      place(across, column, left),
      place(upwards, row, bottom),
      place(across, column, right),
      place(upwards, row, top),
      frame.u0 + (left + insetX - frame.left) * u,
      frame.v0 + (frame.top - top + insetY) * v,
      frame.u0 + (right - insetX - frame.left) * u,
      frame.v0 + (frame.top - bottom - insetY) * v,
      packColor(this.color, this.opacity),
    )
  }
}

/** Where a place in one part of the frame lies in the view. */
function place({ from, to }: Cuts, part: number, value: number) {
  const share = (value - from[part]!) / (from[part + 1]! - from[part]!)
  return to[part]! + share * (to[part + 1]! - to[part]!)
}
