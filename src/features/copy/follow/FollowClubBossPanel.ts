import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { DamageFollowPanel } from '../../../ui/common/DamageFollowPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { ClubBossState } from '../../club/clubRecords'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { ClubBossCopyInfo } from '../ClubBossCopyInfo'

/** The numbers of the bosses' heads in the layout, in the order in which the bosses appear. */
const HEAD_NUMBERS = [1, 2, 3]
const HEAD_SCALE = 0.95
/** The distance of the bosses' heads from the upper right corner of the window. */
const HEADS_OFFSET = { x: 300, y: 390 }
/** Lower places are shown as "10+". */
const LAST_SHOWN_PLACE = 10

/** Seconds from the summoning of the bosses until the first one appears. */
const FIRST_BOSS_DELAY = 60
/** In seconds, for all three bosses together. */
const FIGHT_DURATION = 15 * 60
/** Seconds from the end of the fight until the player is led out. */
const EXIT_DELAY = 10

/** Shown while a club fights its three bosses: the damage ranking of the current one, and which are dead. */
export class FollowClubBossPanel extends DamageFollowPanel {
  private readonly exit = facade.copyTester.makeExitCallback()

  constructor(private readonly controller: ScenePanelController) {
    super(getText('FollowClubBossPanel.text1'))
    this.showHeads()
    const { CLUBBOSS_COPYID } = gameData.allTemplates.copyTemplateList
    const run = gameData.copyInfo.getCopyInfo(CLUBBOSS_COPYID)
    const update = () => {
      if (run instanceof ClubBossCopyInfo) this.updateView(run)
    }
    this.follow(run, EventNames.club_bossRankDamageUpdate, update)
    this.follow(gameData.clubInfo, EventNames.club_bossInfoUpdate, this.updateTime)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.startExitCountDown)
    update()
    this.updateTime()
  }

  private showHeads() {
    const { winWidth, winHeight } = gameData
    this.find('headView').setPosition(winWidth - HEADS_OFFSET.x, winHeight - HEADS_OFFSET.y)
    this.reveal(true, 'headView')
    for (const number of HEAD_NUMBERS) {
      const icon = this.find(`headView/headIcon${number}`, QVSprite)
      icon.setScale(HEAD_SCALE)
      this.showPicture(icon, `outPic/clubBossIcon${number}.png`)
    }
  }

  private updateView(run: ClubBossCopyInfo) {
    this.showDamageRanking(run)
    const bossIndex = run.bossIdList.indexOf(run.monsterId)
    const isDead = run.monsterCurHp <= 0
    const isLastBoss = bossIndex === run.bossIdList.length - 1
    const isBetweenBosses = isDead && bossIndex >= 0 && !isLastBoss
    const lastDeadIndex = isDead ? bossIndex : bossIndex - 1
    this.updateNoteBetweenBosses(isBetweenBosses)
    this.headIconUpdate(lastDeadIndex)
  }

  private showDamageRanking({ damageRankList }: ClubBossCopyInfo) {
    const fighters = [...damageRankList].sort((one, other) => other.damage - one.damage)
    this.showRanks(fighters)
    // A player who has not hit the current boss yet has place 0 and no row.
    const place = fighters.findIndex(({ userId }) => userId === gameData.selfPlayerInfo?.userId) + 1
    const placeText = place > LAST_SHOWN_PLACE ? `${LAST_SHOWN_PLACE}+` : String(place)
    this.showOwnRank(placeText, fighters[place - 1])
  }

  /** Shows or removes the note between two bosses. */
  private updateNoteBetweenBosses(isBetweenBosses: boolean) {
    if (isBetweenBosses) {
      this.showNote(getText('FollowClubBossPanel.text2'))
      return
    }
    // Before the fight, `timeLayer` must stay: it contains the countdown to the first boss.
    const isCountingDown = gameData.clubInfo.clubBossState === ClubBossState.starting
    if (!isCountingDown) this.reveal(false, 'timeLayer')
  }

  /** Marks the bosses up to this index as dead. */
  private headIconUpdate(lastDeadIndex: number) {
    HEAD_NUMBERS.forEach((number, i) => {
      const isDead = i <= lastDeadIndex
      this.grey(isDead, `headView/headIcon${number}`)
      this.reveal(isDead, `headView/dieFlag${number}`)
    })
  }

  private showNote(text: string) {
    this.reveal(true, 'timeLayer')
    this.reveal(false, 'timeLayer/timeLabel')
    this.setTexts({ 'timeLayer/bossNameLabel': text })
  }

  private updateTime() {
    const { clubBossState, clubBossTime: stateSince } = gameData.clubInfo
    const passed = gameData.serverTime.getSystemTimeSec() - stateSince
    if (clubBossState === ClubBossState.starting) this.countDownToFirstBoss(FIRST_BOSS_DELAY - passed)
    if (clubBossState === ClubBossState.running) {
      this.reveal(false, 'timeLayer')
      // The exit button shows how long the fight still lasts.
      facade.dispatcher.tell(EventNames.mainmenu_exitTimeUpdate, FIGHT_DURATION - passed)
    }
  }

  private countDownToFirstBoss(seconds: number) {
    this.showNote(getText('FollowClubBossPanel.text3'))
    this.reveal(true, 'timeLayer/timeLabel')
    this.countDown('timeLayer/timeLabel', seconds, {
      format: TimeFormat.seconds,
      textKey: 'common.timeTips3',
    })
  }

  private startExitCountDown() {
    this.controller.showOverCountDownView(EXIT_DELAY, '挑战结束，即将退出地图！', this.exit, this)
  }
}
