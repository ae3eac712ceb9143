import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { FeiXianTemplateInfo } from '../../../data/templates/FeiXianTemplateList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showClaim } from '../../../ui/common/showClaim'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVProgressBar } from '../../../ui/widgets/QVProgressBar'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { GoalReward } from '../openMessages'

/** A goal with the player's progress. Its button claims the reward, or leads to where the player can reach the goal. */
export class FeiXianCommonItem extends QVNode {
  private goal?: FeiXianTemplateInfo

  constructor() {
    super('feiYuCommonItem.ExportJson')
    this.onPressInList({ getBtn__1: this.claimOrGo })
  }

  setData(goal: FeiXianTemplateInfo) {
    this.goal = goal
    const { feiXianInfo } = gameData
    const progress = feiXianInfo.conditionList.get(goal.type) ?? 0
    showItems(this, 'cell', goal.typeAwardList)
    this.find('typeIcon', QVSprite).setFrame(goal.picPath)
    this.setTexts({ contentLabel: goal.content, numLabel: `${progress}/${goal.condition}` })
    this.find('countBar', QVProgressBar).setPercent(feiXianInfo.getPercent(goal))
    showClaim(this, feiXianInfo.getClaimState(goal), {
      button: 'getBtn__1',
      stamp: 'hasGetFlag',
      unearned: getText('AwardZhanChangPanel.text6'),
    })
  }

  private claimOrGo() {
    const { goal } = this
    if (!goal) return
    if (gameData.feiXianInfo.getClaimState(goal) !== 'ready') {
      facade.triggerManager.handlerList(goal.deploy)
      return
    }
    const send = () => facade.selfDataMessageSender.sendFeiXianGetAward(GoalReward.oneGoal, goal.type)
    sendOnce(this, { requestId: `goal of the week ${goal.type}`, send, button: 'getBtn__1' })
  }
}
