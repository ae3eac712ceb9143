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
const NO_RESETS_LEFT = 'ClubExpeditionRestItem.text10'
const CLUB_TOO_POOR = 'ClubBossView.text7'

/**
 * A row for one difficulty of the next expedition, with a button that shows the price. If the club is too weak, the row
 * shows the combat power that the members need instead of the button.
 */
export class ClubExpeditionRestItem extends QVNode {
  private readonly difficulty: Difficulty
  private readonly copy: CopyTemplateInfo | undefined

  constructor(
    /** Index of the difficulty in `difficulties`. */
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
    const isStrongEnough = fight >= (this.copy?.clubFight ?? 0)
    const isRichEnough = wealth >= cost
    this.reveal(isStrongEnough, 'btnLayer')
    this.reveal(!isStrongEnough, 'tipLayer')
    const priceColor = isRichEnough ? ColorType.getColorByQuality(0) : ColorType.red
    this.setTexts({ 'btnLayer/spentNum': [getText('ClubExpeditionRestItem.text2', cost), priceColor] })
  }

  private reset() {
    const { bossExpeditionRestNum, wealth } = gameData.clubInfo
    const { quickTip } = facade.tipsManager
    if (bossExpeditionRestNum === 0) quickTip.show(getText(NO_RESETS_LEFT))
    else if (wealth < this.difficulty.cost) quickTip.show(getText(CLUB_TOO_POOR))
    else if (this.copy) this.askToResetExpedition(this.copy)
  }

  private askToResetExpedition({ id, name }: CopyTemplateInfo) {
    ask(this, {
      text: getText('ClubExpeditionRestItem.text11', this.difficulty.cost, name),
      yes: () => {
        sendOnce(this, {
          requestId: `expedition ${id}`,
          send: () => facade.clubMessageSender.sendClubExpeditionRest(id),
        })
        this.controller.hideClubExpeditionRestView()
      },
    })
  }
}
