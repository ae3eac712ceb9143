import { facade, gameData } from '../../core/roots'
import { ModuleIds } from '../../data/ModuleIds'
import { PanelTabType } from '../../data/PanelTabType'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import {
  breakOathReply,
  divorceReply,
  marryAnswer,
  marryProposalReply,
  marryRequest,
  marryResultReply,
  oathAnswer,
  oathProposalReply,
  oathRequest,
  oathResultReply,
  raiseRingRequest,
  tokenRequest,
} from './bondMessages'

const MARRY_RESULT_TIPS: Readonly<Record<number, string>> = {
  0: '结缘请求已发出',
  1: '等级不够',
  2: '对方不在线',
  3: '对方不是好友',
  4: '不存在该戒指信息',
  5: '对方等级不足',
  6: '对方钻石不足',
  7: '当前已经结缘',
  8: '对方已经结缘',
  9: '对方拒绝结缘',
  17: '操作中,请稍后',
}

const OATH_RESULT_TIPS: Readonly<Record<number, string>> = {
  0: '结义请求已发出',
  1: '等级不够',
  2: '结义成员有人不在线',
  3: '结义成员不是好友',
  4: '不存在信物信息',
  5: '对方等级不足',
  6: '结义成员中有人钻石不足',
  7: '您当前已结义',
  8: '成员中有人已结义',
  9: '结义成员中有人拒绝结义',
  10: '结义称号超出五个字',
  11: '结义称号已存在',
  12: '结义的其他两位成员不能为同一个人',
}

// A marriage or an oath is broken at once, unless the player cannot pay for it.
const MARRY_BREAK_RESULT_TIPS: Readonly<Record<number, string>> = { 1: '铜币不足，解缘失败' }
const OATH_BREAK_RESULT_TIPS: Readonly<Record<number, string>> = { 1: '铜币不足，解义失败' }

/** Sends and receives the messages about marriages and oaths (sworn brotherhood). */
export class MarryOathMessageSender {
  add() {
    const { messageManager } = facade
    messageManager.hear(marryResultReply, ({ result }) => showTip(MARRY_RESULT_TIPS[result]))
    messageManager.hear(marryProposalReply, ({ userId, ringType, nick, isAA }) =>
      openAnswerPanel(PanelTabType.sheJiao_marryAccept, [userId, ringType, nick, isAA]),
    )
    messageManager.hear(divorceReply, ({ result }) => showTip(MARRY_BREAK_RESULT_TIPS[result]))
    messageManager.addSocketHandler(ProtocolCodes.MARRY_INFOUPDATE, bytes =>
      gameData.marryOathInfo.marryInfoUpate(bytes),
    )

    messageManager.hear(oathResultReply, ({ result }) => showTip(OATH_RESULT_TIPS[result]))
    messageManager.hear(oathProposalReply, request =>
      openAnswerPanel(PanelTabType.sheJiao_oathAccept, request),
    )
    messageManager.addSocketHandler(ProtocolCodes.OATH_TIPS, () => showTip('结义成功'))
    messageManager.hear(breakOathReply, ({ result }) => showTip(OATH_BREAK_RESULT_TIPS[result]))
    messageManager.addSocketHandler(ProtocolCodes.OATH_INFO, bytes =>
      gameData.marryOathInfo.oathInfoUpdate(bytes),
    )
    messageManager.addSocketHandler(ProtocolCodes.OATH_BROTHER_INFO, bytes =>
      gameData.marryOathInfo.brotherInfoUpdate(bytes),
    )
  }

  /** Raises the level of the ring. */
  sendStrengthLevelUp() {
    facade.messageManager.sendCode(ProtocolCodes.MARRY_UP_LEVEL)
  }

  sendMarryApply(userId: number, ringType: number, isAA: boolean) {
    facade.messageManager.post(marryRequest, { userId, ringType, isAA })
  }

  /** Answers a marriage proposal. `price` is what this player pays, 0 for a refusal. */
  sendIsAccept(isAccept: boolean, userId: number, ringType: number, price: number) {
    facade.messageManager.post(marryAnswer, { isAccept, ringType, userId, price })
  }

  sendBreakMarry() {
    facade.messageManager.sendCode(ProtocolCodes.MARRY_DIVORCE)
  }

  /** Exchanges the ring for one of the grade `ringType`. */
  sendAdvanceRing(ringType: number) {
    facade.messageManager.post(raiseRingRequest, { ringType })
  }

  sendOathApply(secondId: number, thirdId: number, tokenType: number, isAA: boolean) {
    facade.messageManager.post(oathRequest, { secondId, thirdId, tokenType, isAA })
  }

  /** Answers an oath request. `price` is what this player pays, 0 for a refusal. */
  sendOathRepley(userId: number, isAccept: boolean, pos: number, price: number) {
    facade.messageManager.post(oathAnswer, { userId, isAccept, pos, price })
  }

  sendBreakOath() {
    facade.messageManager.sendCode(ProtocolCodes.OATH_DEVOICE)
  }

  /** Raises the level or the grade of the token. `upgrade` is one of `TokenUpgrade`. */
  sendAdvanceXinWu(upgrade: number) {
    facade.messageManager.post(tokenRequest, { upgrade })
  }

  sendGetBrotherInfo() {
    facade.messageManager.sendCode(ProtocolCodes.OATH_BROTHER_INFO)
  }
}

/** Opens the panel in which the player answers another player's request. */
function openAnswerPanel(tab: number, question: unknown) {
  facade.moduleManager.openModule(ModuleIds.marryOath, [tab, question])
}

/** Results without a text show nothing. */
function showTip(text: string | undefined) {
  if (text) facade.tipsManager.quickTip.show(text)
}
