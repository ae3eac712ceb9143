import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { Message } from '../../net/message'
import type { SceneModule } from '../../scene/SceneModule'
import * as messages from './eventMessages'

/** Asks for what the timed events offer, and hears what the server tells of them. */
export class WarMessageSender {
  /** Once, when the scene is set up: the handlers stay for good. */
  add({ scenePanelController: board }: SceneModule) {
    const { warDatas } = gameData
    const { dispatcher, messageManager: transport, tipsManager } = facade

    hear(messages.daLuanDouReply, told => warDatas.daLuanDouInfo.init(told))
    hear(messages.daLuanDouRankReply, told => warDatas.daLuanDouInfo.initRank(told))
    hear(messages.luanDou2Reply, told => warDatas.luanDou2Info.init(told))

    hear(messages.wuShenReply, told => warDatas.wuShenInfo.init(told))
    hear(messages.wuShenHurtReply, told => warDatas.wuShenInfo.setHurtInfo(told))
    hear(messages.wuShenRoomReply, told => warDatas.wuShenInfo.setRankInfo(told))
    hear(messages.wuShenCountReply, told => warDatas.wuShenInfo.setNums(told))

    hear(messages.jiazuWarReply, told => warDatas.jiazuWarInfo.initInfo(told))
    hear(messages.jiazuGuwuReply, told => warDatas.jiazuWarInfo.initGuWu(told))
    hear(messages.jiazuSignReply, told => warDatas.jiazuWarInfo.initSign(told))
    hear(messages.jiazuCollectReply, told => warDatas.jiazuWarInfo.initCollect(told))
    hear(messages.jiazuPointReply, told => warDatas.jiazuWarInfo.initPoints(told))
    hear(messages.jiazuGuwuResultReply, ({ rate }) =>
      tipsManager.quickTip.show(rate === 0 ? '鼓励成功' : `鼓舞失败，成功率+${rate}%`),
    )
    transport.addSocketHandler(ProtocolCodes.JIAZU_WAR_SUBMIT, () => {
      console.log('收到家族战提交')
      warDatas.jiazuWarInfo.hasCollectSubmit = false
    })

    hear(messages.duelReply, told => warDatas.douShenInfo.initFightResult(told), '收到斗神返回')
    hear(messages.cifuStateReply, told => warDatas.cifuInfo.initState(told))
    hear(messages.cifuReply, told => warDatas.cifuInfo.initGet(told))

    hear(messages.zhuoYaoReply, told => warDatas.zhuoyaoInfo.initInfo(told))
    hear(messages.zhuoYaoTimeReply, told => warDatas.zhuoyaoInfo.initMonsterTime(told))
    // The next state of all boxes tells more.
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
    hear(messages.tghjReply, told => warDatas.tghjInfo.initInfo(told))
    hear(messages.tghjBoxReply, told => warDatas.tghjInfo.initBox(told), '获取宝箱返回')
    hear(messages.tghjDrawReply, told => warDatas.tghjInfo.initTrans(told), '摇宝箱返回')
    transport.addSocketHandler(ProtocolCodes.TGHJ_NEXT_FLOOR, () => {
      console.log('收到下一层')
      warDatas.tghjInfo.nextFloor()
    })
    hear(messages.tgpsReply, told => warDatas.tgpsInfo.updateInfo(told), '天宫跑商商品信息')
    transport.addSocketHandler(ProtocolCodes.TGPS_GET_AWARD, () => {
      console.log('天宫跑商提交返回')
      warDatas.tgpsInfo.awardReturn()
    })
    hear(messages.lieMoReply, told => warDatas.lieMoInfo.infoUpdate(told))
    hear(messages.lieMoExpReply, told => warDatas.lieMoInfo.expUpdate(told))
    hear(messages.qmzfRankReply, told => warDatas.qmzfInfo.updateRankInfo(told))
    hear(messages.qmzfOwnReply, told => warDatas.qmzfInfo.updatePersonInfo(told))

    // The result window reads it.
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
    hearMatch(messages.zhuoYaoMatchReply, () => board.hideZhuoYaoMatchPanel())
    hearMatch(messages.xunBaoMatchReply, () => board.hideXunBaoMatchPanel())
    hearMatch(messages.lieMoMatchReply, () => board.hideLieMoMatchPanel())
    hearMatch(messages.tghjMatchReply, () => board.hideTGHJMatchPanel())
  }

  // ---- matches

