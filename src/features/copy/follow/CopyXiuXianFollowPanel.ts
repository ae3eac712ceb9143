import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { CopyFollowPanel } from './CopyFollowPanel'

/** In seconds. */
const WHOLE_TIME = 180
/** When the third star goes, and when the second. */
const STAR_TIMES = [
  ['star3', 60],
  ['star2', 90],
] as const

/** A mission of the road: how long it takes, and how many stars it still brings. */
export class CopyXiuXianFollowPanel extends CopyFollowPanel {
  private startTime = gameData.serverTime.getSystemTimeSec()
  private fightTime = 0
  private readonly clock = this.eachFrame(this.showFightTime)

  constructor(_controller: unknown, copyId: number) {
    super('copyStarFollowPanel.ExportJson', copyId, { time: 'infoLabel3', monsters: 'infoLabel4', rank: 5 })
    this.setTexts({
      infoLabel2: gameData.serverTime.secondsToDateString(0),
      tipsLabel4: getText('SettlementPanel.text13'),
    })
    facade.copyMessageSender.sendMonsterUpdate()
    facade.copyMessageSender.sendTimeUpdate()
  }

  protected override updateTime() {
    super.updateTime()
    this.startTime = gameData.serverTime.getSystemTimeSec() - (WHOLE_TIME - this.run.leftTime)
  }

  protected override updateMonster() {
    super.updateMonster()
    if (this.run.leftMonster > 0) return
    this.drop(this.clock)
    this.stopTime()
    this.leaveSoon()
  }

  private showFightTime() {
    const { serverTime } = gameData
    const time = serverTime.getSystemTimeSec() - this.startTime
    if (time === this.fightTime) return
    this.fightTime = time
    for (const [star, end] of STAR_TIMES) {
      this.find(star, QVSprite).setFrame(`icon/ui_startIcon${time < end ? 5 : 0}.png`)
    }
    this.setTexts({ infoLabel2: serverTime.secondsToDateString(time) })
  }
}
