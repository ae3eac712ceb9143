import { facade, gameData } from '../../../core/roots'
import { CategoryType } from '../../../data/CategoryType'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { ClubTreeAwardTemplateInfo } from '../../../data/templates/ClubTreeAwardTemplateList'
import { AwardBoxes } from '../../../ui/common/AwardBoxes'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVNode } from '../../../ui/widgets/QVNode'
import { GROWTH_PER_NECTAR } from '../clubRules'

const NO_NECTAR = 'ClubGodTreeView.text7'
const FULLY_GROWN = 'ClubGodTreeView.text8'
/** Text key: "{0} drops of nectar were used, the tree has grown by {1}". */
const WATERED_TEXT = 'ClubExpeditionRestItem.text12'

/**
 * The page with the club's god tree (神树). All members water it with nectar. The more it has grown today, the more
 * rewards each of them can claim.
 */
export class ClubGodTreeView extends QVNode {
  private readonly rewardBoxes = new AwardBoxes(this, {
    requestId: 'fruit',
    caption: 'rate#',
    bar: 'loadingBar',
    due: ({ need }) => `${this.getPercent(need)}%`,
    title: ({ need }) => getText('ClubGodTreeView.text6', this.getPercent(need)),
    claim: ({ id }) => facade.clubMessageSender.sendClubGodTreeGetAward(id),
  })
  /** How much nectar the player had before he watered the tree; 0 after the result was shown. */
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
    const boxes = this.rewardRows.map(({ id, value: neededGrowth, items }) => ({
      id,
      need: neededGrowth,
      awards: items.map(([templateId = 0, count = 0]) => ({ templateId, count })),
      isClaimed: godTreeAwardList.has(id),
    }))
    this.rewardBoxes.show(boxes, godTreeNum, percent)
    this.showWateringResult()
  }

  private updateCountView() {
    this.setTexts({ numLabel: getText('ClubGodTreeView.text4', countNectar()) })
  }

  private get rewardRows(): readonly ClubTreeAwardTemplateInfo[] {
    return [...gameData.allTemplates.clubTreeAwardTemplateList.list.values()]
  }

  /** The growth that the last reward needs. */
  private get fullGrowth() {
    return Math.max(1, ...this.rewardRows.map(({ value }) => value))
  }

  private getPercent(growth: number) {
    return Math.floor((growth / this.fullGrowth) * 100)
  }

  private water() {
    const { quickTip } = facade.tipsManager
    const missingGrowth = this.fullGrowth - gameData.clubInfo.godTreeNum
    const nectar = countNectar()
    if (missingGrowth <= 0) quickTip.show(getText(FULLY_GROWN))
    else if (nectar === 0) quickTip.show(getText(NO_NECTAR))
    else this.requestWatering(nectar, missingGrowth)
  }

  /** Offers more nectar than necessary: a drop adds more than 1 to the growth, and the server takes what it needs. */
  private requestWatering(nectar: number, missingGrowth: number) {
    sendOnce(this, {
      requestId: 'god tree',
      button: 'upBtn__1',
      send: () => {
        this.nectarBefore = nectar
        facade.clubMessageSender.sendClubGodTreeUp(Math.min(nectar, missingGrowth))
      },
      onEnd: () => {
        // Another member may have filled the tree first. Then no nectar was used, and there is no result to show.
        this.nectarBefore = 0
      },
    })
  }

  /** After the player has watered the tree, shows how much nectar was used and how much the tree has grown. */
  private showWateringResult() {
    if (this.nectarBefore === 0) return
    const usedNectar = this.nectarBefore - countNectar()
    if (usedNectar <= 0) return
    this.nectarBefore = 0
    facade.tipsManager.quickTip.show(getText(WATERED_TEXT, usedNectar, usedNectar * GROWTH_PER_NECTAR))
  }
}

function countNectar() {
  return gameData.itemInfoList.getCountByCategoryId(CategoryType.XIANLU)
}
