import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { PacketHandler } from '../../net/MessageTransport'
import { message } from '../../net/message'
import { bool, i8, i16, i32 } from '../../net/wire'
import { usedShape } from './FashionInfo'

const fashion = { templateId: i32, type: i16 }
export const activateFashionRequest = message(ProtocolCodes.FASHION_ACTIVE, fashion)
export const raiseFashionRequest = message(ProtocolCodes.FASHION_UPSTAR, fashion)
/** A fashion by its template id, or without one the shape of a stage by its star. */
export const wearRequest = message(ProtocolCodes.FASHION_MOVEEQUIP, {
  templateId: i32,
  starCount: i16,
  advanceType: i8,
  fashionType: i8,
  /** 1 puts it on, 2 takes it off. */
  operator: i8,
})
/** With `isBuy` diamonds pay for the missing materials. */
export const advanceRequest = message(ProtocolCodes.ADVANCE_UPDATE, { type: i8, isBuy: bool })
export const advancePetRequest = message(ProtocolCodes.PET_ADVANCE, { isBuy: bool })
/** Pills of understanding are kind 1, those of potential kind 2. */
export const eatPillsRequest = message(ProtocolCodes.ADVANCE_QN_WX, { type: i8, kind: i8, count: i16 })
export const eatPetPillsRequest = message(ProtocolCodes.PET_QN_WX, { kind: i8, count: i16 })
export const firstAdvanceRequest = message(ProtocolCodes.ADVANCE_JIHUO, { type: i8 })
/** An award of the atlas is kind 1, one of the collected looks kind 2. */
export const collectionAwardRequest = message(ProtocolCodes.TU_JIAN_GET_AWARD, { templateId: i32, kind: i8 })
export const refineSoulRequest = message(ProtocolCodes.ADVANCE_SOUL_UPDATE, { type: i8 })

/** What is in use from now on, a fashion or the shape of a stage. */
export const usedShapeReply = message(ProtocolCodes.FASHION_MOVEEQUIP, usedShape)

const { style_Pet: PET } = CommonStaticType

/** Carries the messages of looks and advance systems. The pet has codes of its own. */
export class FashionMessageSender {
  add() {
    const { advanceItemList, fashionInfo } = gameData
    const handlers: readonly (readonly [code: number, handler: PacketHandler])[] = [
      [ProtocolCodes.ADVANCE_SOUL_UPDATE, bytes => advanceItemList.soulLevelUpdate(bytes)],
      [ProtocolCodes.TU_JIAN_GET_AWARD, bytes => fashionInfo.tuJianAwardRecordUpdate(bytes)],
      [ProtocolCodes.ADVANCE_EQUIP_UPDATE, bytes => advanceItemList.addEquipList(bytes)],
      [ProtocolCodes.FASHION_INFO_LIST, bytes => fashionInfo.init(bytes)],
      [ProtocolCodes.FASHION_INFO, bytes => fashionInfo.updateInfo(bytes)],
      [ProtocolCodes.ADVANCE_UPDATE, bytes => advanceItemList.init(bytes)],
      [ProtocolCodes.PET_INFO_UPDATE, bytes => advanceItemList.petInit(bytes)],
    ]
    for (const [code, handler] of handlers) facade.messageManager.addSocketHandler(code, handler)
    facade.messageManager.hear(usedShapeReply, ({ type, id }) => fashionInfo.setHuaXing(type, id))
  }

  // ---- fashions

  sendActive(type: number, templateId: number) {
    facade.messageManager.post(activateFashionRequest, { templateId, type })
  }

  sendUpStar(type: number, templateId: number) {
    facade.messageManager.post(raiseFashionRequest, { templateId, type })
  }

  /** Puts a fashion or the shape of a stage on with 1, or off with 2. */
  sendMoveEquip(
    templateId: number,
    starCount: number,
    advanceType: number,
    fashionType: number,
    operator: number,
  ) {
    console.log(templateId, starCount, advanceType, fashionType, operator, '||||')
    facade.messageManager.post(wearRequest, { templateId, starCount, advanceType, fashionType, operator })
  }

  sendTuJianAward(kind: number, templateId: number) {
    facade.messageManager.post(collectionAwardRequest, { templateId, kind })
  }

  // ---- advance systems

  sendAdvanceUp(type: number, isBuy: boolean) {
    const { messageManager } = facade
    if (type === PET) messageManager.post(advancePetRequest, { isBuy })
    else messageManager.post(advanceRequest, { type, isBuy })
  }

  sendUseQnWx(type: number, kind: number, count: number) {
    const { messageManager } = facade
    if (type === PET) messageManager.post(eatPetPillsRequest, { kind, count })
    else messageManager.post(eatPillsRequest, { type, kind, count })
  }

  sendJihuo(type: number) {
    facade.messageManager.post(firstAdvanceRequest, { type })
  }

  sendJihuoPet() {
    facade.messageManager.sendCode(ProtocolCodes.PET_INFO_UPDATE)
  }

  sendSoulLevelUp(type: number) {
    facade.messageManager.post(refineSoulRequest, { type })
  }
}
