import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { RowList } from '../../../ui/common/RowList'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { RankType } from '../../rank/rankings'
import type { RankItemInfo } from '../../rank/rankRecords'
import { RaceView } from './RaceView'

const CLUB_RACE_TYPE = 10
const COMBAT_POWER_RACE_TYPE = 11
const ATLAS_RACE_TYPE = 12
/** The ranking that decides each race for ranks. The keys are the `showType` of the races' table rows. */
export const rankTypeByRace: Readonly<Record<number, number>> = {
  [CLUB_RACE_TYPE]: RankType.club,
  [COMBAT_POWER_RACE_TYPE]: RankType.xianWei,
  [ATLAS_RACE_TYPE]: RankType.check,
}

/** These races have two phases. Each phase ends with a certain day of the server, and pays its rewards then. */
const FIRST_RACE_PHASE = { lastDay: 3, tipKey: 'OpenPanel.text5' }
const SECOND_RACE_PHASE = { lastDay: 7, tipKey: 'OpenPanel.text6' }
const CLUB_CAPTION_PICTURE = { frame: 'flag/ui_strengthFlag.png', scale: 1.25 }

/** A race in a server's first days, of clubs or players. The best ranks get rewards by mail. */
export class OpenOtherRankView extends RaceView {
  constructor(private readonly showType: number) {
    super(rankTypeByRace[showType]!)
    if (showType === CLUB_RACE_TYPE) this.enlargeCaptions()
    this.setCountDownTime()
    const [race] = gameData.openInfo.getInfoByShowType(showType)
    const rows = new RowList(this, 'listView', {
      make: (range: readonly number[], i) => new OpenOtherRankItem(range, race?.awardGroups[i] ?? []),
      gap: 5,
    })
    rows.show(race?.conditionList ?? [])
  }

  /** Shows the race's current phase, and the time until that phase ends. */
  setCountDownTime() {
    const { serverTime, openServerTime } = gameData
    const isFirstPhase = serverTime.getOpenDayByCurrentTime() <= FIRST_RACE_PHASE.lastDay
    const { lastDay, tipKey } = isFirstPhase ? FIRST_RACE_PHASE : SECOND_RACE_PHASE
    const end = openServerTime + lastDay * serverTime.secondsOfDay
    this.countDown('timeLabel', end - serverTime.getSystemTimeSec())
    this.setTexts({ tipsLabel: getText(tipKey) })
  }

  /** In the race of clubs, the caption 战力 (combat power) is larger than in the other races. */
  private enlargeCaptions() {
    for (const rank of [1, 2, 3]) {
      const caption = this.find(`fightImg${rank}`, QVSprite)
      caption.setFrame(CLUB_CAPTION_PICTURE.frame)
      caption.setScale(CLUB_CAPTION_PICTURE.scale)
    }
  }

  protected override describeLeader({ clubName, userName, otherFight, fightValue }: RankItemInfo) {
    if (this.showType === CLUB_RACE_TYPE) return { name: clubName, value: otherFight }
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
