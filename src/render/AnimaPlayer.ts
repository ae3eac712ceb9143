import { facade } from '../core/roots'
import { AnimaInfo } from '../data/AnimaInfo'
import type { Anima } from '../data/AnimaTypeTable'
import type { CharacterFigure } from './CharacterFigure'

/** Plays one action after the other for a figure, a frame each few ticks. */
export class AnimaPlayer {
  private anima: Anima | null = null
  private tickCount = 0
  private currentIndex = 0
  private isComplete = false
  /** Ticks for which no other action may begin. */
  private unreplaceCount = 0
  private isStill = false

  constructor(private character: CharacterFigure | null) {}

  getAnima() {
    return this.anima
  }

  /** Asking for a running blow once more prolongs it. */
  canPlay(anima: Anima | null): anima is Anima {
    if (anima === null) return false
    if (anima !== this.anima) return this.unreplaceCount <= 0
    this.lock(anima)
    return false
  }

  playAnima(anima: Anima | null) {
    if (!this.canPlay(anima)) return
    this.anima = anima
    this.tickCount = 0
    this.currentIndex = 0
    this.isComplete = false
    this.lock(anima)
  }

  /**
   * The next blow while one runs: its stroke begins now, whatever the pause between the two was. Gives the picture with
   * which it does.
   */
  beginStroke() {
    const { anima, currentIndex } = this
    if (!(anima instanceof AnimaInfo) || anima.strokes.length === 0) return null
    const { strokes, frameCount } = anima
    const away = (start: number) => Math.abs(start - currentIndex)
    const nearest = [...strokes, frameCount].reduce((one, other) => (away(other) < away(one) ? other : one))
    this.currentIndex = nearest % frameCount
    return this.currentIndex
  }

  /** Lets another action begin at once. */
  cleanTickCount() {
    this.unreplaceCount = 0
  }

  startTick() {
    facade.ticker.addTick(this.tick, this)
  }

  stopTick() {
    facade.ticker.removeTick(this.tick, this)
  }

  /** From now on every action shows one frame and stops. */
  setStill() {
    this.isStill = true
  }

  /** A request that no action answers leaves the figure as it is. */
  tick() {
    const { anima } = this
    if (!(anima instanceof AnimaInfo)) return
    if (anima.unreplaceTime > 0 && --this.unreplaceCount === 0) {
      this.complete(anima)
      return
    }
    if (++this.tickCount % anima.framePlayCount !== 0) return
    if (this.currentIndex === anima.frameCount) {
      if (!anima.repeat) {
        this.complete(anima)
        return
      }
      this.currentIndex = 0
    }
    this.show(anima, this.currentIndex)
    if (this.isStill) this.stopTick()
    else this.currentIndex++
  }

  /** The present picture once more, of who looks another way or wears something else by now. */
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

  private lock(anima: Anima) {
    if (anima instanceof AnimaInfo && anima.unreplaceTime > 0) this.unreplaceCount = anima.unreplaceTime
  }

  private complete(anima: AnimaInfo) {
    if (this.isComplete) return
    this.isComplete = true
    this.character?.animaComplete(anima)
  }
}
