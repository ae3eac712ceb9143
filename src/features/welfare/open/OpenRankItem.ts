import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import type { OpenActivityTemplateInfo } from '../../../data/templates/OpenActivityTemplateList'
import { sendOnce } from '../../../ui/common/sendOnce'
import { showClaim } from '../../../ui/common/showClaim'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { advanceRaces, openCompanionUpgrade } from '../advanceRaces'

/** A goal of a star race. Its button claims the reward, or leads to where the player can gain the stars. */
export class OpenRankItem extends QVNode {
  private goal?: OpenActivityTemplateInfo

  constructor() {
    super('openRankItem.ExportJson')
    this.setTexts({ wordLabel: '奖励' })
    this.reveal(false, 'tipLabel')
    this.onPressInList({ getBtn: this.claimOrGo })
  }

  setData(goal: OpenActivityTemplateInfo) {
    this.goal = goal
    const { advanceTemplateList } = gameData.allTemplates
    const requiredStars = goal.conditionList[0]?.[0] ?? 0
    const stage = NameType.getChineseNumber2(advanceTemplateList.getStageByStar(requiredStars))
    const starOfStage = advanceTemplateList.getCurrentStar(requiredStars)
    this.setTexts({ rankLabel: getText('OpenPanel.text12', stage, starOfStage) })
    showItems(this, 'cell', goal.awardList)
    showClaim(this, gameData.openInfo.getRaceClaimState(goal), {
      button: 'getBtn',
      stamp: 'hasFlag',
      unearned: '前 往',
    })
  }

  /** Checks the goal again, since the player may have gained stars after the row was drawn. */
  private claimOrGo() {
    const { goal } = this
    if (!goal) return
    if (gameData.openInfo.getRaceClaimState(goal) === 'unearned') {
      openCompanionUpgrade(advanceRaces[goal.showType]!.advanceType)
      return
    }
    const send = () => facade.selfDataMessageSender.sendOpenAwardGet(goal.id)
    sendOnce(this, { requestId: `rank goal ${goal.id}`, send, button: 'getBtn' })
  }
}
