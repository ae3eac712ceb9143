import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { RankAwardTemplateInfo } from '../../../data/templates/RankAwardTemplateList'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { RowList } from '../../../ui/common/RowList'
import { SceneTipItemView } from '../../../ui/tips/SceneTipItemView'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { listOwnAwards } from '../listOwnAwards'
import { WuShenBossFollowItem } from './WuShenBossFollowItem'

const AWARDS = 21
const HELP = 10094
/** Above the lower edge of the screen, and above the chat. */
const TIP_Y = 205

/** The trial of the gods of war: orders open boxes, and three boxes open the way up. */
export class WuShenBossFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.wuShenInfo
  private readonly boxes: RowList<RankAwardTemplateInfo, WuShenBossFollowItem>
  private readonly goal: number
  private tip: SceneTipItemView | null = null

  constructor(controller: ScenePanelController) {
    super('hdWuShenBossFollowPanel.ExportJson')
    this.setTexts({ titleLabel: '试炼层', tipsLabel: '领完三档奖励后可前往武神层' })
    const { descriptTable, tipsManager } = facade
    this.onPress({
      tipsBtn: () => tipsManager.showStringTip(descriptTable.getDescript(HELP)),
    })
    const own = listOwnAwards(AWARDS)
    this.goal = own[0]?.exCondition[0] ?? Number.POSITIVE_INFINITY
    this.boxes = new RowList(this, 'itemList', {
      make: row => new WuShenBossFollowItem(controller, row),
      id: ({ id }) => id,
    })
    this.boxes.show(own)
    this.follow(this.model, EventNames.war_wushen_hurtInfo, this.infoUpdateHandler)
    this.infoUpdateHandler()
  }

  private infoUpdateHandler() {
    const { selfHurt, hasAwardList, hasNumsList } = this.model
    for (const row of this.boxes.getRows()) row.setData(selfHurt, hasAwardList, hasNumsList)
    if (selfHurt > this.goal && !this.tip) this.showEnd()
  }

  private showEnd() {
    const { winWidth } = gameData
    this.tip = this.own(new SceneTipItemView())
    this.tip.setString('你已完成试炼层所有目标，请前往武神层争夺武神霸主！')
    this.tip.setPosition(winWidth / 2, TIP_Y)
    // Below every window.
    facade.layerManager.mainMenuLayer.addChild(this.tip)
  }
}
