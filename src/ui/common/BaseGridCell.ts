import { facade } from '../../core/roots'
import type { Point } from '../../engine/geometry'
import type { Node } from '../../engine/Node'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import type { TouchPhase } from '../widgets/TouchPhase'

const BG_ORDER = 0
const ICON_ORDER = 1
/** Nothing to see, but still to be touched. */
const NO_PICTURE = 'board/ui_alphaBoard.png'
/** A finger that has moved this far is scrolling, not reading. */
const STRAY = 15

/** An icon that tells about itself while a finger rests on it. */
export abstract class BaseGridCell<Info> extends QVNode {
  /** It takes the touches: a panel that acts on clicks builds the cell without a listener and adds its own here. */
  protected readonly icon = this.addOwn(new QVSprite(), ICON_ORDER)
  private info: Info | null = null
  /** Of the picture that the icon holds. */
  private path = ''
  private isGray = false
  private bg: QVSprite | null = null
  private mouseEnabled = true
  private downPos: Readonly<Point> | null = null

  /** The offsets are the middle of the icon. */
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
    if (isListener) this.listen(isSwallow)
  }

  /** The path of the picture that shows the info. */
  protected abstract getPath(): string
  /** The frame on which the icon lies. */
  protected abstract getBgPath(): string
  protected abstract showTip(): void
  protected clickHandler() {}

  protected setBaseItemInfo(info: Info | null) {
    this.info = info
    const path = info ? this.getPath() : ''
    if (path !== '' && path === this.path) return
    this.releasePic()
    this.path = path
    if (path) facade.resourceManager.loadImageTo(this.icon, path)
    else if (!info) this.icon.setFrame(NO_PICTURE)
  }

  getInfo() {
    return this.info
  }

  setGround(value: boolean) {
    if (value === (this.bg !== null)) return
    this.bg?.dispose()
    this.bg = value ? this.addSprite(this.getBgPath(), this.offsetX, this.offsetY, BG_ORDER) : null
  }

  setGray(value: boolean) {
    if (value === this.isGray) return
    this.isGray = value
    facade.shaderCache.setColor(this.icon, value ? 1 : 0)
  }

  /** Whether a finger on the icon opens its tip. */
  setMouseEnabled(value: boolean) {
    this.mouseEnabled = value
  }

  getMouseEnabled() {
    return this.mouseEnabled
  }

  getTouchObj() {
    return this.icon
  }

  /** Whatever tip is open beside a finger closes with the cells of its panel; cells of other tips leave it alone. */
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

  /** The middle of the icon on the screen, beside which its tip stands. */
  protected getTipPos() {
    return this.toScene({ x: this.offsetX, y: this.offsetY })
  }

  /** A decoration; who asks for it disposes it. */
  protected addSprite(frame: string, x: number, y: number, zOrder: number, anchorX = 0.5) {
    const sprite = new QVSprite()
    sprite.setFrame(frame)
    sprite.setAnchorPoint(anchorX, 0.5)
    sprite.setPosition(x, y)
    this.addChild(sprite, zOrder)
    return sprite
  }

  private listen(isSwallow: boolean) {
    const { clickHandler, downHandler, upHandler, moveHandler } = this
    this.icon.addListener(this, clickHandler, downHandler, upHandler, moveHandler, isSwallow, true)
  }

  private releasePic() {
    if (this.path) facade.resourceManager.removeImageQuote(this.path, this.icon)
    this.path = ''
  }

  private downHandler(_icon: Node, _phase: TouchPhase, point: Readonly<Point>) {
    if (!this.mouseEnabled) return
    this.showTip()
    this.downPos = point
  }

  private moveHandler(_icon: Node, _phase: TouchPhase, point: Readonly<Point>) {
    if (!this.downPos) return
    const strayed = Math.max(Math.abs(point.x - this.downPos.x), Math.abs(point.y - this.downPos.y))
    if (strayed > STRAY) this.upHandler()
  }

  private upHandler() {
    if (!this.downPos) return
    this.downPos = null
    this.hideTip()
  }
}
