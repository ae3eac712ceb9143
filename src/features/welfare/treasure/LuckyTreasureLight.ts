import type { Disposable } from '../../../ui/widgets/Belongings'
import type { QVNode } from '../../../ui/widgets/QVNode'

const CELL_COUNT = 10
const UNKNOWN_CELL = -1
/** Without a result the light stops after this many frames. */
const TIMEOUT_FRAMES = 480
/** The light is fast for this many frames, and then slow. */
const FAST_FRAMES = 120
// Frames between two steps of the light, while it is fast and while it is slow
const FAST_STEP_FRAMES = 5
const SLOW_STEP_FRAMES = 15

/** The light that runs over the prizes, first fast and then slowly, until it stops on the drawn one. */
export class LuckyTreasureLight {
  /** The lit cell, counted from 0. */
  private litCell = 0
  /** The drawn cell, counted from 0, or `UNKNOWN` until the server has answered. */
  private drawnCell = UNKNOWN_CELL
  private frameCount = 0
  private animation: Disposable | null = null

  constructor(
    private readonly owner: QVNode,
    /** Called with false if the light stops without a result. */
    private readonly onStop: (hasResult: boolean) => unknown,
  ) {}

  get isRunning() {
    return this.animation !== null
  }

  start() {
    this.drawnCell = UNKNOWN_CELL
    this.frameCount = 0
    this.showLitCell()
    this.animation = this.owner.eachFrame(this.tick)
  }

  /** The drawn cell, counted from 1. */
  setResult(cell: number) {
    if (cell >= 1 && cell <= CELL_COUNT) this.drawnCell = cell - 1
  }

  /** Stops the light if it still has no result. */
  stopWithoutResult() {
    if (this.isRunning && this.drawnCell === UNKNOWN_CELL) this.stop(false)
  }

  private readonly tick = () => {
    this.frameCount++
    const isFast = this.frameCount < FAST_FRAMES
    const stepFrames = isFast ? FAST_STEP_FRAMES : SLOW_STEP_FRAMES
    if (this.frameCount % stepFrames !== 0) return
    this.litCell = (this.litCell + 1) % CELL_COUNT
    this.showLitCell()
    if (!isFast && this.litCell === this.drawnCell) this.stop(true)
    else if (this.frameCount >= TIMEOUT_FRAMES) this.stopWithoutResult()
  }

  private stop(hasResult: boolean) {
    this.animation = this.owner.drop(this.animation)
    this.onStop(hasResult)
  }

  private showLitCell() {
    const { x, y } = this.owner.find(`cell${this.litCell + 1}`)
    for (const name of ['selectIcon1', 'selectIcon2']) {
      const icon = this.owner.find(name)
      icon.visible = true
      icon.setPosition(x, y)
    }
  }
}
