import { facade, gameData } from '../../core/roots'
import { EventNames } from '../../data/EventNames'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { Message } from '../../net/message'
import type { SceneModule } from '../../scene/SceneModule'
import type { ScenePanelController } from '../hud/ScenePanelController'
import * as messages from './eventMessages'

/** Sends the requests of the timed events, and handles the messages about them. */
export class WarMessageSender {
  /** Registers the handlers. Called once, when the scene is created: they are never removed. */
  add({ scenePanelController }: SceneModule) {
    addMeleeHandlers()
    addWarOfGodsHandlers()
    addClubWarHandlers()
    addDuelHandlers()
    addBlessingHandlers()
    addHuntHandlers()
    addIllusionHandlers()
    addMerchantHandlers()
    addMatchHandlers(scenePanelController)
  }

  // ---- searches for a match

  sendLieMoMatchStart = makeSender(ProtocolCodes.LIEMO_MATCH_BEGIN) // demon hunt
  sendLieMoMatchCancel = makeSender(ProtocolCodes.LIEMO_QUIT_MATCH)
  sendWarOfKingsMatchStart = makeSender(ProtocolCodes.WAR_OF_KINGS_MATCH) // war of kings
  sendWarOfKingsMatchCancel = makeSender(ProtocolCodes.WAR_OF_KINGS_QUIT_MATCH)
  sendWuShenMatchCancel = makeSender(ProtocolCodes.WUSHEN_MATCH_CANCEL)
  sendXunBaoMatch = makeSender(ProtocolCodes.COPY_XUNBAO_MATCH, '寻宝撮合开始') // treasure hunt
  sendXunBaoMatchExit = makeSender(ProtocolCodes.COPY_XUNBAO_MATCH_EXIT)
  sendZhuoYaoMatch = makeSender(ProtocolCodes.ZHUOYAO_MATCH) // imp hunt
  sendZhuoYaoMatchExit = makeSender(ProtocolCodes.ZHUOYAO_MATCH_EXIT)
  sendTGHJMatch = makeSender(ProtocolCodes.TGHJ_MATCH, '发送天宫幻境撮合') // palace of illusions
  sendTGHJMatchExit = makeSender(ProtocolCodes.TGHJ_MATCH_EXTI)

  /** The war of gods is entered like any copy. */
  sendWuShenMatchStart() {
    facade.copyMessageSender.sendEnterCopy(gameData.allTemplates.copyTemplateList.WUSHEN_COPYID)
  }

  // ---- the demon hunt

  /** Pays diamonds to replace the offers in the demon hunt. */
  sendLieMoAwardRefresh = makeSender(ProtocolCodes.LIEMO_AWARD_REFRESH)
  /** Asks for the experience that the player has won in the demon hunt. */
  sendLieMoGetInfo = makeSender(ProtocolCodes.LIEMO_EXP_UPDATE)

  /** Exchanges souls for a treasure in the demon hunt (兑换). */
  sendLieMoDuiHuan(offerId: number) {
    facade.messageManager.post(messages.demonHuntExchangeRequest, { offerId })
  }

  // ---- duels, the war of kings, the war of gods

  /** No button of the game sends this request. */
  sendDoushenAddTime = makeSender(ProtocolCodes.DOUSHEN_TIMES)
  /** Claims the award for the player's place in the duel ranking. */
  sendDoushenAward = makeSender(ProtocolCodes.DOUSHEN_AWARD)
  /** Asks for the player's winning streak (连斩). */
  sendWarOfKingsGetLianZhan = makeSender(ProtocolCodes.WAR_OF_KINGS_GET_LIANZHAN)

  /** Challenges the player who holds the place `rank` in the duel ranking. */
  sendDoushenFight(userId: number, rank: number) {
    console.log('发送斗神挑战', userId, rank)
    facade.messageManager.post(messages.duelRequest, { userId, rank })
  }

  /** Claims a box of the trial in the war of gods. */
  sendWuShenHurtAwardGet(awardId: number, layer: number) {
    facade.messageManager.post(messages.warGodsAwardRequest, { awardId, layer })
  }

  /** Asks for the best players in a layer of the war of gods. */
  sendWuShenGetRankInfo(layer: number) {
    facade.messageManager.post(messages.warGodsRankRequest, { layer })
  }

