import { packColor, type TextureArea } from './Drawing'
import type { Frame } from './Frame'
import type { Rect } from './geometry'
import { PictureNode } from './PictureNode'
import { QuadDrawing } from './QuadDrawing'

const HALF_PIXEL = 0.5
const MIDDLE_SLICE = 1

/** The edges of the three columns, or of the three rows, of a nine-slice image. */
class SliceEdges {
  private frameEdges = [0, 0, 0, 0]
  private viewEdges = [0, 0, 0, 0]

  /** The outer slices keep their size, and shrink when the view has no room for both. */
  set(frameSize: number, viewSize: number, firstSize: number, middleSize: number) {
    const lastSize = frameSize - firstSize - middleSize
    const shrink = Math.min(1, viewSize / Math.max(firstSize + lastSize, Number.MIN_VALUE))
    this.frameEdges = [0, firstSize, firstSize + middleSize, frameSize]
    this.viewEdges = [0, firstSize * shrink, viewSize - lastSize * shrink, viewSize]
  }

  startOf(slice: number) {
    return this.frameEdges[slice]!
  }

  endOf(slice: number) {
    return this.frameEdges[slice + 1]!
  }

  /** Converts a position within a slice from the coordinates of the frame to those of the view. */
  toView(slice: number, position: number) {
    const viewStart = this.viewEdges[slice]!
    const viewEnd = this.viewEdges[slice + 1]!
    const share = (position - this.startOf(slice)) / (this.endOf(slice) - this.startOf(slice))
    return viewStart + share * (viewEnd - viewStart)
  }
}

// Reused by all images, to save allocations
const columns = new SliceEdges()
const rows = new SliceEdges()
const sliceArea = { u0: 0, v0: 0, u1: 0, v1: 0 }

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
    if (this.isNineSlice) this.drawSlices(frame)
    else this.drawStretched(frame)
  }

  private drawStretched(frame: Frame) {
    const scaleX = this.width / frame.width
    const scaleY = this.height / frame.height
    this.view.reset(frame.texture, 1)
    this.view.addRect(
      frame.left * scaleX,
      frame.bottom * scaleY,
      frame.right * scaleX,
      frame.top * scaleY,
      frame,
      packColor(this.color, this.opacity),
    )
  }

  private drawSlices(frame: Frame) {
    const { width, height } = frame
    const middle = this.capInsets ?? { x: width / 3, y: height / 3, width: width / 3, height: height / 3 }
    columns.set(width, this.width, middle.x, middle.width)
    // Rows count from the bottom, but the insets from the top.
    rows.set(height, this.height, height - middle.y - middle.height, middle.height)
    this.view.reset(frame.texture, 9)
    for (let row = 0; row < 3; row++) {
      for (let column = 0; column < 3; column++) this.addSlice(frame, column, row)
    }
  }

  /** Draws one slice, as far as the trimmed frame has pixels there. */
  private addSlice(frame: Frame, column: number, row: number) {
    const left = Math.max(frame.left, columns.startOf(column))
    const right = Math.min(frame.right, columns.endOf(column))
    const bottom = Math.max(frame.bottom, rows.startOf(row))
    const top = Math.min(frame.top, rows.endOf(row))
    if (right <= left || top <= bottom) return
    // A stretched slice ends in the middle of its outermost pixels. Otherwise the corners would bleed into it.
    const insetX = column === MIDDLE_SLICE ? HALF_PIXEL : 0
    const insetY = row === MIDDLE_SLICE ? HALF_PIXEL : 0
    this.view.addRect(
      columns.toView(column, left),
      rows.toView(row, bottom),
      columns.toView(column, right),
      rows.toView(row, top),
      findArea(frame, left + insetX, bottom + insetY, right - insetX, top - insetY),
      packColor(this.color, this.opacity),
    )
  }
}

/** Where this part of a frame lies in the texture. The result is a shared object, which the next call changes. */
function findArea(frame: Frame, left: number, bottom: number, right: number, top: number): TextureArea {
  const uPerPixel = (frame.u1 - frame.u0) / (frame.right - frame.left)
  const vPerPixel = (frame.v1 - frame.v0) / (frame.top - frame.bottom)
  sliceArea.u0 = frame.u0 + (left - frame.left) * uPerPixel
  sliceArea.u1 = frame.u0 + (right - frame.left) * uPerPixel
  sliceArea.v0 = frame.v0 + (frame.top - top) * vPerPixel
  sliceArea.v1 = frame.v0 + (frame.top - bottom) * vPerPixel
  return sliceArea
}
