import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { ProtocolCodes } from '../../../data/ProtocolCodes'
import { RankAwardType } from '../../../data/templates/RankAwardTemplateList'
import { ask } from '../../../ui/common/ask'
import { takeTreasureHuntAwardRequest } from '../damageAwards'
import { DamageBoxPanel } from './DamageBoxPanel'

const HELP_TEXT_ID = 10104

/** Shown in the treasure hunt (全民夺宝), in which all players fight one beast. */
export class XunBaoCopyFollowPanel extends DamageBoxPanel {
  private readonly model = gameData.warDatas.xunbaoInfo
  private readonly exit = facade.copyTester.makeExitCallback()

  constructor() {
    super('神兽每掉20%血送礼盒', {
      awardType: RankAwardType.treasureHunt,
      helpTextId: HELP_TEXT_ID,
      boxFrame: 'icon/ui_boxIcon21.png',
      boxScale: 1,
      titleSuffix: '万伤害奖励',
      claim: awardId => facade.messageManager.post(takeTreasureHuntAwardRequest, { awardId }),
    })
    this.reveal(false, 'numsLabel')
    this.follow(this.model, EventNames.war_xunbao_info, this.infoUpdateHandler)
    this.follow(facade.dispatcher, EventNames.copy_finish, this.askToExit)
    facade.messageManager.sendCode(ProtocolCodes.COPY_XUNBAO_INFO)
  }

  private infoUpdateHandler() {
    const { hasAwardList, selfHurt } = this.model
    this.showDamage(selfHurt, ({ id }) => hasAwardList.includes(id))
  }

  private askToExit() {
    ask(this, { text: '你已战胜BOSS，是否退出全民夺宝？', yes: this.exit, isUnexpected: true })
  }
}
