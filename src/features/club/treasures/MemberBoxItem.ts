import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { MemberBox } from '../FamilyTreasuresInfo'
import { getEarlyPrice } from '../treasureRules'
import { familyTreasuresItemTwo, type Offer } from './familyTreasuresItemTwo'
import { getLimits } from './treasureRows'

/** With one box at a time. */
const HELPING = 'help'
const HELPED = '协助挖宝成功！'
const BUSY = '同时仅可协助一人！'
const NO_HELPS_LEFT = '协助挖宝次数已用完！'

/** A box of somebody else: he helps with it, and takes his part as soon as it is there, or earlier for diamonds. */
export class MemberBoxItem extends familyTreasuresItemTwo<MemberBox> {
  protected override get isUnderWay() {
    return this.box.helperId > 0
  }

  protected describe() {
    return getText('familyTreasuresItemTwo.text3', this.box.ownerName)
  }

  protected getOffer(): Offer {
    if (this.isUnderWay) {
      const { price } = this
      const text = getText(`familyTreasuresItemTwo.text${price > 0 ? 4 : 6}`, price)
      return { text, act: this.claim, price, isLit: price === 0 }
    }
    const { isCanHelpOthers } = gameData.familyTreasuresInfo
    const text = getText('familyTreasuresItemTwo.text9')
    return isCanHelpOthers ? { text, act: this.help } : { text, act: this.help, kind: 'off' }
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
        key: 'familyTreasuresItemTwo',
        what: HELPING,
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
        what: HELPING,
        send: () => facade.familyTreasuresMessageSender.helpWabao(this.box.ownerId, this.box.id),
        button: 'messagebtn',
        onEnd: () => {
          if (!info.isCanHelpOthers) quickTip.show(HELPED)
        },
      })
    }
  }
}
