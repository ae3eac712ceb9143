import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { PacketHandler } from '../../net/MessageTransport'
import type { CountedItem } from './smelting'
import * as messages from './weaponMessages'

/** Sends and receives the messages about upgrades of the equipment. */
export class WeaponMessageSender {
  add() {
    const { messageManager } = facade
    const { furnaceInfo, itemInfoList } = gameData
    const handlers: readonly (readonly [code: number, handler: PacketHandler])[] = [
      [ProtocolCodes.WEAPON_STONE_INFO, bytes => furnaceInfo.updateStoneInfo(bytes)],
      [ProtocolCodes.WEAPON_GOD_INFO, bytes => furnaceInfo.updateGodWeaponInfo(bytes)],
      [ProtocolCodes.WEAPON_SOUL_INFO, bytes => furnaceInfo.updateWeaponSoul(bytes)],
      [ProtocolCodes.ITEM_STRENGTH, bytes => itemInfoList.strengthResult(bytes)],
    ]
    for (const [code, handler] of handlers) messageManager.addSocketHandler(code, handler)
    messageManager.hear(messages.rerollReply, ({ slot }) => furnaceInfo.xilianResult(slot))
    messageManager.hear(messages.furnaceReply, ({ exp, level }) => furnaceInfo.updatePotInfo(level, exp))
    messageManager.hear(messages.godWeaponUnlockedReply, ({ type }) => {
      const name = getText(`WeaponMessageSender.godType${type}`)
      facade.tipsManager.quickTip.show(getText('WeaponMessageSender.text1', name))
    })
  }

  /** Strengthens a worn piece. `stoneId` and `perfectId` are no longer used. */
  sendEquipStrength(itemId: number, stoneId = 0, perfectId = 0) {
    facade.messageManager.post(messages.strengthenRequest, { itemId, stoneId, perfectId })
  }

  sendWeaponSoulUp(levels: number) {
    facade.messageManager.post(messages.upgradeWeaponSoulRequest, { levels })
  }

  /** Type 0 puts the current god weapon away. */
  sendWeaponGodUse(type: number) {
    facade.messageManager.post(messages.useGodWeaponRequest, { type })
  }

  /** Upgrades a god weapon by one star. */
  sendWeaponGadUp(type: number) {
    facade.messageManager.post(messages.upgradeGodWeaponRequest, { type })
  }

  /** Upgrades the gem of an equipment slot. */
  sendStoneUp(categoryId: number, stoneType: number, materials: readonly CountedItem[]) {
    facade.messageManager.post(messages.upgradeGemRequest, {
      categoryId,
      stoneType,
      materials: materials.map(toFields),
    })
  }

  /** Smelts pieces in the furnace that are worse than the worn ones, or equal to them. */
  sendPotUpdate(worse: readonly CountedItem[], equal: readonly CountedItem[] = []) {
    const pieces = [...worse, ...equal].map(toFields)
    console.log('熔炼装备数量：', pieces.length)
    for (const { id, count } of pieces) console.log('熔炼装备', id, count)
    facade.messageManager.post(messages.smeltRequest, { pieces })
  }
}

const toFields = ([id, count]: CountedItem) => ({ id, count })
