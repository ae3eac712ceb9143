import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import type { CopyTemplateInfo } from '../../../data/templates/CopyTemplateList'
import { ask } from '../../../ui/common/ask'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVNode } from '../../../ui/widgets/QVNode'
import { type Difficulty, difficulties } from '../difficulties'
import type { ClubController } from '../window/ClubController'

const TEN_THOUSAND = 10_000

/** A difficulty in the list: with its price, or with the necessary combat power if the club is too weak. */
export class ClubExpeditionRestItem extends QVNode {
  private readonly difficulty: Difficulty
  private readonly copy: CopyTemplateInfo | undefined

  constructor(
    index: number,
    private readonly controller: ClubController,
  ) {
    super('clubExpeditionRestItem.ExportJson')
    const { copyTemplateList } = gameData.allTemplates
    this.difficulty = difficulties[index]!
    this.copy = copyTemplateList.getCopy(copyTemplateList.clubExpeditionCopyList[index]!)
    const { name, awardPercent, fight } = this.difficulty
    this.showPicture('typeImg', `outPic/clubExpeditionBgHard${index + 1}.png`)
    this.setTexts({
      typeDel: `难度：${name}`,
      awardLabel: getText('ClubExpeditionRestItem.text5', awardPercent),
      'btnLayer/OKBtn__1': getText('ClubExpeditionRestItem.text4'),
      'tipLayer/label1': getText('ClubExpeditionRestItem.text1'),
      'tipLayer/label3': getText('ClubExpeditionRestItem.text3', fight / TEN_THOUSAND),
    })
    this.onPressInList({ 'btnLayer/OKBtn__1': this.reset })
  }

  initView() {
    const { fight, wealth } = gameData.clubInfo
    const { cost } = this.difficulty
    const isStrong = fight >= (this.copy?.clubFight ?? 0)
    this.reveal(isStrong, 'btnLayer')
    this.reveal(!isStrong, 'tipLayer')
    const color = wealth >= cost ? ColorType.getColorByQuality(0) : ColorType.red
    this.setTexts({ 'btnLayer/spentNum': [getText('ClubExpeditionRestItem.text2', cost), color] })
  }

  private reset() {
    const { bossExpeditionRestNum, wealth } = gameData.clubInfo
    const { quickTip } = facade.tipsManager
    const { copy, difficulty } = this
    if (bossExpeditionRestNum === 0) quickTip.show(getText('ClubExpeditionRestItem.text10'))
    else if (wealth < difficulty.cost) quickTip.show(getText('ClubBossView.text7'))
    else if (copy) {
      ask(this, {
        text: getText('ClubExpeditionRestItem.text11', difficulty.cost, copy.name),
        yes: () => {
          const send = () => facade.clubMessageSender.sendClubExpeditionRest(copy.id)
          sendOnce(this, { requestId: `expedition ${copy.id}`, send })
          this.controller.hideClubExpeditionRestView()
        },
      })
    }
  }
}
