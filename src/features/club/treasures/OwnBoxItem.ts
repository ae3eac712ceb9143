import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { sendOnce } from '../../../ui/common/sendOnce'
import type { OwnBox } from '../FamilyTreasuresInfo'
import { HELPED_OWNER_FACTOR } from '../treasureRules'
import { type BoxButton, familyTreasuresItemTwo } from './familyTreasuresItemTwo'
import { requireClub } from './treasureRows'

const INVITATION_SENT = '发送邀请成功！'
const INVITED_RECENTLY = '邀请协助冷却中！'

/** One of the player's own boxes. He can ask the club for help with it, and claims it when it is dug out. */
export class OwnBoxItem extends familyTreasuresItemTwo<OwnBox> {
  protected override get rewardFactor() {
    return this.hasHelper ? HELPED_OWNER_FACTOR : 1
  }

  protected describePlayers() {
    return this.hasHelper
      ? getText('familyTreasuresItemTwo.text1', this.box.helperName)
      : getText('familyTreasuresItemTwo.text7')
  }

  protected getButton(): BoxButton {
    const claimText = getText('familyTreasuresItemTwo.text6')
    if (this.timeLeft === 0) return { text: claimText, onPress: this.claim, isLit: true }
    if (this.hasHelper) return { text: claimText, look: 'disabled' }
    const { helpCooldown } = this
    if (helpCooldown > 0) {
      return { text: gameData.serverTime.secondsToDateString(helpCooldown), look: 'disabled' }
    }
    const inviteText = getText('familyTreasuresItemTwo.text8')
    return { text: inviteText, look: 'invite', onPress: this.askForHelp, isLit: true }
  }

  private get hasHelper() {
    return this.box.helperName !== ''
  }

  /** Seconds until the player can ask for help again. */
  private get helpCooldown() {
    return this.box.nextHelpTime - gameData.serverTime.getSystemTimeSec()
  }

  private claim() {
    const { id } = this.box
    sendOnce(this, {
      requestId: `box ${id}`,
      send: () => facade.familyTreasuresMessageSender.getAward(id),
      button: 'messagebtn',
    })
  }

  private askForHelp() {
    if (!requireClub(this)) return
    const { quickTip } = facade.tipsManager
    if (this.helpCooldown > 0) {
      quickTip.show(INVITED_RECENTLY)
      return
    }
    const { id, nextHelpTime } = this.box
    sendOnce(this, {
      requestId: `help with ${id}`,
      send: () => facade.familyTreasuresMessageSender.forHelp(id),
      button: 'messagebtn',
      onEnd: () => {
        if (hasLaterHelpTime(id, nextHelpTime)) quickTip.show(INVITATION_SENT)
      },
    })
  }
}

/** Whether the server has accepted the request for help with a box: only then has its `nextHelpTime` changed. */
function hasLaterHelpTime(boxId: number, previousTime: number) {
  const box = gameData.familyTreasuresInfo.ownBoxes.find(({ id }) => id === boxId)
  return box !== undefined && box.nextHelpTime > previousTime
}
