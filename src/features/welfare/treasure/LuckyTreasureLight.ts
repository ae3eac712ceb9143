import type { Disposable } from '../../../ui/widgets/Belongings'
import type { QVNode } from '../../../ui/widgets/QVNode'

const CELLS = 10
const UNKNOWN = -1
/** Without a result the light stops after this many frames. */
const TIMEOUT_FRAMES = 480
// In frames: how long the light runs fast, and the time between two steps while it is fast or slow
const FAST_TIME = 120
const FAST_STEP = 5
const SLOW_STEP = 15

/** The light that runs over the prizes, first fast and then slowly, until it stops on the drawn one. */
export class LuckyTreasureLight {
  private cell = 0
  private result = UNKNOWN
  private ticks = 0
  private animation: Disposable | null = null

  constructor(
    private readonly owner: QVNode,
    /** Called with false if the light stops without a result. */
    private readonly onStop: (isDrawn: boolean) => unknown,
  ) {}

  get isRunning() {
    return this.animation !== null
  }

  start() {
    this.result = UNKNOWN
    this.ticks = 0
    this.show()
    this.animation = this.owner.eachFrame(this.tick)
  }

  /** The drawn cell, counted from 1. */
  setResult(cell: number) {
    if (cell >= 1 && cell <= CELLS) this.result = cell - 1
  }

  /** Stops the light if it still has no result. */
  stopWithoutResult() {
    if (this.isRunning && this.result === UNKNOWN) this.stop(false)
  }

  private readonly tick = () => {
    this.ticks++
    const isFast = this.ticks < FAST_TIME
    if (this.ticks % (isFast ? FAST_STEP : SLOW_STEP) !== 0) return
    this.cell = (this.cell + 1) % CELLS
    this.show()
    if (!isFast && this.cell === this.result) this.stop(true)
    else if (this.ticks >= TIMEOUT_FRAMES) this.stopWithoutResult()
  }

  private stop(isDrawn: boolean) {
    this.animation = this.owner.drop(this.animation)
    this.onStop(isDrawn)
  }

  private show() {
    const { x, y } = this.owner.find(`cell${this.cell + 1}`)
    for (const name of ['selectIcon1', 'selectIcon2']) {
      const icon = this.owner.find(name)
      icon.visible = true
      icon.setPosition(x, y)
    }
  }
}
