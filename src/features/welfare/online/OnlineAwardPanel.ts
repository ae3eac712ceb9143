import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showAwardName } from '../showAwardName'

const ALL_TAKEN = -1

/** A gift for the time that the player has been here, one after the other. */
export class OnlineAwardPanel extends QVPanel {
  private wait: Disposable | null = null

  constructor() {
    super('onlineAwardPanel.ExportJson', { closesWithMap: true })
    this.onPress({ closeBtn: this.dispose, getBtn: this.claim })
    this.follow(gameData.statInfo, EventNames.stat_online_update, this.onlineInfoUpdate)
    this.onlineInfoUpdate()
  }

  onlineInfoUpdate() {
    const { onlineAward_time: time, onlineAward_items: items } = gameData.statInfo
    this.wait = this.drop(this.wait)
    this.enable(false, 'getBtn')
    if (time === ALL_TAKEN) this.setTexts({ getBtn: '领取完' })
    if (time <= 0) return
    showItems(this, 'cell', items)
    showAwardName(this, 'nameLabel', items[0])
    const left = time - gameData.serverTime.getSystemTimeSec()
    if (left > 0) this.wait = this.countDown('getBtn', left, { onEnd: this.showDue })
    else this.showDue()
  }

  private showDue() {
    this.enable(true, 'getBtn')
    this.setTexts({ getBtn: '领取' })
  }

  private claim() {
    const send = () => facade.statMessageSender.sendOnlineAwardGet()
    sendOnce(this, { what: 'online award', send, button: 'getBtn' })
  }
}
