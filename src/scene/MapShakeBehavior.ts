import { facade } from '../core/roots'

export const ShakeStrength = { light: 1, strong: 2 } as const

/** Each push is three offsets in pixels, which add up to 0. Pushes are vertical and horizontal by turns. */
const PUSHES_BY_STRENGTH: Readonly<Record<number, readonly (readonly number[])[]>> = {
  [ShakeStrength.light]: [
    [6, -8, 2],
    [4, -6, 2],
    [4, -6, 2],
    [2, -3, 1],
    [2, -3, 1],
    [1, -2, 1],
    [1, -2, 1],
  ],
  [ShakeStrength.strong]: [
    [12, -16, 4],
    [8, -12, 4],
    [10, -14, 4],
    [6, -10, 4],
    [8, -12, 4],
    [4, -7, 3],
    [6, -10, 4],
    [3, -5, 2],
    [4, -6, 2],
    [2, -4, 2],
    [2, -4, 2],
    [1, -2, 1],
    [1, -2, 1],
  ],
}

const STEPS_PER_PUSH = 3
const TICKS_PER_STEP = 2

/** Shakes the view of the map when a heavy attack hits. */
export class MapShakeBehavior {
  private currentPushes: readonly (readonly number[])[] = []
  private stepIndex = 0
  private tickCount = 0
  // Offset from the camera's position.
  private totalX = 0
  private totalY = 0

  init(strength: number = ShakeStrength.light) {
    this.stop()
    this.currentPushes = PUSHES_BY_STRENGTH[strength] ?? []
    facade.ticker.addTick(this.tick, this)
  }

  stop() {
    facade.ticker.removeTick(this.tick, this)
    this.stepIndex = 0
    this.tickCount = 0
    this.setPos(0, 0)
  }

  dispose() {
    this.stop()
  }

  private tick() {
    if (++this.tickCount % TICKS_PER_STEP !== 0) return
    const pushIndex = Math.floor(this.stepIndex / STEPS_PER_PUSH)
    const offset = this.currentPushes[pushIndex]?.[this.stepIndex % STEPS_PER_PUSH]
    if (offset === undefined) {
      this.stop()
      return
    }
    this.stepIndex++
    const isVertical = pushIndex % 2 === 0
    if (isVertical) this.setPos(this.totalX, this.totalY + offset)
    else this.setPos(this.totalX + offset, this.totalY)
  }

  private setPos(x: number, y: number) {
    this.totalX = x
    this.totalY = y
    facade.layerManager.setShake(x, y)
  }
}
