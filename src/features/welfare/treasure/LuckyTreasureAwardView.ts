import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { showItems } from '../../../ui/common/showItem'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'

const COUNTDOWN_SECONDS = 5
const FRAMES_PER_SECOND = 60
/** How long the invisible board still takes touches after the countdown. */
const FRAMES_AFTER_COUNTDOWN = 24

/**
 * Shows the prizes that the player has just drawn in the lucky treasure. The view closes by itself after some seconds.
 */
export class LuckyTreasureAwardView extends QVNode {
  private readonly board = this.find('board', QVImageView)
  private secondsLeft = COUNTDOWN_SECONDS

  constructor(_controller: unknown, items: readonly (readonly [templateId: number, count: number])[]) {
    super('luckyAwardShowPanel.ExportJson')
    // A touch that reaches the treasure behind the view would pay for another draw.
    this.board.blockTouches()
    showItems(this, 'cell', items)
    // A single prize stands in the middle of the two rows.
    if (items.length === 1) {
      const cell = this.find('cell1')
      cell.setPosition(this.find('cell3').x, (cell.y + this.find('cell6').y) / 2)
    }
    this.onPress({ closeBtn: this.dispose, outBtn: this.dispose })
    this.follow(facade.dispatcher, EventNames.global_reconnect, this.dispose)
    this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.dispose)
    this.showTimeLeft()
  }

  private showTimeLeft() {
    this.setTexts({ outBtn: getText('alert.btnTips6', this.secondsLeft) })
    this.afterFrames(FRAMES_PER_SECOND, this.countSecond)
  }

  private countSecond() {
    this.secondsLeft--
    if (this.secondsLeft > 0) this.showTimeLeft()
    else this.vanish()
  }

  /** Hides everything. The board goes last, because the player may just be tapping a prize. */
  private vanish() {
    for (const part of this.children) part.visible = part === this.board
    this.board.opacity = 0
    this.afterFrames(FRAMES_AFTER_COUNTDOWN, this.dispose)
  }
}
