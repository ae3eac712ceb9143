import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { DamageFollowPanel, describeOwnRank } from '../../../ui/common/DamageFollowPanel'

const REWARDED_PLACES = 5

/** Shown in the fight against the people's boss: the damage ranking. */
export class QmzfFollowPanel extends DamageFollowPanel {
  private readonly model = gameData.warDatas.qmzfInfo

  constructor() {
    super('征讨BOSS', REWARDED_PLACES)
    this.follow(this.model, EventNames.rankHurtUpdate, this.updateView)
    this.follow(this.model, EventNames.self_hurtUpdate, this.updateSelfView)
    this.updateView()
    this.updateSelfView()
  }

  private updateView() {
    this.showRanks(this.model.damageRankList)
  }

  /** Also updates the player's place, since his own damage always arrives after the ranking. */
  private updateSelfView() {
    const { damageRankList, selfInfo } = this.model
    this.showOwnRank(describeOwnRank(damageRankList), selfInfo)
  }
}
