import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { CopyFollowPanel } from './CopyFollowPanel'

/** Of a mission, in seconds. */
const TIME_LIMIT = 180
/** Seconds after which the third and the second star are lost. */
const STAR_TIMES = [
  ['star3', 60],
  ['star2', 90],
] as const

/** Shown on the road of cultivation: the time used, and the stars that can still be won. */
export class CopyXiuXianFollowPanel extends CopyFollowPanel {
  private startTime = gameData.serverTime.getSystemTimeSec()
  private fightTime = 0
  private readonly fightTimer = this.eachFrame(this.showFightTime)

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
    this.startTime = gameData.serverTime.getSystemTimeSec() - (TIME_LIMIT - this.run.leftTime)
  }

  protected override updateMonster() {
    super.updateMonster()
    if (this.run.leftMonster > 0) return
    this.drop(this.fightTimer)
    this.stopCountDown()
    this.exitAfterDelay()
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
