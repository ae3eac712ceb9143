import { facade } from '../../core/roots'
import { areNear, type Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import type { TouchPhase } from '../widgets/TouchPhase'

const BACKGROUND_Z_ORDER = 0
const ICON_Z_ORDER = 1
/** A transparent picture, so that an empty cell can still be touched. */
const EMPTY_ICON = 'board/ui_alphaBoard.png'
/** A tip that is shown while the player holds a widget closes if the finger moves further than this. */
export const MAX_TIP_MOVE = 15

/** Where an additional picture lies on the cell. */
interface PicturePlace {
  /** Points to the right of the icon's centre. */
  right?: number
  /** Points above the icon's centre. */
  up?: number
  zOrder: number
  anchorX?: number
}

/** The base of all icon cells: a picture on a frame, with a tooltip that is open while a finger presses it. */
export abstract class BaseGridCell<Info> extends QVNode {
  /** Receives the cell's touches. A panel that adds its own click handler creates the cell with `isListener` off. */
  protected readonly icon = this.addOwn(new QVSprite(), ICON_Z_ORDER)
  private info: Info | null = null
  /** The picture file that the icon shows; empty if none. */
  private picturePath = ''
  private isGray = false
  private background: QVSprite | null = null
  private mouseEnabled = true
  /** Where the finger went down; null while no tooltip of this cell is open. */
  private pressPoint: Readonly<Point> | null = null

  /**
   * The offsets are the icon's centre. `isGround` adds a frame behind the icon, and `isSwallow` keeps touches from the
   * widgets below. Without `isListener` the cell has neither tooltip nor click.
   */
  constructor(
    isGround = false,
    protected readonly offsetX = 0,
    protected readonly offsetY = 0,
    isSwallow = false,
    isListener = true,
  ) {
    super()
    this.icon.setPosition(offsetX, offsetY)
    this.setGround(isGround)
    if (isListener) this.addTouchListener(isSwallow)
  }

  /** The picture file for the item or skill in the cell. */
  protected abstract getPath(): string
  /** The picture of the frame behind the icon. */
  protected abstract getBgPath(): string
  protected abstract showTip(): void
  protected clickHandler() {}

  protected setBaseItemInfo(info: Info | null) {
    this.info = info
    const path = info ? this.getPath() : ''
    if (path !== '' && path === this.picturePath) return
    this.releasePic()
    this.picturePath = path
    if (path) facade.resourceManager.loadImageTo(this.icon, path)
    else if (!info) this.icon.setFrame(EMPTY_ICON)
  }

  getInfo() {
    return this.info
  }

  /** Shows or hides the frame behind the icon. */
  setGround(value: boolean) {
    if (value === (this.background !== null)) return
    this.background?.dispose()
    this.background = value ? this.addPicture(this.getBgPath(), { zOrder: BACKGROUND_Z_ORDER }) : null
  }

  setGray(value: boolean) {
    if (value === this.isGray) return
    this.isGray = value
    facade.shaderCache.setColor(this.icon, value ? 1 : 0)
  }

  /** Switches the tooltip on or off. */
  setMouseEnabled(value: boolean) {
    this.mouseEnabled = value
  }

  getMouseEnabled() {
    return this.mouseEnabled
  }

  getTouchObj() {
    return this.icon
  }

  /** Also closes the open tooltip, unless the cell has none: it may be a part of the tooltip that is open. */
  override dispose() {
    if (this.mouseEnabled) this.hideTip()
    this.setGround(false)
    this.releasePic()
    facade.shaderCache.removeColor(this.icon)
    super.dispose()
  }

  protected hideTip() {
    facade.tipsManager.hideFlashTip()
  }

  /** The icon's centre on the screen. The tooltip opens beside it. */
  protected getTipPos() {
    return this.toScene({ x: this.offsetX, y: this.offsetY })
  }

  /** Adds a picture at a distance from the icon's centre. The caller must dispose it. */
  protected addPicture(frame: string, { right = 0, up = 0, zOrder, anchorX = 0.5 }: PicturePlace) {
    const picture = new QVSprite()
    picture.setFrame(frame)
    picture.setAnchorPoint(anchorX, 0.5)
    picture.setPosition(this.offsetX + right, this.offsetY + up)
    this.addChild(picture, zOrder)
    return picture
  }

  private addTouchListener(isSwallow: boolean) {
    const { clickHandler, downHandler, upHandler, moveHandler } = this
    const ignoreUpWhenMove = true
    this.icon.addListener(
      this,
      clickHandler,
      downHandler,
      upHandler,
      moveHandler,
      isSwallow,
      ignoreUpWhenMove,
    )
  }

  private releasePic() {
    if (this.picturePath) facade.resourceManager.removeImageQuote(this.picturePath, this.icon)
    this.picturePath = ''
  }

  private downHandler(_icon: Node, _phase: TouchPhase, point: Readonly<Point>) {
    if (!this.mouseEnabled) return
    this.showTip()
    this.pressPoint = point
  }

  private moveHandler(_icon: Node, _phase: TouchPhase, point: Readonly<Point>) {
    if (this.pressPoint && !areNear(this.pressPoint, point, MAX_TIP_MOVE)) this.upHandler()
  }

  private upHandler() {
    if (!this.pressPoint) return
    this.pressPoint = null
    this.hideTip()
  }
}
