import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { type PodiumNames, showPodium } from '../../../ui/common/showFigure'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { WuShenHurtRankInfo } from '../eventMessages'
import { checkCanLeaveTrial, getLayerByAwardLevel, LAYER_NAMES } from './warGods'

const PODIUM_PLACES = [1, 2, 3]
const PODIUM: PodiumNames = {
  name: 'nameLabel#',
  value: 'combatLabel#',
  figure: 'characterLayer#',
  marks: ['combatImg#'],
}
const FIGURE_Y = 18

/** The best players of a layer in the war of gods, with a button to go there. */
export class WuShenBossRankPanel extends QVPanel {
  private readonly model = gameData.warDatas.wuShenInfo
  private readonly layer: number

  /** `level` is the number of the layer in the award table, where 1 is heaven. */
  constructor(
    private readonly controller: ScenePanelController,
    level: number,
    private readonly awardId: number,
  ) {
    super('hdWuShenRankPanel.ExportJson', { mask: 160, closesWithMap: true, closesOnTouchOutside: true })
    this.layer = getLayerByAwardLevel(level)
    this.showPicture('backGround', 'outPic/ui_fightPlaceBg1.png')
    this.setTexts({
      titleLabel: LAYER_NAMES[this.layer],
      currentNumsLabel: '当前房间人数：0人',
      tipsLabel: '注：房间排名前十名可获得额外奖励（武神层越高奖励越丰厚）',
    })
    this.showWinners([])
    this.onPress({ closeBtn: this.dispose, goBtn: this.enterShownLayer })
    this.follow(this.model, EventNames.war_wushen_rankInfo, this.setRankInfo)
    controller.warMessageSender.sendWuShenGetRankInfo(this.layer)
  }

  private setRankInfo() {
    const { currentRoomNums, rankInfoList } = this.model
    this.setTexts({ currentNumsLabel: `当前房间人数：${currentRoomNums}人` })
    this.showWinners(PODIUM_PLACES.map(place => rankInfoList.get(place)))
  }

  private showWinners(rows: readonly (WuShenHurtRankInfo | undefined)[]) {
    const winners = rows.map(row => row && { name: row.nick, value: row.combat, player: row.playerInfo })
    showPodium(this, winners, PODIUM, { y: FIGURE_Y })
  }

  private enterShownLayer() {
    if (!checkCanLeaveTrial()) return
    this.controller.warMessageSender.sendWuShenEnter(this.awardId, this.layer)
    this.dispose()
  }
}
