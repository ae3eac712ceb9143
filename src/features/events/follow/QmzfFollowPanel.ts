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

  /** Updates the player's damage, and also his place: a new ranking has always arrived just before his damage. */
  private updateSelfView() {
    const { damageRankList, selfInfo } = this.model
    this.showOwnRank(describeOwnRank(damageRankList), selfInfo)
  }
}
