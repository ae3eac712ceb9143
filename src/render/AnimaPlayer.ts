import { facade } from '../core/roots'
import { AnimaInfo } from '../data/AnimaInfo'
import type { Anima } from '../data/AnimaTypeTable'
import type { CharacterFigure } from './CharacterFigure'

/** Plays the animations of a figure, one at a time. */
export class AnimaPlayer {
  private anima: Anima | null = null
  private tickCount = 0
  /** Index of the next frame. */
  private currentIndex = 0
  private isComplete = false
  /** Ticks for which no other animation may replace the current one. */
  private lockedTicks = 0
  private isFrozen = false

  constructor(private character: CharacterFigure | null) {}

  getAnima() {
    return this.anima
  }

  /** Whether this animation may begin now. It may not if it is already running. */
  canPlay(anima: Anima) {
    return anima !== this.anima && this.lockedTicks <= 0
  }

  playAnima(anima: Anima) {
    if (anima === this.anima) this.restartLock()
    if (!this.canPlay(anima)) return
    this.anima = anima
    this.tickCount = 0
    this.currentIndex = 0
    this.isComplete = false
    this.restartLock()
  }

  /** Lets a running attack last for its full time again. Called when the same attack is requested once more. */
  restartLock() {
    const { anima } = this
    if (anima instanceof AnimaInfo && anima.unreplaceTime > 0) this.lockedTicks = anima.unreplaceTime
  }

  /**
   * Called when the next attack begins while the attack animation still runs. The animation consists of several
   * strokes, and jumps to the start of the nearest one. Returns the index of that frame, or null if there are no
   * strokes.
   */
  beginStroke() {
    const { anima, currentIndex } = this
    if (!(anima instanceof AnimaInfo) || anima.strokes.length === 0) return null
    const { strokes, frameCount } = anima
    const distanceTo = (start: number) => Math.abs(start - currentIndex)
    // After its end the animation would start again with the first stroke, so the end counts as a start, too.
    const starts = [...strokes, frameCount]
    const nearestStart = starts.reduce((nearest, start) =>
      distanceTo(start) < distanceTo(nearest) ? start : nearest,
    )
    this.currentIndex = nearestStart % frameCount
    return this.currentIndex
  }

  /** Ends the lock, so that another animation can begin at once. */
  cleanTickCount() {
    this.lockedTicks = 0
  }

  startTick() {
    facade.ticker.addTick(this.tick, this)
  }

  stopTick() {
    facade.ticker.removeTick(this.tick, this)
  }

  /** From now on each animation shows only one frame. */
  setStill() {
    this.isFrozen = true
  }

  tick() {
    const { anima } = this
    // The figure has no pictures for this request, so it keeps its last frame.
    if (!(anima instanceof AnimaInfo)) return
    const isAttack = anima.unreplaceTime > 0
    if (isAttack) this.lockedTicks--
    // An attack animation ends when its fixed time is over, whichever frame it shows.
    if (isAttack && this.lockedTicks === 0) {
      this.complete(anima)
      return
    }
    this.tickCount++
    if (this.tickCount % anima.framePlayCount === 0) this.showNextFrame(anima)
  }

  private showNextFrame(anima: AnimaInfo) {
    const isAtEnd = this.currentIndex === anima.frameCount
    if (isAtEnd && !anima.repeat) {
      this.complete(anima)
      return
    }
    if (isAtEnd) this.currentIndex = 0
    this.show(anima, this.currentIndex)
    if (this.isFrozen) this.stopTick()
    else this.currentIndex++
  }

  /** Shows the current frame again, after the direction or the clothes have changed. */
  showFrame() {
    if (this.anima instanceof AnimaInfo) this.show(this.anima, Math.max(0, this.currentIndex - 1))
  }

  dispose() {
    this.stopTick()
    this.character = null
    this.anima = null
  }

  private show(anima: AnimaInfo, index: number) {
    this.character?.setFrame(anima.getFrames(index, this.character.getDir()))
  }

  private complete(anima: AnimaInfo) {
    if (this.isComplete) return
    this.isComplete = true
    this.character?.animaComplete(anima)
  }
}
