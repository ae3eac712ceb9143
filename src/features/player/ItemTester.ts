import { facade, gameData } from '../../core/roots'
import { AlertKind } from '../../data/AlertKind'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { ItemInfo } from './ItemInfo'

/** In this mode the number panel shows how many items the player has, and all of them are preselected. */
const USE_ITEM_MODE = 2

/** Items of a higher quality are sold only after a confirmation. */
const MAX_UNCONFIRMED_QUALITY = 2

/** Checks and confirmations before the server is asked to use or to sell an item. */
export class ItemTester {
  useItem(itemInfo: ItemInfo) {
    const { template, count } = itemInfo
    if (!itemInfo.getCanUse(true) || !template) return
    if (template.categoryId === CategoryType.BANGGONG && gameData.selfPlayerInfo?.clubId === 0) {
      facade.tipsManager.quickTip.show('加入家族才能使用')
      return
    }
    if (template.triggers.length > 0) {
      facade.triggerManager.handlerList(template.triggers)
      return
    }
    const use = ifStillHeld(itemInfo, sendUse)
    if (!template.canBatchUse || count <= 1) {
      use(1)
      return
    }
    const { sellPrice, sellType } = template
    const { dispatcher } = facade
    dispatcher.tell(EventNames.common_showNumberPanel, [
      USE_ITEM_MODE,
      template,
      sellPrice,
      sellType,
      count,
      count,
      this,
      use,
    ])
  }

  /** Puts on a piece of appearance equipment. Does nothing for any other item. */
  useAdvanceEquip(itemInfo?: ItemInfo | null) {
    if (!itemInfo?.template || !CategoryType.isWaiXingEquip(itemInfo.template.categoryId)) return
    sendUse(itemInfo, 1)
  }

  /** Sells the whole stack. */
  sellItem(itemInfo?: ItemInfo | null) {
    if (!itemInfo?.template) return
    if (itemInfo.template.sellType === 0) {
      facade.tipsManager.quickTip.show(getText('itemTip.showTip1'))
      return
    }
    const sell = ifStillHeld(itemInfo, sendSale)
    if (itemInfo.getQuality() <= MAX_UNCONFIRMED_QUALITY) {
      sell()
      return
    }
    gameData
      .getAlert()
      .show(AlertKind.okOrCancel, getSellQuestion(itemInfo), facade.noAlertUtils.ITEMSELL, 0, this, sell)
  }
}

/**
 * Wraps `send` for a dialog: it is called only if the item still exists, unchanged, when the player answers. In the
 * meantime the item may be used up, or its id may stand for another item.
 */
function ifStillHeld<Args extends unknown[]>(
  { id, templateId }: ItemInfo,
  send: (held: ItemInfo, ...args: Args) => void,
) {
  return (...args: Args) => {
    const held = gameData.itemInfoList.getItemById(id)
    if (held?.templateId === templateId) send(held, ...args)
  }
}

function sendUse({ id, bagType }: ItemInfo, count: number) {
  facade.selfDataMessageSender.sendUseItem(id, bagType, count)
}

function sendSale({ id, bagType, count }: ItemInfo) {
  facade.selfDataMessageSender.sendSellItem(id, bagType, count)
}

/** Items without a price are discarded, not sold. */
function getSellQuestion(itemInfo: ItemInfo) {
  const verb = getText(itemInfo.template?.sellPrice === 0 ? 'itemTip.btnLabel5' : 'itemTip.btnLabel4')
  const name = ColorType.getColorStrByQuality(itemInfo.getName(), itemInfo.getQuality())
  return getText('itemTip.showTip2', verb, name)
}
