import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import * as messages from './welfareMessages'

/** Sends and receives the messages of the welfare window and of the holiday. */
export class WelfareMessageSender {
  add() {
    const { messageManager } = facade
    messageManager.hear(messages.purchaseCountsReply, ({ products }) =>
      gameData.welfareInfo.zhuanShuGiftInfoUpdate(products),
    )
    messageManager.hear(messages.recoverReply, ({ activity, money }) =>
      gameData.welfareInfo.resRecoverInfoUpdate(activity, money),
    )
    messageManager.hear(messages.packGiftReply, ({ state }) => gameData.statInfo.setKuozhanGiftInfo(state))
    messageManager.addSocketHandler(ProtocolCodes.MONTH_CARD_INFO, bytes =>
      gameData.welfareInfo.monthCardInfoUpdate(bytes),
    )
    messageManager.addSocketHandler(ProtocolCodes.WEEK_SIGN_GET_AWARD, bytes =>
      gameData.welfareInfo.weekSignInfoUpdate(bytes),
    )
    messageManager.hear(messages.giftCodeReply, ({ result }) =>
      gameData.welfareInfo.showActiveCodeTips(result),
    )
    messageManager.addSocketHandler(ProtocolCodes.HOLIDAY_SIGN_INFO, bytes =>
      gameData.holidayInfo.signRecordUpdate(bytes),
    )
  }

  /** Signs in for a day of this week, from 1 (Monday) to 7 (Sunday). */
  sendGetSignAward(day: number) {
    facade.messageManager.post(messages.signInRequest, { day })
  }

  /** Redeems a gift code. */
  sendActiveCode(code: string) {
    facade.messageManager.post(messages.giftCodeRequest, { code })
  }

  /** Claims today's reward of the month card. */
  sendMonthCardAward() {
    facade.messageManager.post(messages.monthCardRequest, {})
  }

  /** Recovers the missed rewards of the day before. The money is one of `RecoveryMoney`. */
  sendGetResRecoverAward(money: number) {
    facade.messageManager.post(messages.recoverRequest, { money })
  }

  /** Asks for the state of the gift for players with all resource packs, or claims it; see `PackGiftRequest`. */
  sendKuozhanAward(state: number) {
    facade.messageManager.post(messages.packGiftRequest, { state })
  }

  /** Claims the gift of a sign-in day of the holiday. Days count from 1. */
  sendGetHolidaySignAward(templateId: number, day: number) {
    facade.messageManager.post(messages.holidaySignRequest, { templateId, day })
  }
}
