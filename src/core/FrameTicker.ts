import { countHolds } from '../engine/Node'
import type { Scene } from '../engine/Scene'
import { assert } from './assert'
import { type Callback, CallbackEntry } from './CallbackEntry'
import { facade, gameData } from './roots'

/** A tick gets the frame time in seconds and a count that is always 1. */
export type Tick = (frameTime: number, tickCount: number) => unknown

const MEMORY_LINE_INTERVAL = 60

/** The one per-frame loop of the client. */
export class FrameTicker {
  private readonly ticks: CallbackEntry[] = []
  /** What is due once, behind the ticks. */
  private lastCalls: CallbackEntry[] = []
  private showMemoryTick = 0
  showMemory = false

  constructor(private readonly gameLayer: Scene) {
    this.resetShowMemory()
    gameLayer.schedule(this.run)
  }

  /** A tick that was removed and not yet purged comes back at its old place. */
  addTick(callback: Tick, target: unknown) {
    if (!callback) throw new Error('FrameTicker.addTick: the callback is missing')
    const found = this.ticks[this.indexOfTick(callback, target)]
    if (found) {
      found.flag = 1
      return
    }
    const entry = new CallbackEntry(callback, target)
    entry.flag = 1
    this.ticks.push(entry)
  }

  removeTick(callback: Tick, target: unknown) {
    const found = this.ticks[this.indexOfTick(callback, target)]
    if (found) found.flag = 0
  }

  indexOfTick(callback: Callback, target: unknown) {
    assert(target, 'FrameTicker.indexOfTick: the target is missing')
    return this.ticks.findIndex(entry => entry.matches(callback, target))
  }

  /** How many live ticks there are. */
  getTickCount() {
    return this.ticks.filter(entry => entry.flag === 1).length
  }

  /**
   * Calls once after the ticks of this pass, or of the next when none is running: the last moment before the picture
   * is drawn. However often it is asked for, it comes once.
   */
  callLast(callback: Callback, target: unknown) {
    if (this.lastCalls.some(entry => entry.matches(callback, target))) return
    this.lastCalls.push(new CallbackEntry(callback, target))
  }

  removeLastCall(callback: Callback, target: unknown) {
    this.lastCalls = this.lastCalls.filter(entry => !entry.matches(callback, target))
  }

  /** One pass, from the last registered to the first; who is added meanwhile waits for the next. */
  runTicks(frameTime: number) {
    const count = this.ticks.length
    for (let i = count - 1; i >= 0; i--) {
      const entry = this.ticks[i]!
      if (entry.flag === 0) this.ticks.splice(i, 1)
      else this.runTick(entry, frameTime)
    }
    this.runLastCalls(frameTime)
    if (this.showMemory && --this.showMemoryTick < 0) {
      this.showMemoryTick = MEMORY_LINE_INTERVAL
      console.log(`#showNodeCount:${countHolds()}, tickCount:${count}`)
    }
  }

  /** Without a value it goes back to the configured setting. */
  resetShowMemory(showValue?: boolean) {
    this.showMemory = showValue ?? gameData.gameConfig.showMemory ?? false
    if (showValue === undefined) console.log('#showMemory', this.showMemory)
  }

  /** One that asks for itself again comes with the next pass. */
  private runLastCalls(frameTime: number) {
    for (let count = this.lastCalls.length; count > 0; count--) {
      const entry = this.lastCalls.shift()
      if (entry) this.runTick(entry, frameTime)
    }
  }

  /** On the phone one failing tick must not starve those registered before it; the desktop build stops. */
  private runTick(entry: CallbackEntry, frameTime: number) {
    if (facade.useTry()) {
      entry.callback!.call(entry.target, frameTime, 1)
      return
    }
    try {
      entry.callback!.call(entry.target, frameTime, 1)
    } catch (error) {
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