  /** Enters another layer of the war of gods. Award id 0 leads back to the trial. */
  sendWuShenEnter(awardId: number, layer: number) {
    facade.messageManager.post(messages.warGodsEnterRequest, { awardId, layer })
  }

  // ---- the club war

  /** Signs the player's club up for the club war. */
  sendJiazuSign = makeSender(ProtocolCodes.JIAZU_WAR_SIGN, '发送家族战报名')
  /** Asks whether the player's club has signed up for the club war. */
  sendJiazuSignNum = makeSender(ProtocolCodes.JIAZU_WAR_SIGNNUM)
  /** Hands in the player's crystal in the club war. */
  sendJiazuSubmit = makeSender(ProtocolCodes.JIAZU_WAR_SUBMIT, '发送家族战提交')

  /**
   * Buys an encouragement (鼓舞). `kind` is 1 for the player alone, and 2 for his whole club. `place` is the number of the
   * property that it raises: 1 is attack, 2 defence, 3 health.
   */
  sendJiazuGuWu(kind: number, place: number) {
    facade.messageManager.post(messages.encourageRequest, { kind, place })
  }

  // ---- the other events

  /** Asks for the player's damage in the treasure hunt. */
  sendXunBaoHurtInfo = makeSender(ProtocolCodes.COPY_XUNBAO_INFO)
  /** Asks for the current boss of the club trial. */
  sendCLubBossShiLianInfo = makeSender(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO)
  /** Asks for the player's damage in the club trial. */
  sendCLubBossShiLianHurtInfo = makeSender(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO)
  /** Goes up to the next floor of the palace of illusions. */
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

  /** Draws a reward from a box of the palace of illusions. */
  sendTghjBoxTrans(type: number) {
    console.log('发送摇宝箱', type)
    facade.messageManager.post(messages.illusionDrawRequest, { type })
  }

