import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i32, list, struct } from '../../net/wire'

const goods = { shopItemId: i32, count: i32 }
export const buyRequest = message(ProtocolCodes.SHOP_BUY, goods)
/** What was bought may follow; a purchase that was refused is 0. */
export const buyReply = message(ProtocolCodes.SHOP_BUY, { isDone: i8 })
/** How many of each limited row were bought. */
export const boughtReply = message(ProtocolCodes.SHOP_INFOS, { goods: list(i32, struct(goods)) })

/** Carries the messages of shops and of the online award. */
export class StatMessageSender {
  add() {
    const { messageManager: transport, tipsManager } = facade
    const { statInfo } = gameData
    transport.addSocketHandler(ProtocolCodes.ONLINE_AWARD_INFO, bytes => statInfo.onlineAwardUpdate(bytes))
    transport.hear(boughtReply, ({ goods }) => {
      const news = goods.filter(({ shopItemId, count }) => statInfo.addShopItem(shopItemId, count))
      if (news.length > 0) statInfo.shopItemListUpdate(news.map(({ shopItemId }) => shopItemId))
    })
    transport.hear(buyReply, ({ isDone }) => {
      if (isDone !== 0) tipsManager.quickTip.show(getText('statMessageSender.tip1'))
    })
  }

  sendOnlineAwardGet() {
    facade.messageManager.sendCode(ProtocolCodes.ONLINE_AWARD_GET)
  }

  sendShopBuy(shopItemId: number, count: number) {
    facade.messageManager.post(buyRequest, { shopItemId, count })
  }
}
