import type { LoadedFile } from '../core/ResourceManager'
import { facade, gameData } from '../core/roots'
import type { EffectTemplateInfo } from '../data/templates/EffectTemplateList'
import { QVNode } from '../ui/widgets/QVNode'

const TICKS_PER_FRAME = 3

/** An effect that is a node itself. Here the template's time is in milliseconds, not in ticks as in `BatchEffect`. */
export class FrameEffectNode extends QVNode {
  private readonly sprite = this.addOwn(facade.displayFactory.newQVSprite())
  private readonly atlasPath: string
  private isLoaded = false
  private isPlaying = false
  private tickCount = 0
  private frameIndex = 0
  private frameName: string | null = null
  private startTime = 0
  private sceneX = 0
  private sceneY = 0
  private stopsActionsAtEnd = true
  private endCallback: (() => unknown) | null = null
  private target: unknown = null

  /** With `isScene`, positions are map coordinates, with y downwards. */
  constructor(
    private readonly info: EffectTemplateInfo,
    private readonly isScene = false,
    private readonly autoDispose = true,
    private stopAtEnd = false,
  ) {
    super()
    this.atlasPath = info.getLoadPath()
    this.sprite.setPosition(info.xoffset, isScene ? -info.yoffset : info.yoffset)
    this.sprite.setScale(info.scale)
  }

  play() {
    if (this.isDisposed) return
    this.isPlaying = true
    this.frameIndex = 0
    this.startTime = gameData.serverTime.getSystemTime()
    if (this.isLoaded) this.doPlay()
    else facade.resourceManager.loadPlist(this.atlasPath, this.loadHandler, this)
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

  setEnabled(value: boolean) {
    if (value) this.play()
    else this.stop()
  }

  /** Whether the last frame stays visible at the end. */
  setStopAtEnd(value: boolean) {
    this.stopAtEnd = value
  }

  /** Whether running actions of this node, such as a movement, end when the effect is over. */
  setRemoveAndRecovery(value: boolean) {
    this.stopsActionsAtEnd = value
  }

  /** Sets what is called once when the effect is over. */
  setCallback(callback: (() => unknown) | null, target: unknown) {
    this.endCallback = callback
    this.target = target
    return this
  }

  tick(_frameTime: number, tickCount: number) {
    this.tickCount++
    if (this.tickCount % TICKS_PER_FRAME !== 0) return
    const { info } = this
    const playsOnce = info.time < 0
    const hasTimeLimit = !playsOnce && !info.isEndless()
    const elapsed = gameData.serverTime.getSystemTime() - this.startTime
    if (hasTimeLimit && elapsed >= info.time) {
      this.end()
      return
    }
    this.showFrame()
    this.frameIndex += tickCount
    if (this.frameIndex < info.frameCount) return
    if (playsOnce) this.end()
    else this.frameIndex = 0
  }

  move(x: number, y: number) {
    this.sceneX = x
    this.sceneY = y
    this.setPosition(x, this.isScene ? -y : y)
  }

  getSceneX() {
    return this.sceneX
  }

  getSceneY() {
    return this.sceneY
  }

  setAlpha(value: number) {
    this.sprite.opacity = value
  }

  /** 1, or -1 to mirror the effect. */
  setScaleDir(value: number) {
    this.scaleX = value
  }

  getScaleDir() {
    return this.scaleX
  }

  getCurrentFrameName() {
    return this.isPlaying ? this.frameName : null
  }

  doEnd() {
    this.stop()
    this.removeFromParent(this.stopsActionsAtEnd)
    this.callBack()
  }

  override dispose() {
    facade.resourceManager.removePlistQuote(this.atlasPath, this)
    this.doEnd()
    super.dispose()
  }

  /** Without its atlas the effect ends at once, so that the callback is called in any case. */
  private loadHandler({ isLoaded }: LoadedFile) {
    this.isLoaded = isLoaded
    if (!this.isPlaying) return
    if (isLoaded) this.doPlay()
    else this.end()
  }

  private showFrame() {
    const name = this.info.getFrameName(this.frameIndex)
    const frame = name && facade.displayFactory.spriteFrameCache.get(name)
    if (!frame) return
    this.frameName = name
    this.sprite.setSpriteFrame(frame)
  }

  private end() {
    if (this.stopAtEnd) {
      this.stop()
      this.callBack()
    } else if (this.autoDispose) this.dispose()
    else this.doEnd()
  }

  private callBack() {
    const { endCallback, target } = this
    this.endCallback = null
    this.target = null
    endCallback?.call(target)
  }
}
