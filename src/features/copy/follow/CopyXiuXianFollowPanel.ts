import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { showRatingStars } from '../ratingStars'
import { CopyFollowPanel } from './CopyFollowPanel'

/** How long a mission may take, in seconds. */
const TIME_LIMIT = 180
const STAR_NAMES = ['star1', 'star2', 'star3']
/** A star is lost after each of these times, in seconds. The last star always stays. */
const STAR_TIMES = [60, 90]

/** Shown in the cultivation copy: the time used, and the stars that can still be won. */
export class CopyXiuXianFollowPanel extends CopyFollowPanel {
  /** When the fight began, in seconds of server time. */
  private startTime = gameData.serverTime.getSystemTimeSec()
  /** The seconds of the fight that the panel shows. */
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
    const passedTime = TIME_LIMIT - this.run.leftTime
    this.startTime = gameData.serverTime.getSystemTimeSec() - passedTime
  }

  protected override updateMonster() {
    super.updateMonster()
    if (this.run.leftMonster > 0) return
    // The time and the stars stay as they are at the victory.
    this.drop(this.fightTimer)
    this.stopCountDown()
    this.exitAfterDelay()
  }

  private showFightTime() {
    const { serverTime } = gameData
    const time = serverTime.getSystemTimeSec() - this.startTime
    if (time === this.fightTime) return
    this.fightTime = time
    const lostStars = STAR_TIMES.filter(end => time >= end).length
    showRatingStars(this, STAR_NAMES, STAR_NAMES.length - lostStars)
    this.setTexts({ infoLabel2: serverTime.secondsToDateString(time) })
  }
}
