import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { takeTrialAwardRequest } from '../damageAwards'
import { DamageBoxPanel } from './DamageBoxPanel'

const EXIT_WAIT = 10
const TIME_PLACE = { left: 150, y: -100 }

/** The trial of a club: one boss after the other. */
export class ClubBossCopyFollowPanel extends DamageBoxPanel {
  private readonly model = gameData.warDatas.clubBossInfo
  private readonly exit = facade.copyTester.makeExit()

  constructor(private readonly controller: ScenePanelController) {
    super('', {
      awardType: 23,
      help: 10103,
      box: 'icon/ui_boxIcon.png',
      scale: 0.8,
      title: '万奖励',
      claim: awardId => facade.messageManager.post(takeTrialAwardRequest, { awardId }),
    })
    this.setTexts({ 'timeLayer/bossNameLabel': '5秒后刷新下一只BOSS' })
    this.find('timeLayer').setPosition(gameData.winWidth / 2 - TIME_PLACE.left, TIME_PLACE.y)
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
    this.controller.showOverCountDownView(EXIT_WAIT, '', this.exit, this)
  }
}
