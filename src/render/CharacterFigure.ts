import { LoadOrder } from '../core/LoadOrder'
import type { LoadedFile } from '../core/ResourceManager'
import { facade } from '../core/roots'
import { AnimaInfo, type FrameRow } from '../data/AnimaInfo'
import { type Anima, AnimaTypeTable } from '../data/AnimaTypeTable'
import { CommonStaticType } from '../data/CommonStaticType'
import { DirType } from '../data/DirType'
import { EventNames } from '../data/EventNames'
import type { Color } from '../engine/geometry'
import type { Node } from '../engine/Node'
import { BaseContainer } from '../ui/widgets/BaseContainer'
import type { QVSprite } from '../ui/widgets/QVSprite'
import { AnimaPlayer } from './AnimaPlayer'
import type { CharacterInfo, LayerPaths } from './CharacterInfo'
import { FigureLayer } from './FigureLayer'
import { SoftShape } from './SoftShape'

/** Called when an action is over. */
type AnimaCallback = (anima: Anima) => unknown

/** The pictures of all layers, chosen for one action. */
interface Look extends LayerPaths {
  anima: Anima
  /** The kind of figure at that time; frames are named after it. */
  sourceType: number
  /** Atlases that are still on their way. */
  awaited: Set<string>
  /** An atlas could not be loaded, so its layers are left out. */
  isDamaged: boolean
}

/** Draws a character as sprites one over the other, which stand in somebody else's node. */
export class CharacterFigure extends BaseContainer {
  private dir = 0
  /** What was asked for, and the action that answers it. */
  private request: Anima | null = null
  private anima: Anima | null = null
  private readonly animaPlayer = new AnimaPlayer(this)
  private readonly layers: readonly FigureLayer[]
  /** Those of the layers that have a picture; the others need not follow. */
  private sprites: readonly QVSprite[] = []
  private readonly defaultColor: Readonly<Color>
  private color: Readonly<Color> | null = null
  private shownRow: FrameRow | null = null
  private shownDir = 0
  private useBuffChange = true
  /** Nobody has decided it before the first atlas is there. */
  private isShow: boolean | null = null
  private look: Look | null = null
  private nextLook: Look | null = null
  private isDisposed = false
  /** Stands there until the first look has come. */
  private shape: SoftShape | null = null

  constructor(
    private readonly characterInfo: CharacterInfo,
    private completeCallback: AnimaCallback | null = null,
    private completeTarget: unknown = null,
    private readonly loadOrder: LoadOrder = LoadOrder.soon,
  ) {
    super()
    characterInfo.addEventListener(EventNames.playerInfo_styleReload, this.styleReloadHandler, this)
    this.layers = Array.from({ length: characterInfo.getLayerCount() }, () => new FigureLayer())
    this.defaultColor = this.layers[0]!.sprite.color
  }

  /** The figure appears as soon as its atlases are there. */
  init(dir: number, container: Node, orderIndex?: number) {
    this.container = container
    this.orderIndex = orderIndex || this.orderIndex
    this.updateDir(dir)
    const anima = this.characterInfo.getDefaultAnima()
    if (anima !== null) this.playAnima(anima)
  }

  /** Whether there is more to see of it than a shape. */
  get isThere() {
    return this.sprites.some(sprite => sprite.getSpriteFrame() !== null)
  }

  /** False when a running blow does not let it begin, or when it is under way already. */
  playAnima(request: Anima) {
    if (this.isDisposed) return false
    const { characterInfo, animaPlayer, anima: former } = this
    const anima = characterInfo.getAnima(request)
    // What he still does while the pictures for something else are on their way.
    const isReturn = anima === animaPlayer.getAnima() && anima !== former
    if (!animaPlayer.canPlay(anima) && !isReturn) return false
    this.request = request
    this.anima = anima
    if (characterInfo.needReload(former, anima) || this.look?.isDamaged) this.reload()
    // Otherwise its pictures are still on their way, and it begins with them.
    else if (this.look && !characterInfo.needReload(this.look.anima, anima)) this.allLayerLoadComplete()
    return true
  }

  /** Of a blow that follows another one; see `AnimaPlayer`. */
  beginStroke() {
    return this.animaPlayer.beginStroke()
  }

  /** Cuts a blow short; its owner hears that it is over. */
  stopAttack() {
    if (this.anima === null || !AnimaTypeTable.isAttackAnima(this.anima)) return
    this.animaPlayer.cleanTickCount()
    this.animaComplete(this.anima)
  }

  /** From now on every action is a single picture. */
  stillAnima() {
    this.animaPlayer.setStill()
  }

  animaComplete(anima: Anima) {
    this.completeCallback?.call(this.completeTarget, anima)
  }

  getDir() {
    return this.dir
  }

  /** Seen at once: wings that lie in front of a back would cover the face. */
  updateDir(dir: number) {
    if (dir === this.dir) return
    this.dir = dir
    this.updateZIndex()
    this.animaPlayer.showFrame()
  }

  /** Null gives the figure its own colours back. */
  setColor(color: Readonly<Color> | null) {
    if (color === this.color) return
    this.color = color
    for (const { sprite } of this.layers) sprite.color = color ?? this.defaultColor
  }

  /** Whether a spell that changes the shape is to be seen; counts from the next reload on. */
  setUseBuffChange(value: boolean) {
    this.useBuffChange = value
  }

