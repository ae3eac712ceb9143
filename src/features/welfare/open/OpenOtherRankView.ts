import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { RankType } from '../../rank/rankings'
import type { RankItemInfo } from '../../rank/rankRecords'
import { RaceView } from './RaceView'

const CLUB_RACE = 10
const COMBAT_POWER_RACE = 11
const ATLAS_RACE = 12
/** The races with rewards for certain ranks: the ranking of each, by the `showType` of its table row. */
export const rankRaces: Readonly<Record<number, number>> = {
  [CLUB_RACE]: RankType.club,
  [COMBAT_POWER_RACE]: RankType.xianWei,
  [ATLAS_RACE]: RankType.check,
}

/** The races have two phases. Each pays its rewards after its last day. */
const FIRST_RACE_PHASE = { lastDay: 3, tipKey: 'OpenPanel.text5' }
const SECOND_RACE_PHASE = { lastDay: 7, tipKey: 'OpenPanel.text6' }
const CLUB_CAPTION = { frame: 'flag/ui_strengthFlag.png', scale: 1.25 }

/** A race with rewards for certain ranks, which are sent by mail. */
export class OpenOtherRankView extends RaceView {
  constructor(private readonly showType: number) {
    super(rankRaces[showType]!)
    if (showType === CLUB_RACE) this.enlargeCaptions()
    this.setCountDownTime()
    const [race] = gameData.openInfo.getInfoByShowType(showType)
    const rows = new RowList(this, 'listView', {
      make: (range: readonly number[], i) => new OpenOtherRankItem(range, race?.awardGroups[i] ?? []),
      gap: 5,
    })
    rows.show(race?.conditionList ?? [])
  }

  /** Shows the present phase and the time until its end. */
  setCountDownTime() {
    const { serverTime, openServerTime } = gameData
    const isFirstPhase = serverTime.getOpenDayByCurrentTime() <= FIRST_RACE_PHASE.lastDay
    const { lastDay, tipKey } = isFirstPhase ? FIRST_RACE_PHASE : SECOND_RACE_PHASE
    const end = openServerTime + lastDay * serverTime.secondsOfDay
    this.countDown('timeLabel', end - serverTime.getSystemTimeSec())
    this.setTexts({ tipsLabel: getText(tipKey) })
  }

  /** Shows the caption 战力 (combat power) larger than for the other races. */
  private enlargeCaptions() {
    for (const rank of [1, 2, 3]) {
      const caption = this.find(`fightImg${rank}`, QVSprite)
      caption.setFrame(CLUB_CAPTION.frame)
      caption.setScale(CLUB_CAPTION.scale)
    }
  }

  protected override describeLeader({ clubName, userName, otherFight, fightValue }: RankItemInfo) {
    if (this.showType === CLUB_RACE) return { name: clubName, value: otherFight }
    return { name: userName, value: fightValue }
  }
}

/** A range of ranks, and the rewards for each of them. */
export class OpenOtherRankItem extends QVNode {
  constructor([first = 1, last = first]: readonly number[], rewards: readonly number[][]) {
    super('openRankItem.ExportJson')
    const isOneRank = first === last
    this.reveal(false, 'wordLabel', 'getBtn', 'hasFlag')
    this.setTexts({
      tipLabel: getText('OpenPanel.text2'),
      rankLabel: isOneRank ? getText('OpenPanel.text3', first) : getText('OpenPanel.text4', first, last),
    })
    this.find('rankLabel').y -= 5
    showItems(this, 'cell', rewards)
  }
}
