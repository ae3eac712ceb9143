import { LoadPriority } from '../core/LoadPriority'
import { AnimaInfo, type FrameRow } from '../data/AnimaInfo'
import { type Anima, AnimaTypeTable } from '../data/AnimaTypeTable'
import { DirType } from '../data/DirType'
import { EventNames } from '../data/EventNames'
import type { Color } from '../engine/geometry'
import type { Node } from '../engine/Node'
import { BaseContainer } from '../ui/widgets/BaseContainer'
import type { QVSprite } from '../ui/widgets/QVSprite'
import { AnimaPlayer } from './AnimaPlayer'
import type { CharacterInfo } from './CharacterInfo'
import { FigureLayer } from './FigureLayer'
import { LoadingSilhouette } from './LoadingSilhouette'
import { type Look, LookLoader } from './LookLoader'

/** Called when an animation is over. */
type AnimaCallback = (anima: Anima) => unknown

/** Draws a character as several sprites on top of each other, which are added to a container of the caller. */
export class CharacterFigure extends BaseContainer {
  private dir = 0
  /** The animation that was asked for, such as `stand`. */
  private request: Anima | null = null
  /** The animation with which this kind of figure answers the request, such as `monsterStand`. */
  private anima: Anima | null = null
  private readonly animaPlayer = new AnimaPlayer(this)
  private readonly layers: readonly FigureLayer[]
  /** The sprites of all layers that are not empty. */
  private sprites: readonly QVSprite[] = []
  private readonly defaultColor: Readonly<Color>
  private color: Readonly<Color> | null = null
  private shownFrameRow: FrameRow | null = null
  private shownDir = 0
  private useBuffChange = true
  /** Null until `show` or `hide` is called. The figure then appears as soon as it is loaded. */
  private isShow: boolean | null = null
  private readonly lookLoader: LookLoader
  private isDisposed = false
  /** Shown until the first look is loaded. */
  private silhouette: LoadingSilhouette | null = null

  constructor(
    private readonly characterInfo: CharacterInfo,
    private completeCallback: AnimaCallback | null = null,
    private completeTarget: unknown = null,
    loadPriority: LoadPriority = LoadPriority.soon,
  ) {
    super()
    this.lookLoader = new LookLoader(loadPriority, (look, previous) => this.applyLook(look, previous))
    characterInfo.addEventListener(EventNames.playerInfo_styleReload, this.styleReloadHandler, this)
    this.layers = Array.from({ length: characterInfo.getLayerCount() }, () => new FigureLayer())
    this.defaultColor = this.layers[0]!.sprite.color
  }

  /** Adds the figure to the container. It appears as soon as its atlases are loaded. */
  init(dir: number, container: Node, orderIndex?: number) {
    this.container = container
    this.orderIndex = orderIndex || this.orderIndex
    this.updateDir(dir)
    const anima = this.characterInfo.getDefaultAnima()
    if (anima !== null) this.playAnima(anima)
  }

  /** Whether the figure shows at least one of its pictures, and not only a silhouette. */
  get hasPicture() {
    return this.sprites.some(sprite => sprite.getSpriteFrame() !== null)
  }

  /** Returns false if the animation is already running, or if a running attack must not be interrupted. */
  playAnima(request: Anima) {
    if (this.isDisposed) return false
    const { characterInfo, anima: previous } = this
    const anima = characterInfo.getAnima(request)
    if (!this.canChangeTo(anima)) return false
    this.request = request
    this.anima = anima
    if (characterInfo.needReload(previous, anima) || this.look?.hasMissingAtlas) this.reload()
    else if (this.hasPicturesFor(anima)) this.allLayerLoadComplete()
    return true
  }

  private canChangeTo(anima: Anima) {
    const { animaPlayer } = this
    const isRunning = anima === animaPlayer.getAnima()
    if (!isRunning) return animaPlayer.canPlay(anima)
    animaPlayer.restartLock()
    // The running animation was requested again. If another one is still waiting for its pictures, it is cancelled.
    return anima !== this.anima
  }

  /** Whether the pictures for this animation are loaded. If not, it begins as soon as they are. */
  private hasPicturesFor(anima: Anima) {
    return this.look !== null && !this.characterInfo.needReload(this.look.anima, anima)
  }

  /** Called when the next attack begins during the attack animation, which then jumps to the start of a stroke. */
  beginStroke() {
    return this.animaPlayer.beginStroke()
  }

  /** Ends the attack animation early. Its callback is called as if it were over. */
  stopAttack() {
    if (this.anima === null || !AnimaTypeTable.isAttackAnima(this.anima)) return
    this.animaPlayer.cleanTickCount()
    this.animaComplete(this.anima)
  }

  /** From now on each animation shows only one frame. */
  stillAnima() {
    this.animaPlayer.setStill()
  }

  animaComplete(anima: Anima) {
    this.completeCallback?.call(this.completeTarget, anima)
  }

  getDir() {
    return this.dir
  }

  /** Changes picture and z-order together. Otherwise wings could cover the face for a moment. */
  updateDir(dir: number) {
    if (dir === this.dir) return
    this.dir = dir
    this.updateZIndex()
    this.animaPlayer.showFrame()
  }

  /** Tints the figure. Null removes the tint. */
  setColor(color: Readonly<Color> | null) {
    if (color === this.color) return
    this.color = color
    for (const { sprite } of this.layers) sprite.color = color ?? this.defaultColor
  }

  /** Whether to show the creature into which a buff has transformed the player. Applies from the next reload. */
  setUseBuffChange(value: boolean) {
    this.useBuffChange = value
  }

