import type { LoadedFile } from '../../core/ResourceManager'
import { facade } from '../../core/roots'
import type { Armature, Skin } from './Armature'
import { QVNode } from './QVNode'

type ArmatureCallback = (eventName: string) => unknown

/** The index at which a bone gets its new skin. The original skin keeps index 0. */
const REPLACEMENT_SKIN = 1

/** Loads an armature and plays its animations. The callback receives "loaded", and later the names of named frames. */
export class ArmatureView extends QVNode {
  private readonly basePath: string
  /** Null after the view was disposed. */
  private callback: ArmatureCallback | null
  private armature: Armature | null = null
  private readonly skins: Skin[] = []
  private pendingAnimation: string | null = null

  constructor(
    readonly animaName: string,
    callback: ArmatureCallback,
    private callTarget: unknown,
  ) {
    super()
    this.callback = callback
    this.basePath = facade.resPath.getAnimation(animaName)
    facade.ticker.addTick(this.tick, this)
  }

  /** Loading starts one frame later, because the owner may not be ready for the callback in its constructor. */
  tick() {
    facade.ticker.removeTick(this.tick, this)
    facade.resourceManager.loadImage(`${this.basePath}0.png`, this.loadHandler, this)
  }

  doCallback(eventName: string) {
    this.callback?.call(this.callTarget, eventName)
  }

  /** While the armature is loading, the last requested animation is remembered. */
  play(name: string) {
    if (this.armature) this.armature.animation.play(name)
    else this.pendingAnimation = name
  }

  stop() {
    this.pendingAnimation = null
    this.armature?.animation.stop()
  }

  getAnima() {
    return this.armature?.animation ?? null
  }

  gotoAndPause(index = 1) {
    this.armature?.animation.gotoAndPause(index)
  }

  gotoAndPlay(index = 1) {
    this.armature?.animation.gotoAndPlay(index)
  }

  stopAndRemove() {
    this.armature?.animation.stop()
    this.removeFromParent()
  }

  /** Replaces the picture of a bone. */
  changeBone(index: number, picPath: string) {
    const bone = this.armature?.getBone(`bone${index}`)
    const skin = bone && facade.displayFactory.newSkin(picPath)
    if (!skin) return
    this.skins.push(skin)
    bone.addDisplay(skin, REPLACEMENT_SKIN)
    bone.changeDisplayByIndex(REPLACEMENT_SKIN)
  }

  override dispose() {
    const { ticker, displayFactory, resourceManager } = facade
    ticker.removeTick(this.tick, this)
    this.stopAndRemove()
    for (const node of [this.armature, ...this.skins]) displayFactory.release(node)
    resourceManager.removeQuote(`${this.basePath}0.png`, this)
    if (this.armature) displayFactory.armatures?.removeArmatureFileInfo(`${this.basePath}.ExportJson`)
    this.armature = null
    this.callback = null
    this.callTarget = null
    super.dispose()
  }

  private loadHandler({ isLoaded }: LoadedFile) {
    if (!isLoaded) return
    this.doCallback('loaded')
    // The callback may have disposed this view.
    if (this.isDisposed) return
    const { basePath } = this
    const { displayFactory } = facade
    const description = `${basePath}.ExportJson`
    displayFactory.armatures?.addArmatureFileInfo(`${basePath}0.png`, `${basePath}0.plist`, description)
    this.armature = displayFactory.newArmature(this.animaName)
    if (!this.armature) return
    this.addChild(this.armature)
    this.armature.animation.setFrameEventCallback(name => this.doCallback(name))
    if (this.pendingAnimation) this.play(this.pendingAnimation)
    this.pendingAnimation = null
  }
}
