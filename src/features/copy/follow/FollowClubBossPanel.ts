import { TimeFormat } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { DamageFollowPanel } from '../../../ui/common/DamageFollowPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { ClubBossCopyInfo } from '../ClubBossCopyInfo'

const HEAD_NUMBERS = [1, 2, 3]
const HEAD_SCALE = 0.95
const HEADS_OFFSET = { right: 300, top: 390 }
const LAST_BOSS_INDEX = 2
/** Lower places are shown as "10+". */
const LAST_SHOWN_PLACE = 10

const Phase = { opened: 1, fight: 2 }
// The length of each phase in seconds
const FIRST_BOSS_DELAY = 60
const FIGHT_DURATION = 15 * 60
const EXIT_DELAY = 10

/** Shown while a club fights its three bosses: the damage ranking of the current one, and which are dead. */
export class FollowClubBossPanel extends DamageFollowPanel {
  private readonly exit = facade.copyTester.makeExitCallback()

  constructor(private readonly controller: ScenePanelController) {
    super(getText('FollowClubBossPanel.text1'))
    this.find('headView').setPosition(
      gameData.winWidth - HEADS_OFFSET.right,
      gameData.winHeight - HEADS_OFFSET.top,
    )
    this.reveal(true, 'headView')
    for (const head of HEAD_NUMBERS) {
      const icon = this.find(`headView/headIcon${head}`, QVSprite)
      icon.setScale(HEAD_SCALE)
      this.showPicture(icon, `outPic/clubBossIcon${head}.png`)
    }
    const { CLUBBOSS_COPYID } = gameData.allTemplates.copyTemplateList
    const run = gameData.copyInfo.getCopyInfo(CLUBBOSS_COPYID)
    const update = () => {
      if (run instanceof ClubBossCopyInfo) this.updateView(run)
    }
    this.follow(run, EventNames.club_bossRankDamageUpdate, update)
    this.follow(gameData.clubInfo, EventNames.club_bossInfoUpdate, this.updateTime)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.finish)
    update()
    this.updateTime()
  }

  private updateView(run: ClubBossCopyInfo) {
    const fighters = [...run.damageRankList].sort((one, other) => other.damage - one.damage)
    this.showRanks(fighters)
    const place = fighters.findIndex(({ userId }) => userId === gameData.selfPlayerInfo?.userId) + 1
    // A player who has not hit the current boss yet has place 0 and no row.
    this.showOwnRank(place > LAST_SHOWN_PLACE ? `${LAST_SHOWN_PLACE}+` : String(place), fighters[place - 1])
    const index = run.bossIdList.indexOf(run.monsterId)
    const isDead = run.monsterCurHp <= 0
    const isBetween = isDead && index >= 0 && index < LAST_BOSS_INDEX
    if (isBetween) this.showNote(getText('FollowClubBossPanel.text2'))
    // Before the fight, the same widgets count down to the first boss.
    else if (gameData.clubInfo.clubBossState !== Phase.opened) this.reveal(false, 'timeLayer')
    this.headIconUpdate(isDead ? index : index - 1)
  }

  /** Marks the bosses up to this index as dead. */
  private headIconUpdate(lastFallen: number) {
    HEAD_NUMBERS.forEach((head, i) => {
      const hasFallen = i <= lastFallen
      this.grey(hasFallen, `headView/headIcon${head}`)
      this.reveal(hasFallen, `headView/dieFlag${head}`)
    })
  }

  private showNote(text: string) {
    this.reveal(true, 'timeLayer')
    this.reveal(false, 'timeLayer/timeLabel')
    this.setTexts({ 'timeLayer/bossNameLabel': text })
  }

  private updateTime() {
    const { clubBossState, clubBossTime } = gameData.clubInfo
    const passed = gameData.serverTime.getSystemTimeSec() - clubBossTime
    if (clubBossState === Phase.opened) {
      this.showNote(getText('FollowClubBossPanel.text3'))
      this.reveal(true, 'timeLayer/timeLabel')
      this.countDown('timeLayer/timeLabel', FIRST_BOSS_DELAY - passed, {
        format: TimeFormat.seconds,
        textKey: 'common.timeTips3',
      })
    } else if (clubBossState === Phase.fight) {
      this.reveal(false, 'timeLayer')
      facade.dispatcher.tell(EventNames.mainmenu_exitTimeUpdate, FIGHT_DURATION - passed)
    }
  }

  private finish() {
    this.controller.showOverCountDownView(EXIT_DELAY, '挑战结束，即将退出地图！', this.exit, this)
  }
}
