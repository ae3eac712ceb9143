import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ask } from '../../../ui/common/ask'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import { RowList } from '../../../ui/common/RowList'
import { ScoreRankItem } from '../../../ui/common/ScoreRankItem'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import type { WuShenRankInfo } from '../eventMessages'
import { LAYER_NAMES } from './warGods'

const SHOWN_PLACES = 10
const TRIAL_LAYER = 1
/** Sent in place of an award id: the player needs no award to go back to the trial. */
const NO_AWARD = 0

/** Shown in the layers of the war of gods: who carries the most holy swords, and a button back to the trial. */
export class WuShenFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.wuShenInfo
  private readonly ranks: RowList<WuShenRankInfo, ScoreRankItem>
  /** The number of rows in the ranking. */
  private shownRowCount = 0
  /** How many holy swords the player carries. */
  private swordCount = 0

  constructor(private readonly controller: ScenePanelController) {
    super('hdWuShenFollowPanel.ExportJson')
    this.ranks = new RowList(this, 'rankPanel', {
      make: () => new ScoreRankItem(),
      fill: (row, { nick, score }, i) => row.setData({ rank: i + 1, nick, score }),
    })
    this.onPress({ backBtn: this.askToLeave })
    this.follow(this.model, EventNames.war_wushen_info, this.updateInfo)
    this.own({ dispose: () => this.model.changeLayerClear() })
    this.updateInfo()
  }

  private updateInfo() {
    const { currentMission: layer, list, selfInfo } = this.model
    const layerName = LAYER_NAMES[layer]
    if (layerName) this.setTexts({ titleLabel: layerName })
    this.showRanks(list.slice(0, SHOWN_PLACES))
    if (!selfInfo) return
    const { rank, nick, score: swords } = selfInfo
    this.setTexts({ myRankLabel: rank, myNameLabel: nick, myScoreLabel: swords })
    this.showSwordChangeTip(swords)
  }

  /** If the number of rows has changed, the list scrolls back to its start. */
  private showRanks(best: readonly WuShenRankInfo[]) {
    this.ranks.show(best, { fromStart: best.length !== this.shownRowCount })
    this.shownRowCount = best.length
  }

  private showSwordChangeTip(swords: number) {
    const { quickTip } = facade.tipsManager
    if (swords > this.swordCount) quickTip.show('得到一把圣剑')
    if (swords < this.swordCount) quickTip.show('丢失一把圣剑')
    this.swordCount = swords
  }

  private askToLeave() {
    ask(this, {
      text: '返回[0xff0000]【试炼层】[-]将会掉落你携带的全部圣剑！你确定要离开吗？',
      yes: () => this.controller.warMessageSender.sendWuShenEnter(NO_AWARD, TRIAL_LAYER),
    })
  }
}
