import { TimeFormat } from '../../../core/CountDownUtils'
import { facade } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { makeBoard } from '../../../ui/common/board'
import { NumberView } from '../../../ui/common/NumberView'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'

/** The board is translucent, since it covers the player's figure. */
const BOARD = { width: 400, height: 160, opacity: 190 }
const DIGITS = { type: 3, scale: 2 }
const TITLE = { size: 22, y: 52 }
/** The z-orders, from back to front. */
const ZOrder = { board: 2, digits: 4, title: 21 }

/** Counts down in large digits in the middle of the screen, and then calls the callback. */
export class OverCountDownView extends QVPanel {
  /** `executor` is the `this` of the callback. Without an executor the callback is not called. */
  constructor(
    private readonly controller: ScenePanelController,
    seconds: number,
    title?: string | null,
    private readonly callback?: (() => unknown) | null,
    private readonly executor?: unknown,
  ) {
    // Without a mask, so that the player can go on playing. A change of the map cancels the countdown.
    super(undefined, { mask: -1, closesWithMap: true })
    this.addBoard()
    if (title) this.addTitle(title)
    // Counts by the clock, not by frames: on a slow phone it must not last longer than the real time.
    this.countDown(this.addDigits(), seconds, { format: TimeFormat.seconds, onEnd: this.endCountDown })
  }

  private addBoard() {
    const board = this.addOwn(makeBoard('bar/ui_bar17.png', BOARD.width, BOARD.height), ZOrder.board)
    board.setPosition(-BOARD.width / 2, -BOARD.height / 2)
    board.opacity = BOARD.opacity
  }

  private addDigits() {
    const digits = this.addOwn(new NumberView(), ZOrder.digits)
    digits.setType(DIGITS.type, null, DIGITS.scale)
    return digits
  }

  private addTitle(title: string) {
    const label = this.addOwn(facade.displayFactory.newQVLabel(TITLE.size), ZOrder.title)
    label.text = title
    label.color = ColorType.lightGreen
    label.y = TITLE.y
  }

  private endCountDown() {
    if (this.executor) this.callback?.call(this.executor)
    this.controller.hideOverCountDownView()
  }
}
