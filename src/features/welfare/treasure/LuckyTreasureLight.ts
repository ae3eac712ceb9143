import type { Disposable } from '../../../ui/widgets/Belongings'
import type { QVNode } from '../../../ui/widgets/QVNode'

const CELLS = 10
const UNKNOWN = -1
/** In frames: nobody looks at it for longer, and what was drawn is shown whenever it comes. */
const PATIENCE = 480
/** In frames: it runs fast at first, and then slowly until it reaches what was drawn. */
const FAST_TIME = 120
const FAST_STEP = 5
const SLOW_STEP = 15

/** The light that runs over the prizes and stops on what was drawn. */
export class LuckyTreasureLight {
  private cell = 0
  private result = UNKNOWN
  private ticks = 0
  private run: Disposable | null = null

  constructor(
    private readonly owner: QVNode,
    /** It stopped on a prize, or was not told on which. */
    private readonly onStop: (isDrawn: boolean) => unknown,
  ) {}

  get isRunning() {
    return this.run !== null
  }

  start() {
    this.result = UNKNOWN
    this.ticks = 0
    this.show()
    this.run = this.owner.eachFrame(this.tick)
  }

  /** From 1 on. */
  setResult(cell: number) {
    if (cell >= 1 && cell <= CELLS) this.result = cell - 1
  }

  /** Nothing was drawn, or the player has to wait for it elsewhere. */
  giveUp() {
    if (this.isRunning && this.result === UNKNOWN) this.stop(false)
  }

  private readonly tick = () => {
    this.ticks++
    const isFast = this.ticks < FAST_TIME
    if (this.ticks % (isFast ? FAST_STEP : SLOW_STEP) !== 0) return
    this.cell = (this.cell + 1) % CELLS
    this.show()
    if (!isFast && this.cell === this.result) this.stop(true)
    else if (this.ticks >= PATIENCE) this.giveUp()
  }

  private stop(isDrawn: boolean) {
    this.run = this.owner.drop(this.run)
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
