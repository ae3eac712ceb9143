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
/** The races with awards for certain ranks: the ranking of each, by activity type. */
export const rankRaces: Readonly<Record<number, number>> = {
  [CLUB_RACE]: RankType.club,
  11: RankType.xianWei,
  12: RankType.check,
}

/** The last day of each of the two phases. */
const PHASE_ENDS = [3, 7] as const
const COMBAT_POWER_FLAG = { frame: 'flag/ui_strengthFlag.png', scale: 1.25 }

/** A race with awards for certain ranks, which are sent by mail. */
export class OpenOtherRankView extends RaceView {
  constructor(private readonly showType: number) {
    super(rankRaces[showType]!)
    if (showType === CLUB_RACE) {
      for (const place of [1, 2, 3]) {
        const flag = this.find(`fightImg${place}`, QVSprite)
        flag.setFrame(COMBAT_POWER_FLAG.frame)
        flag.setScale(COMBAT_POWER_FLAG.scale)
      }
    }
    this.setCountDownTime()
    const [race] = gameData.openInfo.getInfoByShowType(showType)
    const rows = new RowList(this, 'listView', {
      make: (range: readonly number[], i) => new OpenOtherRankItem(range, race?.awardGroups[i] ?? []),
      gap: 5,
    })
    rows.show(race?.conditionList ?? [])
  }

  setCountDownTime() {
    const { serverTime, openServerTime } = gameData
    const isFirstPhase = serverTime.getOpenDayByCurrentTime() <= PHASE_ENDS[0]
    const end = openServerTime + PHASE_ENDS[isFirstPhase ? 0 : 1] * serverTime.secondsOfDay
    this.countDown('timeLabel', end - serverTime.getSystemTimeSec())
    this.setTexts({ tipsLabel: getText(isFirstPhase ? 'OpenPanel.text5' : 'OpenPanel.text6') })
  }

  protected override toWinner({ clubName, userName, otherFight, fightValue }: RankItemInfo) {
    return this.showType === CLUB_RACE
      ? { name: clubName, value: otherFight }
      : { name: userName, value: fightValue }
  }
}

/** A range of ranks, and the awards for each of them. */
export class OpenOtherRankItem extends QVNode {
  constructor([first = 1, last = first]: readonly number[], awards: readonly number[][]) {
    super('openRankItem.ExportJson')
    this.reveal(false, 'wordLabel', 'getBtn', 'hasFlag')
    this.setTexts({
      tipLabel: getText('OpenPanel.text2'),
      rankLabel: first === last ? getText('OpenPanel.text3', first) : getText('OpenPanel.text4', first, last),
    })
    this.find('rankLabel').y -= 5
    showItems(this, 'cell', awards)
  }
}
