import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { ask } from '../../../ui/common/ask'
import { FollowPanel } from '../../../ui/common/FollowPanel'
import type { Disposable } from '../../../ui/widgets/Belongings'

/** Two seconds, so that the player sees the last monster die. */
const EXIT_DELAY_FRAMES = 120
const LAST_SECONDS_IN_RED = 30
/** After this many seconds, the question whether to leave the copy answers itself with yes. */
const QUESTION_TIMEOUT = 10

/** The question "副本已通关，是否退出?": the copy is cleared, does the player want to leave? */
export const COPY_CLEARED_QUESTION = 'SettlementPanel.text12'

/** The layout names of the labels. */
interface FollowLabels {
  time: string
  monsters?: string
  /** The immortal rank is shown in `tipsLabel` and `infoLabel` with this number at the end of their names. */
  rank: number
}

/** Shows the progress of a copy at the left edge. */
export abstract class CopyFollowPanel extends FollowPanel {
  protected readonly run
  /** Leaves the copy that the panel was made for, and no other. */
  protected readonly exit = facade.copyTester.makeExitCallback()
  private exitTimer: Disposable | null = null
  private timeCountDown: Disposable | null = null

  constructor(
    layoutName: string,
    protected readonly copyId: number,
    private readonly labels: FollowLabels,
  ) {
    super(layoutName)
    this.run = gameData.copyInfo.getCopyInfo(copyId)
    this.showRank()
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_xianweiUpdate, this.showRank)
    this.follow(this.run, EventNames.copy_timeUpdate, this.updateTime)
    this.follow(this.run, EventNames.copy_monsterUpdate, this.updateMonster)
  }

  private showRank() {
    const { rank } = this.labels
    this.setTexts({
      [`tipsLabel${rank}`]: getText('CopyPanel.text18'),
      [`infoLabel${rank}`]: NameType.getSelfXianweiName(),
    })
  }

  protected updateTime() {
    this.timeCountDown = this.countDown(this.labels.time, this.run.leftTime, {
      format: TimeFormat.words,
      redBelow: LAST_SECONDS_IN_RED,
    })
  }

  /** Stops the countdown. The label goes on showing the last time. */
  protected stopCountDown() {
    this.timeCountDown = this.drop(this.timeCountDown)
  }

  protected updateMonster() {
    const { leftMonster, totalMonster } = this.run
    const { monsters } = this.labels
    if (monsters) this.setTexts({ [monsters]: `${totalMonster - leftMonster}/${totalMonster}` })
  }

  /** Leaves the copy after `EXIT_DELAY_FRAMES`. Another call starts the delay again. */
  protected exitAfterDelay() {
    this.drop(this.exitTimer)
    this.exitTimer = this.afterFrames(EXIT_DELAY_FRAMES, this.exit)
  }

  protected askToExit(questionKey: string) {
    ask(this, { text: getText(questionKey), yes: this.exit, seconds: QUESTION_TIMEOUT, isUnexpected: true })
  }
}