  override show() {
    this.isShow = true
    const { container, look, layers } = this
    if (!container) return
    if (!look) {
      this.showSilhouette(container)
      return
    }
    for (let i = 0; i < layers.length; i++) {
      const { sprite } = layers[i]!
      if (!look.picPaths[i]) sprite.removeFromParent()
      else if (sprite.parent !== container) container.addChild(sprite)
    }
    this.updateAlpha()
    this.updateZIndex()
  }

  override hide() {
    this.isShow = false
    this.silhouette?.hide()
    for (const { sprite } of this.layers) sprite.removeFromParent(false)
  }

  private showSilhouette(container: Node) {
    this.silhouette ??= new LoadingSilhouette(this.characterInfo.getFigureHeight())
    this.silhouette.show(container, this.orderIndex)
    this.setToPos()
  }

  private removeSilhouette() {
    this.silhouette?.dispose()
    this.silhouette = null
  }

  /** Shows a frame of the animation. `suffixes` are the endings of the frame names, one for each layer. */
  setFrame(suffixes: FrameRow) {
    if (suffixes === this.shownFrameRow && this.dir === this.shownDir) return
    this.removeSilhouette()
    this.shownFrameRow = suffixes
    this.shownDir = this.dir
    for (let i = 0; i < suffixes.length; i++) {
      const suffix = suffixes[i]!
      const isLayerEmpty = suffix === -1
      const missingFrame = isLayerEmpty ? null : this.layers[i]?.setFrame(suffix)
      if (missingFrame) this.stopAtMissingFrame(missingFrame)
    }
    this.updateScale()
  }

  dispose() {
    this.isDisposed = true
    this.characterInfo.removeEventListener(EventNames.playerInfo_styleReload, this.styleReloadHandler, this)
    this.animaPlayer.dispose()
    this.lookLoader.dispose()
    for (const { sprite } of this.layers) sprite.dispose()
    this.removeSilhouette()
    this.container = null
    this.completeCallback = null
    this.completeTarget = null
  }

  protected override updateZIndex() {
    if (!this.look || this.anima === null) return
    const orders = this.characterInfo.getOrders(this.anima, this.dir)
    for (let i = 0; i < orders.length; i++) {
      if (this.look.picPaths[i]) this.layers[i]!.sprite.zOrder = this.orderIndex + orders[i]!
    }
  }

  protected override setToPos() {
    const x = this.getPosX()
    const y = this.getPosY()
    for (const sprite of this.sprites) sprite.setPosition(x, y)
    this.silhouette?.move(x, y)
  }

  protected override updateAlpha() {
    for (const sprite of this.sprites) sprite.opacity = this.getAlpha()
  }

  /** The pictures face right, so they are mirrored for a figure that faces left. */
  protected override updateScale() {
    const x = DirType.isLeft(this.shownDir) ? -this.getScaleX() : this.getScaleX()
    for (const sprite of this.sprites) sprite.setScale(x, this.getScaleY())
  }

  private styleReloadHandler() {
    if (this.request === null) return
    this.animaPlayer.stopTick()
    // A rider or a transformed player has other animations for the same request.
    this.anima = this.characterInfo.getAnima(this.request)
    this.reload()
  }

  /** The look that is shown; null until the first one is loaded. */
  private get look() {
    return this.lookLoader.current
  }

  /** Loads the pictures for the current animation. */
  private reload() {
    const anima = this.anima!
    const layerPaths = this.characterInfo.getLayerPaths(anima, this.useBuffChange)
    // Read only now, because `getLayerPaths` may change the kind of figure.
    const sourceType = this.characterInfo.getSourceType()
    this.lookLoader.load({ ...layerPaths, anima, sourceType, hasMissingAtlas: false })
  }

  /** Shows a look that has just been loaded, and starts the animation that was waiting for it. */
  private applyLook(look: Look, previous: Look | null) {
    this.sprites = this.layers.filter((_, i) => look.picPaths[i]).map(({ sprite }) => sprite)
    this.setToPos()
    if (this.isShow !== false) this.show()

    // A running attack of the previous kind of figure must not hold up the animations of the new one.
    const isOtherKindOfFigure = previous && previous.sourceType !== look.sourceType
    if (isOtherKindOfFigure) this.animaPlayer.cleanTickCount()
    this.allLayerLoadComplete()

    // The animation draws its next frame only after some ticks. Until then the sprites would show their old pictures.
    const haveLayersChanged = previous?.picPaths.some((path, i) => path !== look.picPaths[i])
    if (haveLayersChanged) this.animaPlayer.showFrame()
  }

  /** Starts the current animation. */
  private allLayerLoadComplete() {
    this.updateZIndex()
    this.animaPlayer.playAnima(this.anima!)
    this.updateFramePrefixes()
    this.animaPlayer.startTick()
  }

  private updateFramePrefixes() {
    const { characterInfo, look, layers } = this
    this.shownFrameRow = null
    if (!look) return
    const anima = this.animaPlayer.getAnima()
    const id = anima instanceof AnimaInfo ? anima.id : 0
    for (let i = 0; i < layers.length; i++) {
      const picPath = look.picPaths[i]
      const prefix = picPath ? characterInfo.getFramePrefix(picPath, id, look.sourceType) : null
      layers[i]!.setFramePrefix(prefix)
    }
  }

  /** The figure stands still until the next animation begins. */
  private stopAtMissingFrame(missingFrame: string) {
    console.log(`#empty frame:${missingFrame}${JSON.stringify(this.characterInfo.getStyleList())}`)
    this.animaPlayer.stopTick()
    this.animaPlayer.cleanTickCount()
  }
}
