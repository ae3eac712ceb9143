import { facade } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { showItem } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'

const CELLS = 10
const COUNTDOWN_SECONDS = 5
const FRAMES_PER_SECOND = 60

/** The prizes of the last draw. The view closes by itself after some seconds. */
export class LuckyTreasureAwardView extends QVNode {
  private ticks = 0

  constructor(_controller: unknown, items: readonly (readonly [templateId: number, count: number])[]) {
    super('luckyAwardShowPanel.ExportJson')
    for (let i = 0; i < CELLS; i++) {
      showItem(this, `cell${i + 1}`, items[i])
      this.reveal(i < items.length, `cell${i + 1}`)
    }
    // A single prize stands in the middle.
    if (items.length === 1) this.find('cell1').x = this.find('cell3').x
    this.onPress({ closeBtn: this.dispose, outBtn: this.dispose })
    this.follow(facade.dispatcher, EventNames.global_reconnect, this.dispose)
    this.follow(facade.dispatcher, EventNames.common_closeOtherPanel, this.dispose)
    this.eachFrame(this.tick)
    this.showTime()
  }

  private tick() {
    if (++this.ticks % FRAMES_PER_SECOND !== 0) return
    if (this.ticks < COUNTDOWN_SECONDS * FRAMES_PER_SECOND) this.showTime()
    else this.dispose()
  }

  private showTime() {
    this.setTexts({
      outBtn: getText('alert.btnTips6', COUNTDOWN_SECONDS - Math.floor(this.ticks / FRAMES_PER_SECOND)),
    })
  }
}
