import { facade, gameData } from '../../core/roots'
import { getText } from '../../data/getText'
import { ProtocolCodes } from '../../data/ProtocolCodes'
import { message } from '../../net/message'
import { i8, i32, list, struct, type Values } from '../../net/wire'

const goodsFields = { shopItemId: i32, count: i32 }
type Goods = Values<typeof goodsFields>
export const buyRequest = message(ProtocolCodes.SHOP_BUY, goodsFields)
/** 0 if the purchase was refused. The packet may contain more fields, which are not needed. */
export const buyReply = message(ProtocolCodes.SHOP_BUY, { isDone: i8 })
/** How many pieces the player has bought of each limited item. */
export const purchasesReply = message(ProtocolCodes.SHOP_INFOS, { goods: list(i32, struct(goodsFields)) })

/** Sends and receives the messages of the shop and of the online reward. */
export class StatMessageSender {
  add() {
    const { messageManager, tipsManager } = facade
    const { statInfo } = gameData
    messageManager.addSocketHandler(ProtocolCodes.ONLINE_AWARD_INFO, bytes =>
      statInfo.onlineAwardUpdate(bytes),
    )
    messageManager.hear(purchasesReply, ({ goods }) => storePurchaseCounts(goods))
    messageManager.hear(buyReply, ({ isDone }) => {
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

/**
 * Stores how many pieces of each item the player has bought. Items that had no count yet are announced together, by one
 * event. Every other item sends its own event when its count changes.
 */
function storePurchaseCounts(goods: readonly Goods[]) {
  const { statInfo } = gameData
  const newItemIds: number[] = []
  for (const { shopItemId, count } of goods) {
    const isNew = statInfo.addShopItem(shopItemId, count)
    if (isNew) newItemIds.push(shopItemId)
  }
  if (newItemIds.length > 0) statInfo.shopItemListUpdate(newItemIds)
}
