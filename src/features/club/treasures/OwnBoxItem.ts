import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { OwnBox } from '../FamilyTreasuresInfo'
import { HELPED_OWNER_FACTOR } from '../treasureRules'
import { type BoxButton, familyTreasuresItemTwo } from './familyTreasuresItemTwo'
import { isMemberOrAsk } from './treasureRows'

const ASKED = '发送邀请成功！'
const TOO_EARLY = '邀请协助冷却中！'

/** One of the player's own boxes. He can ask for help with it, and claim it when it is done. */
export class OwnBoxItem extends familyTreasuresItemTwo<OwnBox> {
  protected override get rewardFactor() {
    return this.box.helperName ? HELPED_OWNER_FACTOR : 1
  }

  protected describePlayers() {
    const { helperName } = this.box
    return getText(`familyTreasuresItemTwo.text${helperName ? 1 : 7}`, helperName)
  }

  protected getButton(): BoxButton {
    const claim = getText('familyTreasuresItemTwo.text6')
    if (this.timeLeft === 0) return { text: claim, action: this.claim, isLit: true }
    if (this.box.helperName) return { text: claim, kind: 'off' }
    const wait = this.helpWait
    if (wait > 0) return { text: gameData.serverTime.secondsToDateString(wait), kind: 'off' }
    return { text: getText('familyTreasuresItemTwo.text8'), action: this.ask, kind: 'invite', isLit: true }
  }

  private get helpWait() {
    return this.box.helpTime - gameData.serverTime.getSystemTimeSec()
  }

  private claim() {
    const claim = () => facade.familyTreasuresMessageSender.getAward(this.box.id)
    sendOnce(this, {
      requestId: `box ${this.box.id}`,
      send: claim,
      button: 'messagebtn',
    })
  }

  private ask() {
    if (!isMemberOrAsk(this)) return
    if (this.helpWait > 0) {
      facade.tipsManager.quickTip.show(TOO_EARLY)
      return
    }
    const { id, helpTime } = this.box
    sendOnce(this, {
      requestId: `help with ${id}`,
      send: () => facade.familyTreasuresMessageSender.forHelp(id),
      button: 'messagebtn',
      onEnd: () => {
        const isAsked = gameData.familyTreasuresInfo.myBoxList.some(
          box => box.id === id && box.helpTime > helpTime,
        )
        if (isAsked) facade.tipsManager.quickTip.show(ASKED)
      },
    })
  }
}