  sendLieMoMatchStart = ask(ProtocolCodes.LIEMO_MATCH_BEGIN)
  sendLieMoMatchCancel = ask(ProtocolCodes.LIEMO_QUIT_MATCH)
  sendWarOfKingsMatchStart = ask(ProtocolCodes.WAR_OF_KINGS_MATCH)
  sendWarOfKingsMatchCancel = ask(ProtocolCodes.WAR_OF_KINGS_QUIT_MATCH)
  sendWuShenMatchCancel = ask(ProtocolCodes.WUSHEN_MATCH_CANCEL)
  sendXunBaoMatch = ask(ProtocolCodes.COPY_XUNBAO_MATCH, '寻宝撮合开始')
  sendXunBaoMatchExit = ask(ProtocolCodes.COPY_XUNBAO_MATCH_EXIT)
  sendZhuoYaoMatch = ask(ProtocolCodes.ZHUOYAO_MATCH)
  sendZhuoYaoMatchExit = ask(ProtocolCodes.ZHUOYAO_MATCH_EXIT)
  sendTGHJMatch = ask(ProtocolCodes.TGHJ_MATCH, '发送天宫幻境撮合')
  sendTGHJMatchExit = ask(ProtocolCodes.TGHJ_MATCH_EXTI)

  /** The gods of war are entered like any copy. */
  sendWuShenMatchStart() {
    facade.copyMessageSender.sendEnterCopy(gameData.allTemplates.copyTemplateList.WUSHEN_COPYID)
  }

  // ---- the demon hunt

  sendLieMoAwardRefresh = ask(ProtocolCodes.LIEMO_AWARD_REFRESH)
  sendLieMoGetInfo = ask(ProtocolCodes.LIEMO_EXP_UPDATE)

  sendLieMoDuiHuan(offerId: number) {
    facade.messageManager.post(messages.lieMoExchangeRequest, { offerId })
  }

  // ---- duels, kings and gods

  sendDoushenAddTime = ask(ProtocolCodes.DOUSHEN_TIMES)
  sendDoushenAward = ask(ProtocolCodes.DOUSHEN_AWARD)
  sendWarOfKingsGetLianZhan = ask(ProtocolCodes.WAR_OF_KINGS_GET_LIANZHAN)

  sendDoushenFight(userId: number, rank: number) {
    console.log('发送斗神挑战', userId, rank)
    facade.messageManager.post(messages.duelRequest, { userId, rank })
  }

  sendWuShenHurtAwardGet(awardId: number, layer: number) {
    facade.messageManager.post(messages.wuShenAwardRequest, { awardId, layer })
  }

  sendWuShenGetRankInfo(layer: number) {
    facade.messageManager.post(messages.wuShenRoomRequest, { layer })
  }

  /** Without an award it leads back to the trial. */
  sendWuShenEnter(awardId: number, layer: number) {
    facade.messageManager.post(messages.wuShenEnterRequest, { awardId, layer })
  }

  // ---- the war of clubs

  sendJiazuSign = ask(ProtocolCodes.JIAZU_WAR_SIGN, '发送家族战报名')
  sendJiazuSignNum = ask(ProtocolCodes.JIAZU_WAR_SIGNNUM)
  sendJiazuSubmit = ask(ProtocolCodes.JIAZU_WAR_SUBMIT, '发送家族战提交')

  /** Kind 1 is for oneself, 2 for the whole club. */
  sendJiazuGuWu(kind: number, place: number) {
    facade.messageManager.post(messages.jiazuGuwuRequest, { kind, place })
  }

  // ---- the other events

  sendXunBaoHurtInfo = ask(ProtocolCodes.COPY_XUNBAO_INFO)
  sendCLubBossShiLianInfo = ask(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO)
  sendCLubBossShiLianHurtInfo = ask(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO)
  sendTghjNextFloor = ask(ProtocolCodes.TGHJ_NEXT_FLOOR, '发送下一层')
  sendTGPSAward = ask(ProtocolCodes.TGPS_GET_AWARD, '天宫跑商提交货物')

  sendCifuGet(kind: number) {
    facade.messageManager.post(messages.cifuRequest, { kind })
  }

  sendZhuoYaoGetAward(awardId: number) {
    facade.messageManager.post(messages.zhuoYaoAwardRequest, { awardId })
  }

  sendTghjBox(type: number) {
    console.log('发送获取宝箱', type)
    facade.messageManager.post(messages.tghjBoxRequest, { type })
  }

  sendTghjBoxTrans(type: number) {
    console.log('发送摇宝箱', type)
    facade.messageManager.post(messages.tghjDrawRequest, { type })
  }

  sendTghjBoxRefresh(type: number) {
    console.log('发送宝箱刷新', type)
    facade.messageManager.post(messages.tghjRefreshRequest, { type })
  }
}

/** A request that says no more than its code. Those that decide something leave a trace. */
function ask(code: number, trace?: string) {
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
