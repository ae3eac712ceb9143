import { TimeFormat } from '../../../core/CountDownUtils'
import { facade } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { makeBoard } from '../../../ui/common/board'
import { NumberView } from '../../../ui/common/NumberView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'

const [WIDTH, HEIGHT] = [400, 160]
/** Translucent, since the board covers the player's figure. */
const BOARD_OPACITY = 190
const DIGIT_TYPE = 3
const TITLE = { size: 22, y: 52 }

/** Counts down in large digits in the middle of the screen, and then calls the callback. */
export class OverCountDownView extends QVPanel {
  constructor(
    private readonly controller: ScenePanelController,
    seconds: number,
    title?: string | null,
    private readonly callback?: (() => unknown) | null,
    private readonly executor?: unknown,
  ) {
    // Without a mask, so that the player can go on playing. A change of the map cancels the countdown.
    super(undefined, { mask: -1, closesWithMap: true })
    const board = this.addOwn(makeBoard('bar/ui_bar17.png', WIDTH, HEIGHT), 2)
    board.setPosition(-WIDTH / 2, -HEIGHT / 2)
    board.opacity = BOARD_OPACITY
    const digits = this.addOwn(new NumberView(), 4)
    digits.setType(DIGIT_TYPE, null, 2)
    if (title) {
      const label = this.addOwn(facade.displayFactory.newQVLabel(TITLE.size), 21)
      label.text = title
      label.color = ColorType.lightGreen
      label.y = TITLE.y
    }
    // Counts by the clock, not by frames: on a slow phone it must not last longer than the real time.
    this.countDown(digits, seconds, { format: TimeFormat.seconds, onEnd: this.finish })
  }

  private finish() {
    if (this.executor) this.callback?.call(this.executor)
    this.controller.hideOverCountDownView()
  }
}
