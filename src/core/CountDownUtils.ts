import { ColorType } from '../data/ColorType'
import { getText } from '../data/getText'
import type { Color } from '../engine/geometry'
import { facade, gameData } from './roots'

/** A label that shows the time left. */
export interface CountDownLabel {
  text: string
  color: Readonly<Color>
}

type CountDownCallback = ((params: unknown) => unknown) | null

/** Whole days if more than one day is left, otherwise hours, minutes and seconds. */
function formatDaysOrClock(seconds: number, formatDays: (days: number) => string) {
  const { serverTime } = gameData
  if (seconds > serverTime.secondsOfDay) return formatDays(Math.floor(seconds / serverTime.secondsOfDay))
  return serverTime.secondsToDateString(seconds)
}

/** How a label shows the time left. */
export const TimeFormat = {
  daysInWords: 0, // "2天", and on the last day "23:59:59"
  words: 1, // "62分05秒"
  seconds: 2, // "75"
  minutes: 3, // "62:05"
  days: 4, // "2d", and on the last day "23:59:59"
} as const

const TIME_FORMATTERS: Readonly<Record<number, (seconds: number) => string>> = {
  [TimeFormat.daysInWords]: seconds => formatDaysOrClock(seconds, days => getText('common.timeTips1', days)),
  [TimeFormat.words]: seconds => gameData.serverTime.secondsToDateString2(seconds),
  [TimeFormat.seconds]: seconds => `${seconds}`,
  [TimeFormat.minutes]: seconds => gameData.serverTime.secondsToDateString4(seconds),
  [TimeFormat.days]: seconds => formatDaysOrClock(seconds, days => `${days}d`),
}

/**
 * A countdown in whole seconds by the server's clock, shown in a label. Its callbacks may stop, restart or dispose it.
 * The end callback runs once for each start.
 */
export class CountDownUtils {
  private label: CountDownLabel | null = null
  /** One of `TimeFormat`. */
  private type = 0
  private colorSeconds = 0
  private formatYuyan: string | null = null

  private startTime = 0
  private totalSeconds = 0
  private leftSeconds = 0
  /** Goes up by one with each start. Tells whether a callback has started the countdown again. */
  private currentRun = 0
  /** The value of `currentRun` when a countdown last ended. */
  private endedRun = -1

  private tickCallback: CountDownCallback = null
  private endCallback: CountDownCallback = null
  private callbackParams: unknown

  /**
   * `type` is one of `TimeFormat`. Below `colorSeconds` the label turns red. `formatYuyan` is the key of a text with a
   * placeholder for the time.
   */
  setLabel(label: CountDownLabel | null, type = 0, colorSeconds = 0, formatYuyan: string | null = null) {
    this.label = label
    this.type = type
    this.colorSeconds = colorSeconds
    this.formatYuyan = formatYuyan
  }

  /** Starts or restarts the countdown. With 0 seconds it ends before this method returns. */
  start(
    seconds: number,
    tickCallback: CountDownCallback = null,
    endCallback: CountDownCallback = null,
    params?: unknown,
  ) {
    this.currentRun++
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
    // Registered before the callback runs, because the callback may stop the countdown again.
    facade.ticker.addTick(this.tick, this)
    this.tickCallback?.(params)
    this.updateLabel()
  }

  /** Ends the countdown early. The tick and end callbacks run as at its normal end. */
  stop() {
    const run = this.currentRun
    const hasAlreadyEnded = this.endedRun === run
    if (hasAlreadyEnded) return
    this.endedRun = run
    facade.ticker.removeTick(this.tick, this)
    this.updateLabel()
    this.tickCallback?.(this.callbackParams)
    const isRestartedByCallback = this.currentRun !== run
    if (!isRestartedByCallback) this.endCallback?.(this.callbackParams)
  }

  getLeftTime() {
    return this.leftSeconds
  }

  updateLabel() {
    const format = TIME_FORMATTERS[this.type]
    if (!this.label || !format) return
    const time = format(this.leftSeconds)
    this.label.text = this.formatYuyan ? getText(this.formatYuyan, time) : time
    if (this.leftSeconds < this.colorSeconds) this.label.color = ColorType.red
  }

  /** Measures from the start, so that the delays of late frames do not add up. */
  tick() {
    const passedSeconds = Math.floor((gameData.serverTime.getSystemTime() - this.startTime) / 1000)
    const left = Math.max(0, this.totalSeconds - passedSeconds)
    // The countdown pauses if the server's clock was set back, since the time left must never grow.
    if (left >= this.leftSeconds) return
    this.leftSeconds = left
    if (left === 0) {
      this.stop()
      return
    }
    this.tickCallback?.(this.callbackParams)
    this.updateLabel()
  }

  /** Stops without calling any callback. */
  dispose() {
    facade.ticker.removeTick(this.tick, this)
    this.tickCallback = null
    this.endCallback = null
    this.callbackParams = undefined
    this.label = null
    this.formatYuyan = null
  }
}
