import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { pay } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { MemberBox } from '../FamilyTreasuresInfo'
import { getEarlyPrice } from '../treasureRules'
import { type BoxButton, familyTreasuresItemTwo } from './familyTreasuresItemTwo'

/** All boxes share this request id, because a player can only help with one box at a time. */
const HELP_REQUEST_ID = 'help'
const HELP_STARTED = '协助挖宝成功！'
const ALREADY_HELPING = '同时仅可协助一人！'
const NO_HELPS_LEFT = '协助挖宝次数已用完！'

/**
 * A box of another member. The player can help with it. He claims his reward when the box is dug out, or earlier for
 * diamonds.
 */
export class MemberBoxItem extends familyTreasuresItemTwo<MemberBox> {
  protected override get isCountingDown() {
    return this.isHelping
  }

  protected describePlayers() {
    return getText('familyTreasuresItemTwo.text3', this.box.ownerName)
  }

  protected getButton(): BoxButton {
    return this.isHelping ? this.getClaimButton() : this.getHelpButton()
  }

  private getClaimButton(): BoxButton {
    const { price } = this
    return price > 0
      ? { text: getText('familyTreasuresItemTwo.text4', price), onPress: this.claim, hasPrice: true }
      : { text: getText('familyTreasuresItemTwo.text6'), onPress: this.claim, isLit: true }
  }

  /** If the player already helps with another box, the button looks disabled, but a press shows the reason. */
  private getHelpButton(): BoxButton {
    const { canHelpOthers } = gameData.familyTreasuresInfo
    return {
      text: getText('familyTreasuresItemTwo.text9'),
      look: canHelpOthers ? 'normal' : 'disabled',
      onPress: this.help,
    }
  }

  private get isHelping() {
    return this.box.helperId > 0
  }

  /** The price for claiming the reward now, in diamonds. */
  private get price() {
    const { familyTreasuresBoxTemplateList: boxes } = gameData.allTemplates
    const pricePerTenMinutes = boxes.getBoxInfoById(this.box.templateId)?.cost_per_10 ?? 0
    return getEarlyPrice(this.timeLeft, pricePerTenMinutes)
  }

  private claim() {
    const { id } = this.box
    pay(this, () => {
      const showsOtherBox = this.box.id !== id
      if (showsOtherBox) return null
      const { price } = this
      return {
        price,
        question: getText('familyTreasuresItemTwo.text5', price),
        noAlertKey: 'familyTreasuresItemTwo',
        requestId: HELP_REQUEST_ID,
        send: () => facade.familyTreasuresMessageSender.getHelpAward(),
        button: 'messagebtn',
      }
    })
  }

  private help() {
    const { familyTreasuresInfo } = gameData
    const { quickTip } = facade.tipsManager
    if (!familyTreasuresInfo.canHelpOthers) quickTip.show(ALREADY_HELPING)
    else if (familyTreasuresInfo.helpsLeft <= 0) quickTip.show(NO_HELPS_LEFT)
    else this.requestToHelp()
  }

  private requestToHelp() {
    const { ownerId, id } = this.box
    sendOnce(this, {
      requestId: HELP_REQUEST_ID,
      send: () => facade.familyTreasuresMessageSender.helpWabao(ownerId, id),
      button: 'messagebtn',
      // The button then claims the reward for diamonds.
      ignoresDoubleTap: true,
      onEnd: () => {
        const isHelping = !gameData.familyTreasuresInfo.canHelpOthers
        if (isHelping) facade.tipsManager.quickTip.show(HELP_STARTED)
      },
    })
  }
}
