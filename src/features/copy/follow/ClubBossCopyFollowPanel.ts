import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { takeClubTrialAwardRequest } from '../damageAwards'
import { DamageBoxPanel } from './DamageBoxPanel'

const HELP_TEXT_ID = 10103
/** Seconds until the player is led out after the last boss. */
const EXIT_DELAY = 10
/** `left` is how far the timer is to the left of the window's middle. */
const TIMER_POSITION = { left: 150, y: -100 }
/** The value of `bossState` until the next boss has appeared. */
const BOSS_IS_COMING = 0

/** Shown in the club trial: one boss after the other, and boxes for the player's damage. */
export class ClubBossCopyFollowPanel extends DamageBoxPanel {
  private readonly model = gameData.warDatas.clubBossInfo
  private readonly exit = facade.copyTester.makeExitCallback()

  constructor(private readonly controller: ScenePanelController) {
    super('', {
      awardType: RankAwardType.clubTrial,
      helpTextId: HELP_TEXT_ID,
      boxFrame: 'icon/ui_boxIcon.png',
      boxScale: 0.8,
      titleSuffix: '万奖励',
      claim: awardId => facade.messageManager.post(takeClubTrialAwardRequest, { awardId }),
    })
    this.setTexts({ 'timeLayer/bossNameLabel': '5秒后刷新下一只BOSS' })
    this.find('timeLayer').setPosition(gameData.winWidth / 2 - TIMER_POSITION.left, TIMER_POSITION.y)
    this.follow(this.model, EventNames.war_clubBoss_shiLianInfo, this.updateShiLianInfo)
    this.follow(this.model, EventNames.war_clubBoss_shiLianSelfInfo, this.updateShiLianSelfInfo)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.startExitCountDown)
    facade.messageManager.sendCode(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO)
    facade.messageManager.sendCode(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO)
  }

  private updateShiLianInfo() {
    const { bossId, bossState, currentBoss: deadBosses, totalBoss } = this.model
    const bossesLeft = totalBoss - deadBosses
    this.setTexts({
      bossName: gameData.allTemplates.monsterTemplateList.list.get(bossId)?.name,
      numsLabel: `${bossesLeft}/${totalBoss}`,
    })
    this.reveal(bossState === BOSS_IS_COMING && bossesLeft > 0, 'timeLayer')
  }

  private updateShiLianSelfInfo() {
    const { hasAwardList: claimedThresholds, selfHurt } = this.model
    this.showDamage(selfHurt, ({ exCondition: [threshold = 0] }) => claimedThresholds.includes(threshold))
  }

  private startExitCountDown() {
    this.controller.showOverCountDownView(EXIT_DELAY, '', this.exit, this)
  }
}
