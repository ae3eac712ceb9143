import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { type RankAwardTemplateInfo, RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { RowList } from '../../../ui/common/RowList'
import { SceneTipItemView } from '../../../ui/tips/SceneTipItemView'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { listOwnAwards } from '../listOwnAwards'
import { WuShenBossFollowItem } from './WuShenBossFollowItem'

const HELP_TEXT_ID = 10094
/** Above the lower edge of the screen, so that the tip does not cover the chat. */
const TIP_Y = 205

/**
 * Shown in the trial of the war of gods (武神争霸). The player's score opens three boxes. When he has claimed them, he can
 * go to the layers above.
 */
export class WuShenBossFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.wuShenInfo
  private readonly boxes: RowList<RankAwardTemplateInfo, WuShenBossFollowItem>
  /** With more than this score, the player has completed the trial. */
  private readonly goalScore: number
  private tip: SceneTipItemView | null = null

  constructor(controller: ScenePanelController) {
    super('hdWuShenBossFollowPanel.ExportJson')
    this.setTexts({ titleLabel: '试炼层', tipsLabel: '领完三档奖励后可前往武神层' })
    this.onPress({ tipsBtn: this.showHelp })
    const awards = listOwnAwards(RankAwardType.warGodsTrial)
    // The first box in the table needs the highest score.
    this.goalScore = awards[0]?.exCondition[0] ?? Number.POSITIVE_INFINITY
    this.boxes = new RowList(this, 'itemList', {
      make: row => new WuShenBossFollowItem(controller, row),
      id: ({ id }) => id,
    })
    this.boxes.show(awards)
    this.follow(this.model, EventNames.war_wushen_hurtInfo, this.infoUpdateHandler)
    this.infoUpdateHandler()
  }

  private showHelp() {
    facade.tipsManager.showStringTip(facade.descriptTable.getDescript(HELP_TEXT_ID))
  }

  private infoUpdateHandler() {
    const { selfHurt, hasAwardList, hasNumsList } = this.model
    for (const row of this.boxes.getRows()) row.setData(selfHurt, hasAwardList, hasNumsList)
    if (selfHurt > this.goalScore && !this.tip) this.showTrialCompletedTip()
  }

  private showTrialCompletedTip() {
    const { winWidth } = gameData
    this.tip = this.own(new SceneTipItemView())
    this.tip.setString('你已完成试炼层所有目标，请前往武神层争夺武神霸主！')
    this.tip.setPosition(winWidth / 2, TIP_Y)
    // Windows cover the main menu's layer, and so the tip as well.
    facade.layerManager.mainMenuLayer.addChild(this.tip)
  }
}
