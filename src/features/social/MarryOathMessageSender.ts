import { facade, gameData } from '../../core/roots'
import { ModuleIds } from '../../data/ModuleIds'
import { PanelTabType } from '../../data/PanelTabType'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { ByteArray } from '../../net/ByteArray'
import { i8, num64, str, wireRecord } from '../../net/wire'

/** Somebody asks the own player to become his sworn brother. */
export class OathRequest extends wireRecord({
  firstId: num64,
  firstName: str,
  firstCareer: i8,
  otherId: num64,
  otherName: str,
  otherCareer: i8,
  /** The token's template id. */
  type: i8,
  /** The place that the own player would take, 2 or 3. */
  pos: i8,
  /** 1 when all three share the cost. */
  isAA: i8,
}) {}

const MARRY_RESULTS: Readonly<Record<number, string>> = {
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

const OATH_RESULTS: Readonly<Record<number, string>> = {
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

/** A marriage and an oath can only be broken by who can pay for it. */
const MARRY_BREAK_RESULTS: Readonly<Record<number, string>> = { 1: '铜币不足，解缘失败' }
const OATH_BREAK_RESULTS: Readonly<Record<number, string>> = { 1: '铜币不足，解义失败' }

/**
 * Carries the messages of marriage and of the sworn brotherhood. AA means that those who bind themselves share the
 * cost. A request and its answer travel under one code, in both directions.
 */
export class MarryOathMessageSender {
  add() {
    const { messageManager: transport } = facade
    transport.addSocketHandler(ProtocolCodes.OATH_TIPS, () => showTip('结义成功'))
    transport.addSocketHandler(ProtocolCodes.OATH_BROTHER_INFO, bytes =>
      gameData.marryOathInfo.brotherInfoUpdate(bytes),
    )
    transport.addSocketHandler(ProtocolCodes.OATH_REQUEST, bytes => showTip(OATH_RESULTS[bytes.readByte()]))
    transport.addSocketHandler(ProtocolCodes.OATH_REPLAY, this.oathRepleyReturn, this)
    transport.addSocketHandler(ProtocolCodes.OATH_INFO, bytes => gameData.marryOathInfo.oathInfoUpdate(bytes))
    transport.addSocketHandler(ProtocolCodes.OATH_DEVOICE, bytes =>
      showTip(OATH_BREAK_RESULTS[bytes.readByte()]),
    )
    transport.addSocketHandler(ProtocolCodes.MARRY_DIVORCE, bytes =>
      showTip(MARRY_BREAK_RESULTS[bytes.readByte()]),
    )
    transport.addSocketHandler(ProtocolCodes.MARRY_REPLEY, this.repleyReturn, this)
    transport.addSocketHandler(ProtocolCodes.MARRY_REQUEST, bytes => showTip(MARRY_RESULTS[bytes.readByte()]))
    transport.addSocketHandler(ProtocolCodes.MARRY_INFOUPDATE, bytes =>
      gameData.marryOathInfo.marryInfoUpate(bytes),
    )
  }

  sendStrengthLevelUp() {
    facade.messageManager.sendCode(ProtocolCodes.MARRY_UP_LEVEL)
  }

  sendMarryApply(userId: number, ringType: number, isAA: boolean) {
    facade.messageManager.write(ProtocolCodes.MARRY_REQUEST, out => {
      out.writeNumber(userId)
      out.writeByte(ringType)
      out.writeBoolean(isAA)
    })
  }

  /** The price is what the answering player pays, 0 for a refusal. */
  sendIsAccept(isAccept: boolean, requesterId: number, ringType: number, price: number) {
    facade.messageManager.write(ProtocolCodes.MARRY_REPLEY, out => {
      out.writeBoolean(isAccept)
      out.writeByte(ringType)
      out.writeNumber(requesterId)
      out.writeShort(price)
    })
  }

  sendBreakMarry() {
    facade.messageManager.sendCode(ProtocolCodes.MARRY_DIVORCE)
  }

  sendAdvanceRing(ringType: number) {
    facade.messageManager.write(ProtocolCodes.MARRY_ADVANCED, out => out.writeByte(ringType))
  }

  sendOathApply(secondId: number, thirdId: number, tokenType: number, isAA: boolean) {
    facade.messageManager.write(ProtocolCodes.OATH_REQUEST, out => {
      out.writeNumber(secondId)
      out.writeNumber(thirdId)
      out.writeByte(tokenType)
      out.writeBoolean(isAA)
    })
  }

  /** The price is what the answering player pays, 0 for a refusal. */
  sendOathRepley(initiatorId: number, isAccept: boolean, position: number, price: number) {
    facade.messageManager.write(ProtocolCodes.OATH_REPLAY, out => {
      out.writeNumber(initiatorId)
      out.writeBoolean(isAccept)
      out.writeByte(position)
      out.writeInt(price)
    })
  }

  sendBreakOath() {
    facade.messageManager.sendCode(ProtocolCodes.OATH_DEVOICE)
  }

  /** 1 raises the token to its next stage, 2 the level of the oath. */
  sendAdvanceXinWu(type: number) {
    facade.messageManager.write(ProtocolCodes.OATH_ADVANCE, out => out.writeByte(type))
  }

  sendGetBrotherInfo() {
    facade.messageManager.sendCode(ProtocolCodes.OATH_BROTHER_INFO)
  }

  private oathRepleyReturn(bytes: ByteArray) {
    const request = new OathRequest().readFrom(bytes)
    facade.moduleManager.openModule(ModuleIds.marryOath, [PanelTabType.sheJiao_oathAccept, request])
  }

  private repleyReturn(bytes: ByteArray) {
    const request = [bytes.readNumber(), bytes.readByte(), bytes.readString(), bytes.readBoolean()]
    facade.moduleManager.openModule(ModuleIds.marryOath, [PanelTabType.sheJiao_marryAccept, request])
  }
}

/** A result without a text shows nothing. */
function showTip(text: string | undefined) {
  if (text) facade.tipsManager.quickTip.show(text)
}
