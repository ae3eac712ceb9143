import { packColor } from './Drawing'
import type { Frame } from './Frame'
import type { Rect } from './geometry'
import { PictureNode } from './PictureNode'
import { QuadDrawing } from './QuadDrawing'

const HALF_PIXEL = 0.5

/** The edges of the three columns or rows of a nine-slice image: where they lie in the frame, and where in the view. */
interface SliceEdges {
  inFrame: [number, number, number, number]
  inView: [number, number, number, number]
}

// Reused by all images, to save allocations
const columnEdges: SliceEdges = { inFrame: [0, 0, 0, 0], inView: [0, 0, 0, 0] }
const rowEdges: SliceEdges = { inFrame: [0, 0, 0, 0], inView: [0, 0, 0, 0] }

/** The outer slices keep their size, and shrink when the view has no room for both. */
function setSliceEdges(
  edges: SliceEdges,
  frameSize: number,
  firstSize: number,
  middleSize: number,
  viewSize: number,
) {
  const lastSize = frameSize - firstSize - middleSize
  const shrink = Math.min(1, viewSize / Math.max(firstSize + lastSize, Number.MIN_VALUE))
  edges.inFrame = [0, firstSize, firstSize + middleSize, frameSize]
  edges.inView = [0, firstSize * shrink, viewSize - lastSize * shrink, viewSize]
}

/** A picture of any size, stretched as a whole or as nine slices whose corners keep their size. */
export class ImageView extends PictureNode {
  declare readonly view: QuadDrawing
  protected readonly missingFrameMessage = '#empty frame：'

  private isNineSlice = false
  private capInsets: Readonly<Rect> | null = null
  /** False while the image takes the size of its frame. */
  private hasOwnSize = false

  constructor(frame?: Frame | string) {
    super(new QuadDrawing(), { x: 0.5, y: 0.5 })
    if (frame !== undefined) this.setSpriteFrame(frame)
  }

  /** Whether the image is drawn as nine slices. */
  get scale9() {
    return this.isNineSlice
  }
  set scale9(value: boolean) {
    this.isNineSlice = value
    this.redraw()
  }

  /** Sets the slice in the middle, in pixels of the frame, with y counted from the frame's top. */
  setCapInsets(rect: Readonly<Rect>) {
    this.capInsets = rect
    this.redraw()
  }

  override setContentSize(width: number, height: number) {
    super.setContentSize(width, height)
    this.hasOwnSize = width > 0 || height > 0
    this.redraw()
  }

  protected onFrameChange(frame: Frame) {
    if (!this.hasOwnSize) super.setContentSize(frame.width, frame.height)
    this.redraw()
  }

  protected override onColorChange() {
    this.view.setColor(packColor(this.color, this.opacity))
  }

  private redraw() {
    const frame = this.getSpriteFrame()
    if (!frame) return
    const { width, height } = frame
    const middle = this.isNineSlice
      ? (this.capInsets ?? { x: width / 3, y: height / 3, width: width / 3, height: height / 3 })
      : { x: 0, y: 0, width, height }
    setSliceEdges(columnEdges, width, middle.x, middle.width, this.width)
    setSliceEdges(rowEdges, height, height - middle.y - middle.height, middle.height, this.height)
    this.view.reset(frame.texture, this.isNineSlice ? 9 : 1)
    for (let row = 0; row < 3; row++)
      for (let column = 0; column < 3; column++) this.addSlice(frame, column, row)
  }

  /** Draws one slice, as far as the trimmed frame has pixels there. */
  private addSlice(frame: Frame, column: number, row: number) {
    const left = Math.max(frame.left, columnEdges.inFrame[column]!)
    const right = Math.min(frame.right, columnEdges.inFrame[column + 1]!)
    const bottom = Math.max(frame.bottom, rowEdges.inFrame[row]!)
    const top = Math.min(frame.top, rowEdges.inFrame[row + 1]!)
    if (right <= left || top <= bottom) return
    const uPerPixel = (frame.u1 - frame.u0) / (frame.right - frame.left)
    const vPerPixel = (frame.v1 - frame.v0) / (frame.top - frame.bottom)
    // A stretched slice ends in the middle of its outermost pixels. Otherwise the corners would bleed into it.
    const insetX = this.isNineSlice && column === 1 ? HALF_PIXEL : 0
    const insetY = this.isNineSlice && row === 1 ? HALF_PIXEL : 0
    this.view.addRect(
      toViewPosition(columnEdges, column, left),
      toViewPosition(rowEdges, row, bottom),
      toViewPosition(columnEdges, column, right),
      toViewPosition(rowEdges, row, top),
      frame.u0 + (left + insetX - frame.left) * uPerPixel,
      frame.v0 + (frame.top - top + insetY) * vPerPixel,
      frame.u0 + (right - insetX - frame.left) * uPerPixel,
      frame.v0 + (frame.top - bottom - insetY) * vPerPixel,
      packColor(this.color, this.opacity),
    )
  }
}

/** Converts a position in one slice of the frame to the view. */
function toViewPosition({ inFrame, inView }: SliceEdges, slice: number, position: number) {
  const share = (position - inFrame[slice]!) / (inFrame[slice + 1]! - inFrame[slice]!)
  return inView[slice]! + share * (inView[slice + 1]! - inView[slice]!)
}
