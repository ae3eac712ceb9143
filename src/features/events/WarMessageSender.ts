import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { Message } from '../../net/message'
import type { SceneModule } from '../../scene/SceneModule'
import * as messages from './eventMessages'

/** Sends the requests of the timed events, and handles the messages about them. */
export class WarMessageSender {
  /** Registers the handlers. Called once, when the scene is created: they are never removed. */
  add({ scenePanelController: panels }: SceneModule) {
    const { warDatas } = gameData
    const { dispatcher, messageManager: transport, tipsManager } = facade

    hear(messages.campMeleeReply, told => warDatas.daLuanDouInfo.init(told))
    hear(messages.campMeleeRankReply, told => warDatas.daLuanDouInfo.initRank(told))
    hear(messages.meleeReply, told => warDatas.luanDou2Info.init(told))

    hear(messages.warGodsLayerReply, told => warDatas.wuShenInfo.init(told))
    hear(messages.warGodsTrialReply, told => warDatas.wuShenInfo.setHurtInfo(told))
    hear(messages.warGodsRankReply, told => warDatas.wuShenInfo.setRankInfo(told))
    hear(messages.warGodsCountReply, told => warDatas.wuShenInfo.setNums(told))

    hear(messages.clubWarReply, told => warDatas.jiazuWarInfo.initInfo(told))
    hear(messages.encouragementsReply, told => warDatas.jiazuWarInfo.initGuWu(told))
    hear(messages.clubWarSigningReply, told => warDatas.jiazuWarInfo.initSign(told))
    hear(messages.clubWarCrystalReply, told => warDatas.jiazuWarInfo.initCollect(told))
    hear(messages.clubWarPointsReply, told => warDatas.jiazuWarInfo.initPoints(told))
    hear(messages.encourageReply, ({ rate }) =>
      tipsManager.quickTip.show(rate === 0 ? '鼓励成功' : `鼓舞失败，成功率+${rate}%`),
    )
    transport.addSocketHandler(ProtocolCodes.JIAZU_WAR_SUBMIT, () => {
      console.log('收到家族战提交')
      warDatas.jiazuWarInfo.hasCollectSubmit = false
    })

    hear(messages.duelReply, told => warDatas.douShenInfo.initFightResult(told), '收到斗神返回')
    hear(messages.blessingReply, told => warDatas.cifuInfo.initState(told))
    hear(messages.openEnvelopeReply, told => warDatas.cifuInfo.initGet(told))

    hear(messages.impHuntReply, told => warDatas.zhuoyaoInfo.initInfo(told))
    hear(messages.impHuntTimeReply, told => warDatas.zhuoyaoInfo.initMonsterTime(told))
    // Nothing to do: `impHuntReply` has the state of all boxes.
    transport.addSocketHandler(ProtocolCodes.ZHUOYAO_AWARD, () => {})
    transport.addSocketHandler(ProtocolCodes.COPY_XUNBAO_INFO, bytes =>
      warDatas.xunbaoInfo.setXunBaoInfo(bytes),
    )
    transport.addSocketHandler(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO, bytes =>
      warDatas.clubBossInfo.setShiLianCopyInfo(bytes),
    )
    transport.addSocketHandler(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO, bytes =>
      warDatas.clubBossInfo.setShiLianSelfInfo(bytes),
    )
    hear(messages.illusionReply, told => warDatas.tghjInfo.initInfo(told))
    hear(messages.illusionBoxReply, told => warDatas.tghjInfo.initBox(told), '获取宝箱返回')
    hear(messages.illusionDrawReply, told => warDatas.tghjInfo.initTrans(told), '摇宝箱返回')
    transport.addSocketHandler(ProtocolCodes.TGHJ_NEXT_FLOOR, () => {
      console.log('收到下一层')
      warDatas.tghjInfo.nextFloor()
    })
    hear(messages.merchantsReply, told => warDatas.tgpsInfo.updateInfo(told), '天宫跑商商品信息')
    transport.addSocketHandler(ProtocolCodes.TGPS_GET_AWARD, () => {
      console.log('天宫跑商提交返回')
      warDatas.tgpsInfo.awardReturn()
    })
    hear(messages.demonHuntOffersReply, told => warDatas.lieMoInfo.infoUpdate(told))
    hear(messages.demonHuntExperienceReply, told => warDatas.lieMoInfo.expUpdate(told))
    hear(messages.peoplesBossRankReply, told => warDatas.qmzfInfo.updateRankInfo(told))
    hear(messages.peoplesBossOwnReply, told => warDatas.qmzfInfo.updatePersonInfo(told))

    // The result window decodes the message.
    transport.addSocketHandler(ProtocolCodes.WAR_OF_KINGS_AWARD, bytes => {
      const { WANGZHE_COPYID } = gameData.allTemplates.copyTemplateList
      dispatcher.tell(EventNames.copy_showComplatePanel, [WANGZHE_COPYID, bytes])
    })

    const hearMatch = (reply: Message<{ result: number }>, close: () => void) =>
      hear(reply, ({ result }) => {
        if (result < messages.MatchAnswer.over) return
        close()
        if (result === messages.MatchAnswer.spent) tipsManager.quickTip.show('次数已用完')
      })
    hearMatch(messages.impHuntMatchReply, () => panels.hideZhuoYaoMatchPanel())
    hearMatch(messages.treasureHuntMatchReply, () => panels.hideXunBaoMatchPanel())
    hearMatch(messages.demonHuntMatchReply, () => panels.hideLieMoMatchPanel())
    hearMatch(messages.illusionMatchReply, () => panels.hideTGHJMatchPanel())
  }

  // ---- searches for a match; `TimedEvent` explains the pinyin names of the events

