import type { LoadedFile } from '../../core/ResourceManager'
import { facade } from '../../core/roots'
import type { Armature, Skin } from './Armature'
import { QVNode } from './QVNode'

type ArmatureCallback = (eventName: string) => unknown

/** Its skin number on a bone; 0 is the one that the bone was drawn with. */
const OTHER_SKIN = 1

/** Shows an armature and plays its animations. The owner hears "loaded", and then the names that frames carry. */
export class ArmatureView extends QVNode {
  private readonly basePath: string
  /** None once the view has ended. */
  private callback: ArmatureCallback | null
  private armature: Armature | null = null
  private readonly skins: Skin[] = []
  private delayAnimaName: string | null = null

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

  /** Loading begins with the next frame, when the owner is ready to hear of it. */
  tick() {
    facade.ticker.removeTick(this.tick, this)
    facade.resourceManager.loadImage(`${this.basePath}0.png`, this.loadHandler, this)
  }

  doCallback(eventName: string) {
    this.callback?.call(this.callTarget, eventName)
  }

  /** Before the armature is there, the last animation asked for begins with it. */
  play(name: string) {
    if (this.armature) this.armature.animation.play(name)
    else this.delayAnimaName = name
  }

  stop() {
    this.delayAnimaName = null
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

  /** Dresses a bone in another picture. */
  changeBone(index: number, picPath: string) {
    const bone = this.armature?.getBone(`bone${index}`)
    const skin = bone && facade.displayFactory.newSkin(picPath)
    if (!skin) return
    this.skins.push(skin)
    bone.addDisplay(skin, OTHER_SKIN)
    bone.changeDisplayByIndex(OTHER_SKIN)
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
    // The owner may have ended it just now.
    if (!this.callback) return
    const { basePath } = this
    const { displayFactory } = facade
    const description = `${basePath}.ExportJson`
    displayFactory.armatures?.addArmatureFileInfo(`${basePath}0.png`, `${basePath}0.plist`, description)
    this.armature = displayFactory.newArmature(this.animaName)
    if (!this.armature) return
    this.addChild(this.armature)
    this.armature.animation.setFrameEventCallback(name => this.doCallback(name))
    if (this.delayAnimaName) this.play(this.delayAnimaName)
    this.delayAnimaName = null
  }
}