  /** Refills a box of the palace of illusions. */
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

// ---- the handlers of each event

function addMeleeHandlers() {
  const { daLuanDouInfo, luanDou2Info } = gameData.warDatas
  hear(messages.campMeleeReply, reply => daLuanDouInfo.init(reply))
  hear(messages.campMeleeRankReply, reply => daLuanDouInfo.initRank(reply))
  hear(messages.meleeReply, reply => luanDou2Info.init(reply))
}

function addWarOfGodsHandlers() {
  const { wuShenInfo } = gameData.warDatas
  hear(messages.warGodsLayerReply, reply => wuShenInfo.init(reply))
  hear(messages.warGodsTrialReply, reply => wuShenInfo.setHurtInfo(reply))
  hear(messages.warGodsRankReply, reply => wuShenInfo.setRankInfo(reply))
  hear(messages.warGodsEntriesReply, reply => wuShenInfo.setNums(reply))
}

function addClubWarHandlers() {
  const { jiazuWarInfo } = gameData.warDatas
  const { quickTip } = facade.tipsManager
  hear(messages.clubWarReply, reply => jiazuWarInfo.initInfo(reply))
  hear(messages.encouragementsReply, reply => jiazuWarInfo.initGuWu(reply))
  hear(messages.clubWarSigningReply, reply => jiazuWarInfo.initSign(reply))
  hear(messages.clubWarCrystalReply, reply => jiazuWarInfo.initCollect(reply))
  hear(messages.clubWarPointsReply, reply => jiazuWarInfo.initPoints(reply))
  hear(messages.encourageReply, ({ rate }) =>
    quickTip.show(rate === 0 ? '鼓励成功' : `鼓舞失败，成功率+${rate}%`),
  )
  hearCode(ProtocolCodes.JIAZU_WAR_SUBMIT, '收到家族战提交', () => {
    jiazuWarInfo.hasCollectSubmit = false
  })
}

/** The messages about duels and about the war of kings: in both, one player fights against another. */
function addDuelHandlers() {
  const { dispatcher, messageManager } = facade
  const { douShenInfo } = gameData.warDatas
  hear(messages.duelReply, reply => douShenInfo.initFightResult(reply), '收到斗神返回')
  // The result window decodes the message.
  messageManager.addSocketHandler(ProtocolCodes.WAR_OF_KINGS_AWARD, bytes => {
    const { WANGZHE_COPYID } = gameData.allTemplates.copyTemplateList
    dispatcher.tell(EventNames.copy_showComplatePanel, [WANGZHE_COPYID, bytes])
  })
}

function addBlessingHandlers() {
  const { cifuInfo } = gameData.warDatas
  hear(messages.blessingReply, reply => cifuInfo.initState(reply))
  hear(messages.openEnvelopeReply, reply => cifuInfo.initGet(reply))
}

/** The events in which players hunt imps, demons or a boss. */
function addHuntHandlers() {
  const { messageManager } = facade
  const { clubBossInfo, lieMoInfo, qmzfInfo, xunbaoInfo, zhuoyaoInfo } = gameData.warDatas
  hear(messages.impHuntReply, reply => zhuoyaoInfo.initInfo(reply))
  hear(messages.impHuntTimeReply, reply => zhuoyaoInfo.initMonsterTime(reply))
  // Nothing to do: `impHuntReply` has the state of all boxes.
  messageManager.addSocketHandler(ProtocolCodes.ZHUOYAO_AWARD, () => {})
  hear(messages.demonHuntOffersReply, reply => lieMoInfo.infoUpdate(reply))
  hear(messages.demonHuntExperienceReply, reply => lieMoInfo.expUpdate(reply))
  messageManager.addSocketHandler(ProtocolCodes.COPY_XUNBAO_INFO, bytes => xunbaoInfo.setXunBaoInfo(bytes))
  messageManager.addSocketHandler(ProtocolCodes.CLUB_BOSS_COPY_SHILIANINFO, bytes =>
    clubBossInfo.setShiLianCopyInfo(bytes),
  )
  messageManager.addSocketHandler(ProtocolCodes.CLUB_BOSS_COPY_SELFINFO, bytes =>
    clubBossInfo.setShiLianSelfInfo(bytes),
  )
  hear(messages.peoplesBossRankReply, reply => qmzfInfo.updateRankInfo(reply))
  hear(messages.peoplesBossOwnReply, reply => qmzfInfo.updatePersonInfo(reply))
}

function addIllusionHandlers() {
  const { tghjInfo } = gameData.warDatas
  hear(messages.illusionReply, reply => tghjInfo.initInfo(reply))
  hear(messages.illusionBoxReply, reply => tghjInfo.initBox(reply), '获取宝箱返回')
  hear(messages.illusionDrawReply, reply => tghjInfo.initTrans(reply), '摇宝箱返回')
  hearCode(ProtocolCodes.TGHJ_NEXT_FLOOR, '收到下一层', () => tghjInfo.nextFloor())
}

function addMerchantHandlers() {
  const { tgpsInfo } = gameData.warDatas
  hear(messages.merchantsReply, reply => tgpsInfo.updateInfo(reply), '天宫跑商商品信息')
  hearCode(ProtocolCodes.TGPS_GET_AWARD, '天宫跑商提交返回', () => tgpsInfo.awardReturn())
}

/** The panel of a search for opponents or teammates closes when the search is over. */
function addMatchHandlers(panels: ScenePanelController) {
  const hearMatch = (matchReply: Message<{ result: number }>, closePanel: () => void) =>
    hear(matchReply, ({ result }) => {
      if (result < messages.MatchState.over) return
      closePanel()
      if (result === messages.MatchState.noEntryLeft) facade.tipsManager.quickTip.show('次数已用完')
    })
  hearMatch(messages.impHuntMatchReply, () => panels.hideZhuoYaoMatchPanel())
  hearMatch(messages.treasureHuntMatchReply, () => panels.hideXunBaoMatchPanel())
  hearMatch(messages.demonHuntMatchReply, () => panels.hideLieMoMatchPanel())
  hearMatch(messages.illusionMatchReply, () => panels.hideTGHJMatchPanel())
}

/** Registers the handler of a message, and logs the given text whenever it arrives. */
function hear<T>(message: Message<T>, handler: (reply: T) => unknown, trace?: string) {
  facade.messageManager.hear(message, reply => {
    if (trace) console.log(trace)
    handler(reply)
  })
}

/** Registers the handler of a message without content, and logs the given text whenever it arrives. */
function hearCode(code: number, trace: string, handler: () => unknown) {
  facade.messageManager.addSocketHandler(code, () => {
    console.log(trace)
    handler()
  })
}
