/** The device's time in milliseconds. It only runs forward: a device whose clock is put right moves nothing here. */
export class SteadyClock {
  /** Device time at the start of the steady one. */
  private start: number
  /** How far the device was ahead when the page fell asleep. */
  private lead = 0

  constructor(
    private readonly getDeviceTime = () => Date.now(),
    private readonly getSteadyTime = () => performance.now(),
  ) {
    this.start = getDeviceTime() - getSteadyTime()
  }

  /** Whole ones: bills are named by them. */
  now() {
    return Math.round(this.start + this.getSteadyTime())
  }

  fallAsleep() {
    this.lead = this.getDeviceTime() - this.now()
  }

  /** Many devices stop the steady clock while they sleep; the other one knows for how long. */
  wakeUp() {
    this.start += Math.max(0, this.getDeviceTime() - this.now() - this.lead)
  }
}