  sendLieMoMatchStart = makeSender(ProtocolCodes.LIEMO_MATCH_BEGIN)
  sendLieMoMatchCancel = makeSender(ProtocolCodes.LIEMO_QUIT_MATCH)
  sendWarOfKingsMatchStart = makeSender(ProtocolCodes.WAR_OF_KINGS_MATCH)
  sendWarOfKingsMatchCancel = makeSender(ProtocolCodes.WAR_OF_KINGS_QUIT_MATCH)
  sendWuShenMatchCancel = makeSender(ProtocolCodes.WUSHEN_MATCH_CANCEL)
  sendXunBaoMatch = makeSender(ProtocolCodes.COPY_XUNBAO_MATCH, '寻宝撮合开始')
  sendXunBaoMatchExit = makeSender(ProtocolCodes.COPY_XUNBAO_MATCH_EXIT)
  sendZhuoYaoMatch = makeSender(ProtocolCodes.ZHUOYAO_MATCH)
  sendZhuoYaoMatchExit = makeSender(ProtocolCodes.ZHUOYAO_MATCH_EXIT)
  sendTGHJMatch = makeSender(ProtocolCodes.TGHJ_MATCH, '发送天宫幻境撮合')
  sendTGHJMatchExit = makeSender(ProtocolCodes.TGHJ_MATCH_EXTI)

  /** The war of gods is entered like any copy. */
  sendWuShenMatchStart() {
    facade.copyMessageSender.sendEnterCopy(gameData.allTemplates.copyTemplateList.WUSHEN_COPYID)
  }

  // ---- the demon hunt

  /** Replaces the current offers by others, for diamonds. */
  sendLieMoAwardRefresh = makeSender(ProtocolCodes.LIEMO_AWARD_REFRESH)
  sendLieMoGetInfo = makeSender(ProtocolCodes.LIEMO_EXP_UPDATE)

  /** Exchanges souls for an offer (兑换). */
  sendLieMoDuiHuan(offerId: number) {
    facade.messageManager.post(messages.demonHuntExchangeRequest, { offerId })
  }

  // ---- duels, the war of kings, the war of gods

  sendDoushenAddTime = makeSender(ProtocolCodes.DOUSHEN_TIMES)
  sendDoushenAward = makeSender(ProtocolCodes.DOUSHEN_AWARD)
  /** Asks for the player's winning streak (连斩). */
  sendWarOfKingsGetLianZhan = makeSender(ProtocolCodes.WAR_OF_KINGS_GET_LIANZHAN)

  sendDoushenFight(userId: number, rank: number) {
    console.log('发送斗神挑战', userId, rank)
    facade.messageManager.post(messages.duelRequest, { userId, rank })
  }

  /** Claims a box of the trial. */
  sendWuShenHurtAwardGet(awardId: number, layer: number) {
    facade.messageManager.post(messages.warGodsAwardRequest, { awardId, layer })
  }

  sendWuShenGetRankInfo(layer: number) {
    facade.messageManager.post(messages.warGodsRankRequest, { layer })
  }

  /** Enters another layer. Award id 0 leads back to the trial. */
  sendWuShenEnter(awardId: number, layer: number) {
    facade.messageManager.post(messages.warGodsEnterRequest, { awardId, layer })
  }

  // ---- the club war

  sendJiazuSign = makeSender(ProtocolCodes.JIAZU_WAR_SIGN, '发送家族战报名')
  sendJiazuSignNum = makeSender(ProtocolCodes.JIAZU_WAR_SIGNNUM)
  /** Delivers a crystal. */
  sendJiazuSubmit = makeSender(ProtocolCodes.JIAZU_WAR_SUBMIT, '发送家族战提交')

  /** Kind 1 encourages the player alone, 2 the whole club. */
  sendJiazuGuWu(kind: number, place: number) {
    facade.messageManager.post(messages.encourageRequest, { kind, place })
  }

  // ---- the other events

  sendXunBaoHurtInfo = makeSender(ProtocolCodes.COPY_XUNBAO_INFO)
  sendCLubBossShiLianInfo = makeSender(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO)
  sendCLubBossShiLianHurtInfo = makeSender(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO)
  sendTghjNextFloor = makeSender(ProtocolCodes.TGHJ_NEXT_FLOOR, '发送下一层')
  /** Delivers the player's goods in the merchant run. */
  sendTGPSAward = makeSender(ProtocolCodes.TGPS_GET_AWARD, '天宫跑商提交货物')

  /** Opens a red envelope of the current blessing. */
  sendCifuGet(kind: number) {
    facade.messageManager.post(messages.openEnvelopeRequest, { kind })
  }

  /** Claims a box of the imp hunt. */
  sendZhuoYaoGetAward(awardId: number) {
    facade.messageManager.post(messages.impHuntAwardRequest, { awardId })
  }

  /** Asks for the rewards in a box of the palace of illusions. */
  sendTghjBox(type: number) {
    console.log('发送获取宝箱', type)
    facade.messageManager.post(messages.illusionBoxRequest, { type })
  }

  /** Draws a reward from the box. */
  sendTghjBoxTrans(type: number) {
    console.log('发送摇宝箱', type)
    facade.messageManager.post(messages.illusionDrawRequest, { type })
  }

  /** Refills the box. */
  sendTghjBoxRefresh(type: number) {
    console.log('发送宝箱刷新', type)
    facade.messageManager.post(messages.illusionRefillRequest, { type })
  }
}

/** Makes a method that sends a message without content, and logs the given text. */
function makeSender(code: number, trace?: string) {
  return () => {
    if (trace) console.log(trace)
    facade.messageManager.sendCode(code)
  }
}

function hear<T>(reply: Message<T>, handler: (told: T) => unknown, trace?: string) {
  facade.messageManager.hear(reply, told => {
    if (trace) console.log(trace)
    handler(told)
  })
}
