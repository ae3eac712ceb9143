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

/** Shown in the layers of the war of gods: who carries the most holy swords, and a button back to the trial. */
export class WuShenFollowPanel extends FollowPanel {
  private readonly model = gameData.warDatas.wuShenInfo
  private readonly ranks: RowList<WuShenRankInfo, ScoreRankItem>
  private shownCount = 0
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
    const { currentMission, list, selfInfo } = this.model
    const name = LAYER_NAMES[currentMission]
    if (name) this.setTexts({ titleLabel: name })
    const best = list.slice(0, SHOWN_PLACES)
    this.ranks.show(best, { fromStart: best.length !== this.shownCount })
    this.shownCount = best.length
    if (!selfInfo) return
    const { rank, nick, score } = selfInfo
    this.setTexts({ myRankLabel: rank, myNameLabel: nick, myScoreLabel: score })
    if (score === this.swordCount) return
    facade.tipsManager.quickTip.show(score < this.swordCount ? '丢失一把圣剑' : '得到一把圣剑')
    this.swordCount = score
  }

  private askToLeave() {
    ask(this, {
      text: '返回[0xff0000]【试炼层】[-]将会掉落你携带的全部圣剑！你确定要离开吗？',
      yes: () => this.controller.warMessageSender.sendWuShenEnter(0, TRIAL_LAYER),
    })
  }
}
