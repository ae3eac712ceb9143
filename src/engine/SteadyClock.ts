/**
 * Gives the time of the device in milliseconds, but does not jump when the clock of the device is corrected, because it
 * runs on with the steady time of `performance.now()`.
 */
export class SteadyClock {
  /** The time of the device when the steady time was 0. */
  private startTime: number
  /** How far the clock of the device was ahead of this one when the page went to the background. */
  private deviceLead = 0

  constructor(
    private readonly getDeviceTime = () => Date.now(),
    private readonly getSteadyTime = () => performance.now(),
  ) {
    this.startTime = getDeviceTime() - getSteadyTime()
  }

  /** In whole milliseconds, because bills contain this time. */
  now() {
    return Math.round(this.startTime + this.getSteadyTime())
  }

  /** The page goes to the background. */
  fallAsleep() {
    this.deviceLead = this.getDeviceTime() - this.now()
  }

  /** Many devices stop the steady time while they sleep. The clock of the device tells how long that was. */
  wakeUp() {
    this.startTime += Math.max(0, this.getDeviceTime() - this.now() - this.deviceLead)
  }
}
