import { facade, gameData } from '../../core/roots'
import { CommonStaticType } from '../../data/CommonStaticType'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { PacketHandler } from '../../net/MessageTransport'
import { message } from '../../net/message'
import { bool, i8, i16, i32 } from '../../net/wire'
import { usedShape } from './FashionInfo'

const outfitFields = { templateId: i32, type: i16 }
export const activateOutfitRequest = message(ProtocolCodes.FASHION_ACTIVE, outfitFields)
/** Upgrades an outfit by one star. */
export const upgradeOutfitRequest = message(ProtocolCodes.FASHION_UPSTAR, outfitFields)
/** Puts on or takes off an outfit, or the shape of a companion's stage. */
export const wearRequest = message(ProtocolCodes.FASHION_MOVEEQUIP, {
  /** The outfit; 0 for the shape of a stage. */
  templateId: i32,
  /** Names a stage by the number of one of its stars, see `AdvanceItem.currentUseStar`. 0 for an outfit. */
  starCount: i16,
  advanceType: i8,
  fashionType: i8,
  /** 1 puts the outfit or shape on, 2 takes it off. */
  operator: i8,
})
/** The kinds of pills that a companion can eat, as numbered in requests. */
export const PillKind = { growth: 1, potential: 2 } as const
/** The collections that have rewards, as numbered in requests. */
export const CollectionKind = { atlas: 1, outfitSets: 2 } as const

/** Upgrades a companion by one star. With `isBuy` the player pays diamonds for missing materials. */
export const upgradeCompanionRequest = message(ProtocolCodes.ADVANCE_UPDATE, { type: i8, isBuy: bool })
export const upgradePetRequest = message(ProtocolCodes.PET_ADVANCE, { isBuy: bool })
/** Lets a companion eat pills of one `PillKind`. */
export const eatPillsRequest = message(ProtocolCodes.ADVANCE_QN_WX, { type: i8, kind: i8, count: i16 })
export const eatPetPillsRequest = message(ProtocolCodes.PET_QN_WX, { kind: i8, count: i16 })
/** Activates a companion. */
export const activateCompanionRequest = message(ProtocolCodes.ADVANCE_JIHUO, { type: i8 })
/** Claims a reward of one `CollectionKind`. */
export const collectionAwardRequest = message(ProtocolCodes.TU_JIAN_GET_AWARD, { templateId: i32, kind: i8 })
/** Upgrades the soul of a companion by one level. */
export const upgradeSoulRequest = message(ProtocolCodes.ADVANCE_SOUL_UPDATE, { type: i8 })

/** The server's message about the outfit or shape that is worn from now on. */
export const usedShapeReply = message(ProtocolCodes.FASHION_MOVEEQUIP, usedShape)

const { style_Pet: PET } = CommonStaticType

/** Sends and receives the messages about outfits and companions. The pet has some message codes of its own. */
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

  // ---- outfits and the atlas

  /** Unlocks an outfit or an atlas card. */
  sendActive(type: number, templateId: number) {
    facade.messageManager.post(activateOutfitRequest, { templateId, type })
  }

  /** Upgrades an outfit or an atlas card by one star. */
  sendUpStar(type: number, templateId: number) {
    facade.messageManager.post(upgradeOutfitRequest, { templateId, type })
  }

  /** Puts on or takes off an outfit or a companion's shape, see `wearRequest`. */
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

  /** Claims a reward of the atlas (图鉴) or of the outfit sets. The kind is a `CollectionKind`. */
  sendTuJianAward(kind: number, templateId: number) {
    facade.messageManager.post(collectionAwardRequest, { templateId, kind })
  }

  // ---- companions

  /** Upgrades a companion by one star. With `isBuy` the player pays diamonds for missing materials. */
  sendAdvanceUp(type: number, isBuy: boolean) {
    const { messageManager } = facade
    if (type === PET) messageManager.post(upgradePetRequest, { isBuy })
    else messageManager.post(upgradeCompanionRequest, { type, isBuy })
  }

  /** Lets a companion eat potential pills (潜能丹) or growth pills (成长丹). The kind is a `PillKind`. */
  sendUseQnWx(type: number, kind: number, count: number) {
    const { messageManager } = facade
    if (type === PET) messageManager.post(eatPetPillsRequest, { kind, count })
    else messageManager.post(eatPillsRequest, { type, kind, count })
  }

  /** Activates a companion (激活). */
  sendJihuo(type: number) {
    facade.messageManager.post(activateCompanionRequest, { type })
  }

  /** Activates the pet. */
  sendJihuoPet() {
    facade.messageManager.sendCode(ProtocolCodes.PET_INFO_UPDATE)
  }

  sendSoulLevelUp(type: number) {
    facade.messageManager.post(upgradeSoulRequest, { type })
  }
}
