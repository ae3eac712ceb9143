import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { PacketHandler } from '../../net/MessageTransport'
import { message } from '../../net/message'
import { bool, i8, i16, i32 } from '../../net/wire'
import { usedShape } from './FashionInfo'

const fashion = { templateId: i32, type: i16 }
export const activateFashionRequest = message(ProtocolCodes.FASHION_ACTIVE, fashion)
/** Upgrades a fashion by one star. */
export const raiseFashionRequest = message(ProtocolCodes.FASHION_UPSTAR, fashion)
/** Names a fashion by `templateId`, or, if that is 0, the shape of a companion's stage by `starCount`. */
export const wearRequest = message(ProtocolCodes.FASHION_MOVEEQUIP, {
  templateId: i32,
  starCount: i16,
  advanceType: i8,
  fashionType: i8,
  /** 1 puts it on, 2 takes it off. */
  operator: i8,
})
/** With `isBuy` the player pays diamonds for missing materials. */
export const advanceRequest = message(ProtocolCodes.ADVANCE_UPDATE, { type: i8, isBuy: bool })
export const advancePetRequest = message(ProtocolCodes.PET_ADVANCE, { isBuy: bool })
/** Kind 1 are understanding pills, kind 2 potential pills. */
export const eatPillsRequest = message(ProtocolCodes.ADVANCE_QN_WX, { type: i8, kind: i8, count: i16 })
export const eatPetPillsRequest = message(ProtocolCodes.PET_QN_WX, { kind: i8, count: i16 })
/** Activates a companion. */
export const firstAdvanceRequest = message(ProtocolCodes.ADVANCE_JIHUO, { type: i8 })
/** Kind 1 are awards of the atlas, kind 2 awards of the outfit sets. */
export const collectionAwardRequest = message(ProtocolCodes.TU_JIAN_GET_AWARD, { templateId: i32, kind: i8 })
/** Upgrades the soul of a companion by one level. */
export const refineSoulRequest = message(ProtocolCodes.ADVANCE_SOUL_UPDATE, { type: i8 })

/** The fashion or the stage's shape that is worn from now on. */
export const usedShapeReply = message(ProtocolCodes.FASHION_MOVEEQUIP, usedShape)

const { style_Pet: PET } = CommonStaticType

/** Sends and receives the messages about fashions and companions. The pet has some message codes of its own. */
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

  /** Puts on a fashion or the shape of a companion's stage with operator 1, and takes it off with 2. */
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

  /** Claims an award of the atlas (图鉴) or of the outfit sets. */
  sendTuJianAward(kind: number, templateId: number) {
    facade.messageManager.post(collectionAwardRequest, { templateId, kind })
  }

  // ---- companions

  sendAdvanceUp(type: number, isBuy: boolean) {
    const { messageManager } = facade
    if (type === PET) messageManager.post(advancePetRequest, { isBuy })
    else messageManager.post(advanceRequest, { type, isBuy })
  }

  /** Lets a companion eat potential pills (潜能) or understanding pills (悟性). */
  sendUseQnWx(type: number, kind: number, count: number) {
    const { messageManager } = facade
    if (type === PET) messageManager.post(eatPetPillsRequest, { kind, count })
    else messageManager.post(eatPillsRequest, { type, kind, count })
  }

  /** Activates a companion (激活). */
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
