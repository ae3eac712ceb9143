import { facade } from '../../core/roots'
import type { PropInfo } from './PropInfo'

const IDLE = -1

/** Runs animation steps one after the other, and calls back when the last one ends or the run is stopped. */
export class PropController {
  private infoList: PropInfo[] = []
  /** The `this` of the callback. Without it the callback is not called. */
  private executor: unknown = null
  private callBack: ((controller: PropController) => unknown) | null = null
  private currentIndex = IDLE

  constructor(private readonly isAutoDispose = false) {}

  /** Replaces all steps. The steps belong to the controller, which disposes them. */
  setInfo(infoList: PropInfo[]) {
    this.clear()
    this.infoList = infoList
  }

  addInfo(info: PropInfo) {
    this.infoList.push(info)
  }

  setCallBack(executor: unknown, callBack: (controller: PropController) => unknown) {
    this.executor = executor
    this.callBack = callBack
  }

  /** Starts the animation with its first step. */
  pStart() {
    if (this.infoList.length === 0) return
    this.currentIndex = 0
    facade.ticker.addTick(this.tick, this)
  }

  /** Stops the animation. If it runs again, the interrupted step continues where it was stopped. */
  pEnd() {
    facade.ticker.removeTick(this.tick, this)
    this.currentIndex = IDLE
    if (this.executor) this.callBack?.call(this.executor, this)
    if (this.isAutoDispose) this.dispose()
  }

  tick() {
    if (!this.infoList[this.currentIndex]?.run()) return
    if (++this.currentIndex >= this.infoList.length) this.pEnd()
  }

  dispose() {
    this.clear()
    this.executor = this.callBack = null
  }

  private clear() {
    facade.ticker.removeTick(this.tick, this)
    for (const info of this.infoList) info.dispose()
    this.infoList = []
    this.currentIndex = IDLE
  }
}
