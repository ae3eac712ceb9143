import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { ClubTreeAwardTemplateInfo } from '../../../data/templates/ClubTreeAwardTemplateList'
import { AwardBoxes } from '../../../ui/common/AwardBoxes'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVNode } from '../../../ui/widgets/QVNode'
import { GROWTH_PER_NECTAR } from '../clubRules'

/** The god tree of the club: all members water it, and each of them can claim the rewards when it has grown. */
export class ClubGodTreeView extends QVNode {
  private readonly boxes = new AwardBoxes(this, {
    requestId: 'fruit',
    caption: 'rate#',
    bar: 'loadingBar',
    due: ({ need }) => `${this.getPercent(need)}%`,
    title: ({ need }) => getText('ClubGodTreeView.text6', this.getPercent(need)),
    claim: ({ id }) => facade.clubMessageSender.sendClubGodTreeGetAward(id),
  })
  /** Nectar that the player had before watering, until the result was shown; otherwise 0. */
  private nectarBefore = 0

  constructor() {
    super('clubGodTreeView.ExportJson')
    const { clubInfo, itemInfoList } = gameData
    this.showPicture('bg', 'outPic/league_tree.png')
    this.setTexts({
      tipsLabel1: getText('ClubGodTreeView.text1'),
      tipsLabel2: getText('ClubGodTreeView.text2'),
    })
    this.onPress({ upBtn__1: this.water })
    this.follow(clubInfo, EventNames.club_info_update, this.initView)
    this.follow(clubInfo, EventNames.club_myData_update, this.initView)
    this.follow(itemInfoList, EventNames.common_itemCountUpdate, this.updateCountView)
    this.initView()
    this.updateCountView()
  }

  private initView() {
    const { godTreeNum, godTreeAwardList } = gameData.clubInfo
    const percent = Math.min(100, Math.max(0, this.getPercent(godTreeNum)))
    this.setTexts({ delLabel: getText('ClubGodTreeView.text3', percent) })
    const boxes = this.rewardRows.map(({ id, value, items }) => ({
      id,
      need: value,
      awards: items.map(([templateId, count]) => ({ templateId: templateId!, count: count! })),
      isClaimed: godTreeAwardList.has(id),
    }))
    this.boxes.show(boxes, godTreeNum, percent)
    this.showWateringResult()
  }

  private updateCountView() {
    this.setTexts({ numLabel: getText('ClubGodTreeView.text4', countNectar()) })
  }

  private get rewardRows(): readonly ClubTreeAwardTemplateInfo[] {
    return [...gameData.allTemplates.clubTreeAwardTemplateList.list.values()]
  }

  private get fullGrowth() {
    return Math.max(1, ...this.rewardRows.map(({ value }) => value))
  }

  private getPercent(growth: number) {
    return Math.floor((growth / this.fullGrowth) * 100)
  }

  private water() {
    const { quickTip } = facade.tipsManager
    const missing = this.fullGrowth - gameData.clubInfo.godTreeNum
    const count = countNectar()
    if (missing <= 0) quickTip.show(getText('ClubGodTreeView.text8'))
    else if (count === 0) quickTip.show(getText('ClubGodTreeView.text7'))
    else {
      const send = () => {
        this.nectarBefore = count
        facade.clubMessageSender.sendClubGodTreeUp(Math.min(missing, count))
      }
      // If another member has filled the tree in the meantime, there is no result to show.
      sendOnce(this, {
        requestId: 'god tree',
        send,
        button: 'upBtn__1',
        onEnd: () => {
          this.nectarBefore = 0
        },
      })
    }
  }

  /** Shows how much the tree has grown. The bag tells how many drops were used. */
  private showWateringResult() {
    const used = this.nectarBefore - countNectar()
    if (this.nectarBefore === 0 || used <= 0) return
    this.nectarBefore = 0
    facade.tipsManager.quickTip.show(getText('ClubExpeditionRestItem.text12', used, used * GROWTH_PER_NECTAR))
  }
}

function countNectar() {
  return gameData.itemInfoList.getCountByCategoryId(CategoryType.XIANLU)
}
