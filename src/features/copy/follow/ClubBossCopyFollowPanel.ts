import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { takeTrialAwardRequest } from '../damageAwards'
import { DamageBoxPanel } from './DamageBoxPanel'

const EXIT_DELAY = 10
const TIMER_OFFSET = { left: 150, y: -100 }

/** Shown in the club trial: one boss after the other, and boxes for the player's damage. */
export class ClubBossCopyFollowPanel extends DamageBoxPanel {
  private readonly model = gameData.warDatas.clubBossInfo
  private readonly exit = facade.copyTester.makeExitCallback()

  constructor(private readonly controller: ScenePanelController) {
    super('', {
      awardType: 23,
      helpTextId: 10103,
      boxFrame: 'icon/ui_boxIcon.png',
      boxScale: 0.8,
      titleSuffix: '万奖励',
      claim: awardId => facade.messageManager.post(takeTrialAwardRequest, { awardId }),
    })
    this.setTexts({ 'timeLayer/bossNameLabel': '5秒后刷新下一只BOSS' })
    this.find('timeLayer').setPosition(gameData.winWidth / 2 - TIMER_OFFSET.left, TIMER_OFFSET.y)
    this.follow(this.model, EventNames.war_clubBoss_shiLianInfo, this.updateShiLianInfo)
    this.follow(this.model, EventNames.war_clubBoss_shiLianSelfInfo, this.updateShiLianSelfInfo)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.finish)
    facade.messageManager.sendCode(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO)
    facade.messageManager.sendCode(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO)
  }

  private updateShiLianInfo() {
    const { bossId, bossState, currentBoss, totalBoss } = this.model
    this.setTexts({
      bossName: gameData.allTemplates.monsterTemplateList.list.get(bossId)?.name,
      numsLabel: `${totalBoss - currentBoss}/${totalBoss}`,
    })
    this.reveal(bossState === 0 && currentBoss < totalBoss, 'timeLayer')
  }

  private updateShiLianSelfInfo() {
    const { hasAwardList, selfHurt } = this.model
    this.showDamage(selfHurt, ({ exCondition }) => hasAwardList.includes(exCondition[0] ?? 0))
  }

  private finish() {
    this.controller.showOverCountDownView(EXIT_DELAY, '', this.exit, this)
  }
}
