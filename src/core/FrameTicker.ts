import { countReferences } from '../engine/Node'
import type { Scene } from '../engine/Scene'
import { assert } from './assert'
import { type Callback, CallbackEntry } from './CallbackEntry'
import { facade, gameData } from './roots'

/** A tick gets the frame time in seconds and a count that is always 1. */
export type Tick = (frameTime: number, tickCount: number) => unknown

/** Frames that pass between two lines of the memory log. */
const MEMORY_LOG_INTERVAL = 60

/** The client's frame loop: everything that runs once per frame is registered here. */
export class FrameTicker {
  private readonly ticks: CallbackEntry[] = []
  /** Calls that run once, after the ticks of a frame. */
  private callsAfterTicks: CallbackEntry[] = []
  /** Frames until the next line of the memory log. */
  private showMemoryTick = 0
  showMemory = false

  constructor(private readonly gameLayer: Scene) {
    this.resetShowMemory()
    gameLayer.schedule(this.run)
  }

  /**
   * Adding the same tick twice has no effect. A tick that is removed and added again before the next frame keeps its
   * position in the order.
   */
  addTick(callback: Tick, target: unknown) {
    if (!callback) throw new Error('FrameTicker.addTick: the callback is missing')
    const found = this.findTick(callback, target)
    if (found) {
      found.flag = 1
      return
    }
    const entry = new CallbackEntry(callback, target)
    entry.flag = 1
    this.ticks.push(entry)
  }

  removeTick(callback: Tick, target: unknown) {
    const found = this.findTick(callback, target)
    if (found) found.flag = 0
  }

  indexOfTick(callback: Callback, target: unknown) {
    assert(target, 'FrameTicker.indexOfTick: the target is missing')
    return this.ticks.findIndex(entry => entry.matches(callback, target))
  }

  /** Undefined if the tick is not registered. */
  private findTick(callback: Callback, target: unknown) {
    return this.ticks[this.indexOfTick(callback, target)]
  }

  /** The number of active ticks. */
  getTickCount() {
    return this.ticks.filter(entry => entry.isActive).length
  }

  /**
   * Runs a callback once after all ticks of this frame (or of the next frame, if no ticks are running), just before
   * rendering. Several requests for the same callback result in one call.
   */
  callAfterTicks(callback: Callback, target: unknown) {
    if (this.callsAfterTicks.some(entry => entry.matches(callback, target))) return
    this.callsAfterTicks.push(new CallbackEntry(callback, target))
  }

  cancelCallAfterTicks(callback: Callback, target: unknown) {
    this.callsAfterTicks = this.callsAfterTicks.filter(entry => !entry.matches(callback, target))
  }

  /** Runs all ticks of a frame, the last registered first. A tick added meanwhile runs from the next frame on. */
  runTicks(frameTime: number) {
    const count = this.ticks.length
    for (let i = count - 1; i >= 0; i--) {
      const entry = this.ticks[i]!
      if (entry.isActive) this.runTick(entry, frameTime)
      else this.ticks.splice(i, 1)
    }
    this.runCallsAfterTicks(frameTime)
    if (this.showMemory) this.logMemory(count)
  }

  /** Switches the memory log. Without a value the configured setting applies. */
  resetShowMemory(showValue?: boolean) {
    this.showMemory = showValue ?? gameData.gameConfig.showMemory ?? false
    if (showValue === undefined) console.log('#showMemory', this.showMemory)
  }

  private logMemory(tickCount: number) {
    if (--this.showMemoryTick >= 0) return
    this.showMemoryTick = MEMORY_LOG_INTERVAL
    console.log(`#showNodeCount:${countReferences()}, tickCount:${tickCount}`)
  }

  private runCallsAfterTicks(frameTime: number) {
    // Counted first, because calls that are requested by these callbacks must wait for the next frame.
    for (let count = this.callsAfterTicks.length; count > 0; count--) {
      const entry = this.callsAfterTicks.shift()
      if (entry) this.runTick(entry, frameTime)
    }
  }

  /** The phone build reports a failing tick and runs the others. The desktop build lets the error stop the loop. */
  private runTick(entry: CallbackEntry, frameTime: number) {
    const tickCount = 1
    try {
      entry.callback!.call(entry.target, frameTime, tickCount)
    } catch (error) {
      const isDesktop = facade.useTry()
      if (isDesktop) throw error
      facade.doPrintError(error)
    }
  }

  private readonly run = (frameTime: number) => {
    try {
      this.runTicks(frameTime)
    } catch (error) {
      facade.doPrintError(error)
      this.gameLayer.unschedule(this.run)
    }
  }
}
