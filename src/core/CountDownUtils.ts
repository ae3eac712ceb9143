import { ColorType } from '../data/ColorType'
import { getText } from '../data/getText'
import type { Color } from '../engine/geometry'
import { facade, gameData } from './roots'

/** Whatever shows the time left. */
export interface CountDownLabel {
  text: string
  color: Readonly<Color>
}

type CountDownCallback = ((params: unknown) => unknown) | null

/** Whole days when more than one is left, else hours, minutes and seconds. */
function daysOrClock(seconds: number, writeDays: (days: number) => string) {
  const { serverTime } = gameData
  if (seconds > serverTime.secondsOfDay) return writeDays(Math.floor(seconds / serverTime.secondsOfDay))
  return serverTime.secondsToDateString(seconds)
}

/** How the time left is written: in words, as a number, in minutes and seconds, or in days and then with hours. */
export const TimeForm = { words: 1, seconds: 2, minutes: 3, days: 4 } as const

/** The text forms by their type. */
const FORMS: readonly ((seconds: number) => string)[] = [
  seconds => daysOrClock(seconds, days => getText('common.timeTips1', days)),
  seconds => gameData.serverTime.secondsToDateString2(seconds),
  seconds => `${seconds}`,
  seconds => gameData.serverTime.secondsToDateString4(seconds),
  seconds => daysOrClock(seconds, days => `${days}d`),
]

/**
 * Counts whole seconds down to zero by the server's clock, and writes them into a label of its owner. Its callbacks may
 * stop it, start it anew or dispose it; each start has one end.
 */
export class CountDownUtils {
  private label: CountDownLabel | null = null
  private type = 0
  private colorSeconds = 0
  private formatYuyan: string | null = null

  private startTime = 0
  private totalSeconds = 0
  private leftSeconds = 0
  /** Counts the starts, and the last one that has ended. */
  private run = 0
  private endedRun = -1

  private tickCallback: CountDownCallback = null
  private endCallback: CountDownCallback = null
  private callbackParams: unknown

  /** Below `colorSeconds` the label turns red. `formatYuyan` is the key of a text that the time is put into. */
  setLabel(label: CountDownLabel | null, type = 0, colorSeconds = 0, formatYuyan: string | null = null) {
    this.label = label
    this.type = type
    this.colorSeconds = colorSeconds
    this.formatYuyan = formatYuyan
  }

  /** Starts, or starts anew. Without a time to count it is over before this returns. */
  start(
    seconds: number,
    tickCallback: CountDownCallback = null,
    endCallback: CountDownCallback = null,
    params?: unknown,
  ) {
    this.run++
    this.totalSeconds = Math.ceil(Math.max(0, seconds))
    this.leftSeconds = this.totalSeconds
    this.startTime = gameData.serverTime.getSystemTime()
    this.tickCallback = tickCallback
    this.endCallback = endCallback
    this.callbackParams = params
    if (this.totalSeconds === 0) {
      this.stop()
      return
    }
    // Before the callback, which may end it again.
    facade.ticker.addTick(this.tick, this)
    this.tickCallback?.(params)
    this.updateLabel()
  }

  /** Ends it now: the end callback runs all the same. */
  stop() {
    const { run } = this
    if (run === this.endedRun) return
    this.endedRun = run
    facade.ticker.removeTick(this.tick, this)
    this.updateLabel()
    this.tickCallback?.(this.callbackParams)
    if (run === this.run) this.endCallback?.(this.callbackParams)
  }

  getLeftTime() {
    return this.leftSeconds
  }

  updateLabel() {
    const form = FORMS[this.type]
    if (!this.label || !form) return
    const time = form(this.leftSeconds)
    this.label.text = this.formatYuyan ? getText(this.formatYuyan, time) : time
    if (this.leftSeconds < this.colorSeconds) this.label.color = ColorType.red
  }

  /** Measured from the start, so that late frames do not add up. Where the clock is set back it stands still. */
  tick() {
    const passed = Math.floor((gameData.serverTime.getSystemTime() - this.startTime) / 1000)
    const left = Math.max(0, this.totalSeconds - passed)
    if (left >= this.leftSeconds) return
    this.leftSeconds = left
    if (left === 0) {
      this.stop()
      return
    }
    this.tickCallback?.(this.callbackParams)
    this.updateLabel()
  }

  /** Calls nobody back. */
  dispose() {
    facade.ticker.removeTick(this.tick, this)
    this.tickCallback = null
    this.endCallback = null
    this.callbackParams = undefined
    this.label = null
    this.formatYuyan = null
  }
}
