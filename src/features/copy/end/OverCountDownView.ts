import { TimeForm } from '../../../core/CountDownUtils'
import { facade } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { makeBoard } from '../../../ui/common/board'
import { NumberView } from '../../../ui/common/NumberView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'

const [WIDTH, HEIGHT] = [400, 160]
/** He sees himself through it. */
const OPACITY = 190
const DIGITS = 3
const TITLE = { size: 22, y: 52 }

/** Counts the last seconds in large digits, and then calls who waits for it. */
export class OverCountDownView extends QVPanel {
  constructor(
    private readonly controller: ScenePanelController,
    seconds: number,
    title?: string | null,
    private readonly callback?: (() => unknown) | null,
    private readonly executor?: unknown,
  ) {
    // Whoever waits may go on playing. On the next map nobody waits for it any more.
    super(undefined, { mask: -1, closesWithMap: true })
    const board = this.addOwn(makeBoard('bar/ui_bar17.png', [65, 16], WIDTH, HEIGHT), 2)
    board.setPosition(-WIDTH / 2, -HEIGHT / 2)
    board.opacity = OPACITY
    const digits = this.addOwn(new NumberView(), 4)
    digits.setType(DIGITS, null, 2)
    if (title) {
      const label = this.addOwn(facade.displayFactory.newQVLabel(TITLE.size), 21)
      label.text = title
      label.color = ColorType.lightGreen
      label.y = TITLE.y
    }
    // By the clock: a slow phone must not count on when the fight has begun.
    this.countDown(digits, seconds, { form: TimeForm.seconds, onEnd: this.end })
  }

  private end() {
    if (this.executor) this.callback?.call(this.executor)
    this.controller.hideOverCountDownView()
  }
}
