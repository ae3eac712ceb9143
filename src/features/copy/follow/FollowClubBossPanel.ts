import { TimeForm } from '../../../core/CountDownUtils'
import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { DamageFollowPanel } from '../../../ui/common/DamageFollowPanel'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { ClubBossCopyInfo } from '../ClubBossCopyInfo'

const HEADS = [1, 2, 3]
const HEAD_SCALE = 0.95
const HEADS_PLACE = { right: 300, top: 390 }
const LAST_BOSS = 2
/** Behind it nobody learns his place. */
const LAST_PLACE = 10

const State = { opened: 1, fight: 2 }
/** In seconds, from the opening on: until the first boss, and for the whole fight. */
const FIRST_BOSS = 60
const FIGHT = 15 * 60
const EXIT_WAIT = 10

/** A club against its three bosses: who hurts the present one most, and which of them have fallen. */
export class FollowClubBossPanel extends DamageFollowPanel {
  private readonly exit = facade.copyTester.makeExit()

  constructor(private readonly controller: ScenePanelController) {
    super(getText('FollowClubBossPanel.text1'))
    this.find('headView').setPosition(
      gameData.winWidth - HEADS_PLACE.right,
      gameData.winHeight - HEADS_PLACE.top,
    )
    this.reveal(true, 'headView')
    for (const head of HEADS) {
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
    // Who has not struck the present boss yet has no row.
    this.showOwn(place > LAST_PLACE ? `${LAST_PLACE}+` : String(place), fighters[place - 1])
    const index = run.bossIdList.indexOf(run.monsterId)
    const isDead = run.monsterCurHp <= 0
    const isBetween = isDead && index >= 0 && index < LAST_BOSS
    if (isBetween) this.showNote(getText('FollowClubBossPanel.text2'))
    // The count-down to the first boss stands there until it is over.
    else if (gameData.clubInfo.clubBossState !== State.opened) this.reveal(false, 'timeLayer')
    this.headIconUpdate(isDead ? index : index - 1)
  }

  /** All up to this one have fallen. */
  private headIconUpdate(lastFallen: number) {
    HEADS.forEach((head, i) => {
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
    if (clubBossState === State.opened) {
      this.showNote(getText('FollowClubBossPanel.text3'))
      this.reveal(true, 'timeLayer/timeLabel')
      this.countDown('timeLayer/timeLabel', FIRST_BOSS - passed, {
        form: TimeForm.seconds,
        text: 'common.timeTips3',
      })
    } else if (clubBossState === State.fight) {
      this.reveal(false, 'timeLayer')
      facade.dispatcher.tell(EventNames.mainmenu_exitTimeUpdate, FIGHT - passed)
    }
  }

  private finish() {
    this.controller.showOverCountDownView(EXIT_WAIT, '挑战结束，即将退出地图！', this.exit, this)
  }
}