  override show() {
    this.isShow = true
    const { container, look, layers } = this
    if (!container) return
    if (!look) {
      this.showShape(container)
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
    this.shape?.hide()
    for (const { sprite } of this.layers) sprite.removeFromParent(false)
  }

  private showShape(container: Node) {
    this.shape ??= new SoftShape(this.characterInfo.getFigureHeight())
    this.shape.show(container, this.orderIndex)
    this.setToPos()
  }

  private dropShape() {
    this.shape?.dispose()
    this.shape = null
  }

  /** One file ending for each layer. */
  setFrame(suffixes: FrameRow) {
    if (suffixes === this.shownRow && this.dir === this.shownDir) return
    this.dropShape()
    this.shownRow = suffixes
    this.shownDir = this.dir
    for (let i = 0; i < suffixes.length; i++) {
      const suffix = suffixes[i]!
      const missing = suffix === -1 ? null : this.layers[i]?.setFrame(suffix)
      if (missing) this.freeze(missing)
    }
    this.updateScale()
  }

  dispose() {
    this.isDisposed = true
    this.characterInfo.removeEventListener(EventNames.playerInfo_styleReload, this.styleReloadHandler, this)
    this.animaPlayer.dispose()
    this.stopLoading()
    for (const path of this.look?.atlasPaths ?? []) this.dropAtlas(path)
    this.look = null
    for (const { sprite } of this.layers) sprite.dispose()
    this.dropShape()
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
    this.shape?.move(x, y)
  }

  protected override updateAlpha() {
    for (const sprite of this.sprites) sprite.opacity = this.getAlpha()
  }

  /** Who looks to the left is the mirrored picture of who looks to the right. */
  protected override updateScale() {
    const x = DirType.isLeft(this.shownDir) ? -this.getScaleX() : this.getScaleX()
    for (const sprite of this.sprites) sprite.setScale(x, this.getScaleY())
  }

  private styleReloadHandler() {
    if (this.request === null) return
    this.animaPlayer.stopTick()
    // Mounted or turned into something else, he stands and walks in another way.
    this.anima = this.characterInfo.getAnima(this.request)
    this.reload()
  }

  /** The former look stays until all atlases of the new one are there. */
  private reload() {
    const { characterInfo, useBuffChange } = this
    const anima = this.anima!
    const { picPaths, atlasPaths } = characterInfo.getLayerPaths(anima, useBuffChange)
    const sourceType = characterInfo.getSourceType()
    const awaited = new Set<string>()
    for (const path of atlasPaths) if (path && !this.look?.atlasPaths.includes(path)) awaited.add(path)
    // First, or an atlas that both want would answer the replaced reload only.
    this.stopLoading()
    const next = { picPaths, atlasPaths, anima, sourceType, awaited, isDamaged: false }
    this.nextLook = next
    if (awaited.size === 0) this.takeLook(next)
    const onLoad = (file: LoadedFile) => this.atlasHandler(next, file)
    for (const path of awaited) {
      facade.resourceManager.loadPlist(path, onLoad, this, CommonStaticType.source_clearOneM, this.loadOrder)
    }
  }

  private stopLoading() {
    for (const path of this.nextLook?.atlasPaths ?? []) {
      if (!this.look?.atlasPaths.includes(path)) this.dropAtlas(path)
    }
    this.nextLook = null
  }

  private atlasHandler(look: Look, { path, isLoaded }: LoadedFile) {
    if (look !== this.nextLook) return
    if (!isLoaded) leaveOut(look, path)
    look.awaited.delete(path)
    if (look.awaited.size === 0) this.takeLook(look)
  }

  private takeLook(look: Look) {
    const former = this.look
    this.look = look
    this.nextLook = null
    for (const path of former?.atlasPaths ?? []) if (!look.atlasPaths.includes(path)) this.dropAtlas(path)
    // A blow that the new shape does not know cannot be waited for.
    if (former && former.sourceType !== look.sourceType) this.animaPlayer.cleanTickCount()
    this.sprites = this.layers.filter((_, i) => look.picPaths[i]).map(({ sprite }) => sprite)
    this.setToPos()
    if (this.isShow !== false) this.show()
    this.allLayerLoadComplete()
    // A layer that was something else a moment ago must not show it any longer.
    if (former?.picPaths.some((path, i) => path !== look.picPaths[i])) this.animaPlayer.showFrame()
  }

  /** The action begins. */
  private allLayerLoadComplete() {
    this.updateZIndex()
    this.animaPlayer.playAnima(this.anima)
    this.nameFrames()
    this.animaPlayer.startTick()
  }

  private nameFrames() {
    const { characterInfo, look, layers } = this
    this.shownRow = null
    const anima = this.animaPlayer.getAnima()
    const id = anima instanceof AnimaInfo ? anima.id : 0
    for (let i = 0; i < layers.length; i++) {
      const picPath = look?.picPaths[i]
      layers[i]!.startAction(picPath ? characterInfo.getFramePrefix(picPath, id, look!.sourceType) : null)
    }
  }

  /** Until the next action begins. */
  private freeze(missingFrame: string) {
    console.log(`#empty frame:${missingFrame}${JSON.stringify(this.characterInfo.getStyleList())}`)
    this.animaPlayer.stopTick()
    this.animaPlayer.cleanTickCount()
  }

  private dropAtlas(path: string | null) {
    if (path) facade.resourceManager.removePlistQuote(path, this)
  }
}

/** The next action asks for the atlas once more. */
function leaveOut(look: Look, path: string) {
  look.isDamaged = true
  for (let i = 0; i < look.atlasPaths.length; i++) {
    if (look.atlasPaths[i] !== path) continue
    look.atlasPaths[i] = null
    look.picPaths[i] = null
  }
}
