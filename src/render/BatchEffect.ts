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

/** Plays the frames of an effect as one sprite in somebody else's node. */
export class BatchEffect {
  info: EffectTemplateInfo | null
  /** Made with the first frame. */
  sp: QVSprite | null = null

  private readonly atlasPath: string
  private readonly ticksPerFrame: number
  private isLoaded = false
  private isPlaying = false
  private isDisposed = false
  private frameIndex = 0
  private shownIndex = -1
  /** Ticks since it was played first. */
  private frameCount = 0

  private container: (Node & Releasable) | null = null
  private order = 0
  private isTakenOut = false
  private sceneX = 0
  private sceneY = 0
  private scaleX: number
  private scaleY: number
  private rotation = 0
  private anchorPoint: Readonly<Point> | null = null

  private endCallback: (() => unknown) | null = null
  private target: unknown = null

  /** A scene effect is placed as the map counts, with y downwards. */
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

  /** From that place in the list of frames on, as soon as the atlas is there. */
  play(index = 0) {
    if (this.isDisposed) return
    this.isPlaying = true
    this.frameIndex = index
    if (this.isLoaded) this.doPlay()
    else facade.resourceManager.loadPlist(this.atlasPath, this.loadHandler, this, this.clearFlag)
  }

  doPlay() {
    this.isPlaying = true
    facade.ticker.addTick(this.tick, this)
  }

  stop() {
    this.isPlaying = false
    facade.ticker.removeTick(this.tick, this)
  }

  /** Called once, when the frames are over. */
  setCallback(callback: (() => unknown) | null, target: unknown) {
    this.endCallback = callback
    this.target = target
    return this
  }

  tick() {
    const { info } = this
    if (!info || ++this.frameCount % this.ticksPerFrame !== 0) return
    if (this.frameIndex !== this.shownIndex) this.showFrame(info)
    this.frameIndex++
    const isAtEnd = this.frameIndex >= info.frameCount
    const isOver = isAtEnd && !info.isEndless() && this.frameCount >= info.time
    if (isAtEnd && !isOver) this.frameIndex = 0
    this.setToPos()
    if (isOver) this.end()
  }

  /** From here a twin goes on. */
  getCurrentFrame() {
    return this.frameIndex
  }

  getCurrentFrameName() {
    return this.isPlaying && this.shownIndex >= 0 ? this.info?.getFrameName(this.shownIndex) : null
  }

  getPath() {
    return this.atlasPath
  }

  // ---- place and look

  addTo(parent: Node, order?: number) {
    assert(parent, 'BatchEffect.addTo: the parent is missing')
    this.order = order || this.order
    this.setContainer(parent)
    return this
  }

  setContainer(container: Node | null) {
    this.container = container
    this.isTakenOut = false
  }

  addToContainer() {
    this.isTakenOut = false
    const { sp, container } = this
    if (sp && !sp.parent && container && !container.___release) container.addChild(sp, this.order)
  }

  removeFromContainer() {
    this.isTakenOut = true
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

  /** Without a value the template's own scale. */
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

  /** Among what else stands in the container. */
  setLocalZOrder(value: number) {
    this.order = value
    if (this.sp) this.sp.zOrder = value
  }

  // These count only once there is a sprite.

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

  /** What cannot be shown is over at once, so that nobody waits for it. */
  private loadHandler({ isLoaded }: LoadedFile) {
    this.isLoaded = isLoaded
    if (!this.isPlaying) return
    if (isLoaded) this.doPlay()
    else this.end()
  }

  private showFrame(info: EffectTemplateInfo) {
    const name = info.getFrameName(this.frameIndex)
    if (!name) return
    this.shownIndex = this.frameIndex
    this.sp ??= this.makeSprite()
    this.sp.setSpriteFrame(name)
  }

  private makeSprite() {
    const sprite = facade.displayFactory.newQVSprite()
    this.sp = sprite
    this.updateScale()
    sprite.rotation = this.rotation
    if (this.anchorPoint) this.setAnchorPoint(this.anchorPoint)
    if (!this.isTakenOut) this.addToContainer()
    return sprite
  }

  private setToPos() {
    if (!this.sp || !this.info) return
    const { xoffset, yoffset } = this.info
    const direction = this.isScene ? -1 : 1
    this.sp.setPosition(this.sceneX + xoffset, direction * (this.sceneY + yoffset))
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
