import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showItems } from '../../../ui/common/showItem'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showAwardName } from '../showAwardName'

/** The value of `onlineAward_time` when the player has claimed all of today's gifts. */
const ALL_CLAIMED = -1

/** Gifts for staying online. After one is claimed, the countdown to the next one begins. */
export class OnlineAwardPanel extends QVPanel {
  private timer: Disposable | null = null

  constructor() {
    super('onlineAwardPanel.ExportJson', { closesWithMap: true })
    this.onPress({ closeBtn: this.dispose, getBtn: this.claim })
    this.follow(gameData.statInfo, EventNames.stat_online_update, this.onlineInfoUpdate)
    this.onlineInfoUpdate()
  }

  onlineInfoUpdate() {
    const { onlineAward_time: dueTime, onlineAward_items: items } = gameData.statInfo
    this.timer = this.drop(this.timer)
    this.enable(false, 'getBtn')
    if (dueTime === ALL_CLAIMED) this.setTexts({ getBtn: '领取完' })
    if (dueTime <= 0) return
    showItems(this, 'cell', items)
    showAwardName(this, 'nameLabel', items[0])
    const secondsLeft = dueTime - gameData.serverTime.getSystemTimeSec()
    if (secondsLeft > 0) this.timer = this.countDown('getBtn', secondsLeft, { onEnd: this.enableClaim })
    else this.enableClaim()
  }

  private enableClaim() {
    this.enable(true, 'getBtn')
    this.setTexts({ getBtn: '领取' })
  }

  private claim() {
    const send = () => facade.statMessageSender.sendOnlineAwardGet()
    sendOnce(this, { requestId: 'online award', send, button: 'getBtn' })
  }
}
