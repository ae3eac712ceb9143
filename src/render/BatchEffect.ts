import { assert } from '../core/assert'
import type { LoadedFile } from '../core/ResourceManager'
import { facade, gameData } from '../core/roots'
import { CommonStaticType } from '../data/CommonStaticType'
import type { EffectTemplateInfo } from '../data/templates/EffectTemplateList'
import type { Point } from '../engine/geometry'
import type { Node } from '../engine/Node'
import type { Releasable } from '../ui/widgets/DisplayFactory'
import type { QVSprite } from '../ui/widgets/QVSprite'

const TICKS_PER_FRAME = 3

/** Plays the frames of an effect in one sprite, which is added to a container of the caller. */
export class BatchEffect {
  info: EffectTemplateInfo | null
  /** The sprite; null until the first frame is shown. */
  sp: QVSprite | null = null

  private readonly atlasPath: string
  private readonly ticksPerFrame: number
  private isLoaded = false
  private isPlaying = false
  private isDisposed = false
  private frameIndex = 0
  private shownFrameIndex = -1
  /** For how many ticks the effect has played. */
  private tickCount = 0

  private container: (Node & Releasable) | null = null
  private order = 0
  private isRemoved = false
  private sceneX = 0
  private sceneY = 0
  private scaleX: number
  private scaleY: number
  private rotation = 0
  private anchorPoint: Readonly<Point> | null = null

  private endCallback: (() => unknown) | null = null
  private target: unknown = null

  /** With `isScene`, positions are map coordinates, with y downwards. `_stopAtEnd` works only in `FrameEffectNode`. */
  constructor(
    template: EffectTemplateInfo,
    private readonly isScene = false,
    private readonly autoDispose = true,
    scale?: number | null,
    _stopAtEnd?: boolean,
    private readonly clearFlag: number = CommonStaticType.source_clearOneM,
  ) {
    this.info = template
    this.scaleX = this.scaleY = scale ?? template.scale
    this.atlasPath = template.getLoadPath()
    const { WEAPON_TOP_EFFECT, WEAPON_BOTTOM_EFFECT } = gameData.allTemplates.effectTemplateList
    const isWeaponGlow = template.id === WEAPON_TOP_EFFECT || template.id === WEAPON_BOTTOM_EFFECT
    this.ticksPerFrame = isWeaponGlow ? 1 : TICKS_PER_FRAME
  }

  // ---- playing

  /** Starts with the frame at `index`, as soon as the atlas is loaded. */
  play(index = 0) {
    if (this.isDisposed) return
    this.isPlaying = true
    this.frameIndex = index
    if (this.isLoaded) this.doPlay()
    else facade.resourceManager.loadPlist(this.atlasPath, this.loadHandler, this, this.clearFlag)
  }

  /** Starts the animation. Its atlas must be loaded. */
  doPlay() {
    this.isPlaying = true
    facade.ticker.addTick(this.tick, this)
  }

  stop() {
    this.isPlaying = false
    facade.ticker.removeTick(this.tick, this)
  }

  /** Sets what is called once when the effect is over. */
  setCallback(callback: (() => unknown) | null, target: unknown) {
    this.endCallback = callback
    this.target = target
    return this
  }

  tick() {
    const { info } = this
    if (!info) return
    this.tickCount++
    if (this.tickCount % this.ticksPerFrame !== 0) return
    if (this.frameIndex !== this.shownFrameIndex) this.showFrame(info)
    this.setToPos()
    this.frameIndex++
    const wasLastFrame = this.frameIndex >= info.frameCount
    if (!wasLastFrame) return
    const isTimeOver = !info.isEndless() && this.tickCount >= info.time
    if (isTimeOver) this.end()
    else this.frameIndex = 0
  }

  /** The next frame. Another effect can continue from it, see `play`. */
  getCurrentFrame() {
    return this.frameIndex
  }

