import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import * as messages from './welfareMessages'

/** Carries the messages of the welfare. */
export class WelfareMessageSender {
  add() {
    const { messageManager: transport } = facade
    transport.hear(messages.paidReply, ({ products }) =>
      gameData.welfareInfo.zhuanShuGiftInfoUpdate(products),
    )
    transport.hear(messages.recoverReply, ({ activity, money }) =>
      gameData.welfareInfo.resRecoverInfoUpdate(activity, money),
    )
    transport.hear(messages.packGiftReply, ({ state }) => gameData.statInfo.setKuozhanGiftInfo(state))
    transport.addSocketHandler(ProtocolCodes.MONTH_CARD_INFO, bytes =>
      gameData.welfareInfo.monthCardInfoUpdate(bytes),
    )
    transport.addSocketHandler(ProtocolCodes.WEEK_SIGN_GET_AWARD, bytes =>
      gameData.welfareInfo.weekSignInfoUpdate(bytes),
    )
    transport.hear(messages.giftCodeReply, ({ result }) => gameData.welfareInfo.showActiveCodeTips(result))
    transport.addSocketHandler(ProtocolCodes.HOLIDAY_SIGN_INFO, bytes =>
      gameData.holidayInfo.signRecordUpdate(bytes),
    )
  }

  /** 1 Monday to 7 Sunday. */
  sendGetSignAward(day: number) {
    facade.messageManager.post(messages.signRequest, { day })
  }

  sendActiveCode(code: string) {
    facade.messageManager.post(messages.giftCodeRequest, { code })
  }

  sendMonthCardAward() {
    facade.messageManager.post(messages.monthCardRequest, {})
  }

  /** 2 diamonds, 3 copper. */
  sendGetResRecoverAward(money: number) {
    facade.messageManager.post(messages.recoverRequest, { money })
  }

  /** 1 asks for the state, 2 claims the gift. */
  sendKuozhanAward(state: number) {
    facade.messageManager.post(messages.packGiftRequest, { state })
  }

  /** Days count from 1. */
  sendGetHolidaySignAward(templateId: number, day: number) {
    facade.messageManager.post(messages.holidaySignRequest, { templateId, day })
  }
}
