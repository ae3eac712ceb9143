import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { OpenActivityTemplateInfo } from '../../../data/templates/OpenActivityTemplateList'
import { RowList } from '../../../ui/common/RowList'
import type { RankItemInfo } from '../../rank/rankRecords'
import { advanceRaces } from '../advanceRaces'
import { ClaimOrder } from '../ClaimOrder'
import { OpenRankItem } from './OpenRankItem'
import { RaceView } from './RaceView'

/** Today's star race: every player whose companion has enough stars can claim the reward of a goal. */
export class OpenRankView extends RaceView {
  private readonly goals: readonly OpenActivityTemplateInfo[]
  private readonly rows = new RowList(this, 'listView', {
    make: () => new OpenRankItem(),
    fill: (row, goal: OpenActivityTemplateInfo) => row.setData(goal),
    id: goal => goal.id,
    gap: 5,
  })
  private readonly order = new ClaimOrder((goal: OpenActivityTemplateInfo) =>
    gameData.openInfo.getRaceClaimState(goal),
  )

  constructor(showType: number) {
    super(advanceRaces[showType]!.rankType)
    this.goals = gameData.openInfo.getInfoByShowType(showType)
    this.follow(gameData.openInfo, EventNames.playerInfo_selfInfo_Update, this.reflashItem)
    this.initView()
  }

  /** Shows the time until midnight, when the race ends, and the goals. */
  initView() {
    this.countDown('timeLabel', gameData.serverTime.getSecondsLeftToday())
    this.rows.show(this.order.sort(this.goals))
  }

  /** Called with the id of each reward that the player has claimed, in any race. */
  private reflashItem(rewardId?: number) {
    const isInThisRace = this.goals.some(({ id }) => id === rewardId)
    if (isInThisRace) this.initView()
  }

  protected override describeLeader({ userName, otherFight }: RankItemInfo) {
    return { name: userName, value: otherFight }
  }
}
