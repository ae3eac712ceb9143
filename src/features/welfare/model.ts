import { facade, gameData } from '../../core/roots'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import type { Made, Model } from '../Model'
import { DailyFirstRechargeInfo } from './DailyFirstRechargeInfo'
import { FeiXianInfo } from './FeiXianInfo'
import { HolidayInfo } from './HolidayInfo'
import { LuckyTreasureMessageSender } from './LuckyTreasureMessageSender'
import { OpenInfo } from './OpenInfo'
import { WelfareInfo } from './WelfareInfo'
import { WelfareMessageSender } from './WelfareMessageSender'

const sessionState = {
  feiXianInfo: () => new FeiXianInfo(),
  dailyFirstRechargeInfo: () => new DailyFirstRechargeInfo(),
  holidayInfo: () => new HolidayInfo(),
  welfareInfo: () => new WelfareInfo(),
  openInfo: () => new OpenInfo(),
}

const senders = {
  welfareMessageSender: () => new WelfareMessageSender(),
  luckyTreasureMessageSender: () => new LuckyTreasureMessageSender(),
}

declare module '../../game/GameData' {
  interface GameData extends Made<typeof sessionState> {}
}

declare module '../../game/GameFacade' {
  interface GameFacade extends Made<typeof senders> {}
}

export const model: Model = { sessionState, senders, addReplyHandlers }

function addReplyHandlers() {
  const { messageManager } = facade
  const { dailyFirstRechargeInfo, feiXianInfo, openInfo, statInfo } = gameData
  messageManager.addSocketHandler(ProtocolCodes.DAILY_FIRST_RECHARGE_INFO, bytes =>
    dailyFirstRechargeInfo.infoUpdate(bytes),
  )
  messageManager.addSocketHandler(ProtocolCodes.RETURNGIFT_INFO, bytes => statInfo.getReturnGiftInfo(bytes))
  messageManager.addSocketHandler(ProtocolCodes.FEIXIAN_INFO_UPDATE, bytes => feiXianInfo.setData(bytes))
  messageManager.addSocketHandler(ProtocolCodes.LOGINGIFT_INFO_UPDATE, bytes =>
    openInfo.setLoginGiftInfo(bytes),
  )
  messageManager.addSocketHandler(ProtocolCodes.OPEN_SELFINFO_UPDATE, bytes =>
    openInfo.setOpenSelfInfo(bytes),
  )
  messageManager.addSocketHandler(ProtocolCodes.WAI_XING_CHONG_JIE_INFO, bytes =>
    openInfo.updateWaiXingChongJieInfo(bytes),
  )
}
