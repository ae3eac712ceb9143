import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { RankType } from '../../rank/rankings'
import type { RankItemInfo } from '../../rank/rankRecords'
import { RaceView } from './RaceView'

const CLUBS = 10
/** The races that pay by rank, with their rankings, by the kinds of their rows. */
export const rankRaces: Readonly<Record<number, number>> = {
  [CLUBS]: RankType.club,
  11: RankType.xianWei,
  12: RankType.check,
}

/** The last days of the two phases. */
const PHASES = [3, 7] as const
const STRENGTH = { frame: 'flag/ui_strengthFlag.png', scale: 1.25 }

/** A race for places in a ranking. What they win comes by mail. */
export class OpenOtherRankView extends RaceView {
  constructor(private readonly showType: number) {
    super(rankRaces[showType]!)
    if (showType === CLUBS) {
      for (const place of [1, 2, 3]) {
        const mark = this.find(`fightImg${place}`, QVSprite)
        mark.setFrame(STRENGTH.frame)
        mark.setScale(STRENGTH.scale)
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
    const isFirst = serverTime.getOpenDayByCurrentTime() <= PHASES[0]
    const end = openServerTime + PHASES[isFirst ? 0 : 1] * serverTime.secondsOfDay
    this.countDown('timeLabel', end - serverTime.getSystemTimeSec())
    this.setTexts({ tipsLabel: getText(isFirst ? 'OpenPanel.text5' : 'OpenPanel.text6') })
  }

  protected override toWinner({ clubName, userName, otherFight, fightValue }: RankItemInfo) {
    return this.showType === CLUBS
      ? { name: clubName, value: otherFight }
      : { name: userName, value: fightValue }
  }
}

/** Some places, and what each of them wins. */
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
