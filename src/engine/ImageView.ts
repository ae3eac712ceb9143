import { Container, NineSliceSprite, Texture } from 'pixi.js'
import { engine } from './engine'
import type { Frame } from './Frame'
import type { Rect } from './geometry'
import { Node } from './Node'
import { report } from './report'

/** A picture of any size: stretched as a whole, or with corners that keep their shape. */
export class ImageView extends Node {
  private shown: Frame | null = null
  private sliced = false
  private insets: Readonly<Rect> | null = null
  private readonly picture = new NineSliceSprite({ texture: Texture.EMPTY })

  constructor(frame?: Frame | string) {
    super(new Container(), { x: 0.5, y: 0.5 })
    this.view.addChild(this.picture)
    this.picture.visible = false
    if (frame !== undefined) this.setSpriteFrame(frame)
  }

  /** A frame, or the name of one in the frame cache. A missing one is reported and the old picture stays. */
  setSpriteFrame(frame: Frame | string | null | undefined) {
    const next = typeof frame === 'string' ? engine.frames.get(frame) : frame
    if (!next) {
      report(`#empty frame：${frame ?? ''}`)
      return
    }
    this.shown = next
    this.picture.texture = next.texture
    this.picture.visible = true
    if (this.sliced && this.width > 0) this.redraw()
    else this.setContentSize(next.width, next.height)
  }

  /** A whole picture file that is in memory. */
  setTexture(path: string) {
    this.setSpriteFrame(engine.textures.get(path) ?? path)
  }

  getSpriteFrame() {
    return this.shown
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
    this.redraw()
  }

  protected override onColorChange() {
    const { r, g, b } = this.color
    this.picture.tint = (r << 16) | (g << 8) | b
    this.picture.alpha = this.opacity / 255
  }

  private redraw() {
    const frame = this.shown
    if (!frame) return
    const caps = this.insets ?? {
      x: frame.width / 3,
      y: frame.height / 3,
      width: frame.width / 3,
      height: frame.height / 3,
    }
    const on = this.sliced ? 1 : 0
    this.picture.leftWidth = caps.x * on
    this.picture.rightWidth = (frame.width - caps.x - caps.width) * on
    this.picture.topHeight = (frame.height - caps.y - caps.height) * on
    this.picture.bottomHeight = caps.y * on
    this.picture.width = this.width
    this.picture.height = this.height
  }
}
