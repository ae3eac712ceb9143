import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { MemberBox } from '../FamilyTreasuresInfo'
import { getEarlyPrice } from '../treasureRules'
import { type BoxButton, familyTreasuresItemTwo } from './familyTreasuresItemTwo'
import { getLimits } from './treasureRows'

/** Requests with the same name wait for each other, because a player can only help with one box at a time. */
const HELP_REQUEST = 'help'
const HELPED = '协助挖宝成功！'
const BUSY = '同时仅可协助一人！'
const NO_HELPS_LEFT = '协助挖宝次数已用完！'

/**
 * A box of another member. The player can help with it, and claim his reward when it is done, or earlier for
 * diamonds.
 */
export class MemberBoxItem extends familyTreasuresItemTwo<MemberBox> {
  protected override get isCountingDown() {
    return this.box.helperId > 0
  }

  protected describePlayers() {
    return getText('familyTreasuresItemTwo.text3', this.box.ownerName)
  }

  protected getButton(): BoxButton {
    if (this.isCountingDown) {
      const { price } = this
      const text = getText(`familyTreasuresItemTwo.text${price > 0 ? 4 : 6}`, price)
      return { text, action: this.claim, price, isLit: price === 0 }
    }
    const { isCanHelpOthers } = gameData.familyTreasuresInfo
    const text = getText('familyTreasuresItemTwo.text9')
    return isCanHelpOthers ? { text, action: this.help } : { text, action: this.help, kind: 'off' }
  }

  private get price() {
    const { familyTreasuresBoxTemplateList: boxes } = gameData.allTemplates
    const rate = boxes.getBoxInfoById(this.box.templateId)?.cost_per_10 ?? 0
    return getEarlyPrice(this.timeLeft, rate)
  }

  private claim() {
    const { box } = this
    pay(this, () => {
      if (this.box.id !== box.id) return null
      const { price } = this
      return {
        price,
        question: getText('familyTreasuresItemTwo.text5', price),
        noAlertKey: 'familyTreasuresItemTwo',
        requestId: HELP_REQUEST,
        send: () => facade.familyTreasuresMessageSender.getHelpAward(),
        button: 'messagebtn',
      }
    })
  }

  private help() {
    const { familyTreasuresInfo: info } = gameData
    const { quickTip } = facade.tipsManager
    if (!info.isCanHelpOthers) quickTip.show(BUSY)
    else if (info.helpTime >= (getLimits()?.help_times ?? 0)) quickTip.show(NO_HELPS_LEFT)
    else {
      sendOnce(this, {
        requestId: HELP_REQUEST,
        send: () => facade.familyTreasuresMessageSender.helpWabao(this.box.ownerId, this.box.id),
        button: 'messagebtn',
        onEnd: () => {
          if (!info.isCanHelpOthers) quickTip.show(HELPED)
        },
      })
    }
  }
}