  getCurrentFrameName() {
    return this.isPlaying && this.shownFrameIndex >= 0 ? this.info?.getFrameName(this.shownFrameIndex) : null
  }

  getPath() {
    return this.atlasPath
  }

  // ---- position and look

  addTo(parent: Node, order?: number) {
    assert(parent, 'BatchEffect.addTo: the parent is missing')
    this.order = order || this.order
    this.setContainer(parent)
    return this
  }

  setContainer(container: Node | null) {
    this.container = container
    this.isRemoved = false
  }

  addToContainer() {
    this.isRemoved = false
    const { sp, container } = this
    if (sp && !sp.parent && container && !container.___release) container.addChild(sp, this.order)
  }

  removeFromContainer() {
    this.isRemoved = true
    if (this.sp?.parent === this.container) this.sp?.removeFromParent()
  }

  move(x: number, y: number) {
    this.sceneX = x
    this.sceneY = y
    this.setToPos()
  }

  getSceneX() {
    return this.sceneX
  }

  getSceneY() {
    return this.sceneY
  }

  /** Without a value, the effect gets the scale of its template. */
  setScale(value?: number) {
    this.scaleX = this.scaleY = value ?? this.info?.scale ?? 1
    this.updateScale()
  }

  setScaleX(value: number) {
    this.scaleX = value
    this.updateScale()
  }

  setScaleY(value: number) {
    this.scaleY = value
    this.updateScale()
  }

  setScaleDir(value: number) {
    this.setScaleX(value)
  }

  getScaleDir() {
    return this.scaleX
  }

  /** In degrees, clockwise. */
  setRotate(degrees: number) {
    this.rotation = degrees
    if (this.sp) this.sp.rotation = degrees
  }

  setAnchorPoint(point: Readonly<Point>) {
    this.anchorPoint = point
    this.sp?.setAnchorPoint(point.x, point.y)
  }

  setLocalZOrder(value: number) {
    this.order = value
    if (this.sp) this.sp.zOrder = value
  }

  // `setAlpha` and `setVisible` have no effect before the first frame is shown.

  setAlpha(value: number) {
    if (this.sp) this.sp.opacity = value
  }

  setVisible(value: boolean) {
    if (this.sp) this.sp.visible = value
  }

  dispose() {
    if (this.isDisposed) return
    this.isDisposed = true
    facade.resourceManager.removePlistQuote(this.atlasPath, this)
    this.stop()
    this.endCallback = null
    this.target = null
    this.info = null
    this.sp?.dispose()
    this.sp = null
    this.container = null
  }

  /** Without its atlas the effect ends at once, so that the callback is called in any case. */
  private loadHandler({ isLoaded }: LoadedFile) {
    this.isLoaded = isLoaded
    if (!this.isPlaying) return
    if (isLoaded) this.doPlay()
    else this.end()
  }

  private showFrame(info: EffectTemplateInfo) {
    const name = info.getFrameName(this.frameIndex)
    if (!name) return
    this.shownFrameIndex = this.frameIndex
    this.sp ??= this.makeSprite()
    this.sp.setSpriteFrame(name)
  }

  private makeSprite() {
    const sprite = facade.displayFactory.newQVSprite()
    this.sp = sprite
    this.updateScale()
    sprite.rotation = this.rotation
    if (this.anchorPoint) this.setAnchorPoint(this.anchorPoint)
    if (!this.isRemoved) this.addToContainer()
    return sprite
  }

  private setToPos() {
    if (!this.sp || !this.info) return
    const { xoffset, yoffset } = this.info
    const x = this.sceneX + xoffset
    const y = this.sceneY + yoffset
    this.sp.setPosition(x, this.isScene ? -y : y)
  }

  private updateScale() {
    this.sp?.setScale(this.scaleX, this.scaleY)
  }

  private end() {
    this.stop()
    const { endCallback, target } = this
    this.endCallback = null
    endCallback?.call(target)
    if (this.autoDispose) this.dispose()
  }
}
