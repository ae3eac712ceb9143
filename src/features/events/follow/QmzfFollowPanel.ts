import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { DamageFollowPanel, writeOwnPlace } from '../../../ui/common/DamageFollowPanel'

const WINNERS = 5

/** Who hurt the boss of the people most. */
export class QmzfFollowPanel extends DamageFollowPanel {
  private readonly model = gameData.warDatas.qmzfInfo

  constructor() {
    super('征讨BOSS', WINNERS)
    this.follow(this.model, EventNames.rankHurtUpdate, this.updateView)
    this.follow(this.model, EventNames.self_hurtUpdate, this.updateSelfView)
    this.updateView()
    this.updateSelfView()
  }

  private updateView() {
    this.showRanks(this.model.damageRankList)
  }

  /** The place follows the own damage, which comes behind the ranking. */
  private updateSelfView() {
    const { damageRankList, selfInfo } = this.model
    this.showOwn(writeOwnPlace(damageRankList), selfInfo)
  }
}
