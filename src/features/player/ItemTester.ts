import { facade, gameData } from '../../core/roots'
import { AlertKind } from '../../data/AlertKind'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { ItemInfo } from './ItemInfo'

/** The number panel shows what is owned and starts with all of it. */
const USE_MODE = 2

/** Items above this quality are not sold without a question. */
const COMMON_QUALITY = 2

/** What is decided before the server is asked to use or to sell an item. */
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
      USE_MODE,
      template,
      sellPrice,
      sellType,
      count,
      count,
      this,
      use,
    ])
  }

  /** Appearance equipment is put on without further questions. */
  useAdvanceEquip(itemInfo?: ItemInfo | null) {
    if (!itemInfo?.template || !CategoryType.isWaiXingEquip(itemInfo.template.categoryId)) return
    sendUse(itemInfo, 1)
  }

  /** Always the whole stack. */
  sellItem(itemInfo?: ItemInfo | null) {
    if (!itemInfo?.template) return
    if (itemInfo.template.sellType === 0) {
      facade.tipsManager.quickTip.show(getText('itemTip.showTip1'))
      return
    }
    const sell = ifStillHeld(itemInfo, sendSale)
    if (itemInfo.getQuality() <= COMMON_QUALITY) {
      sell()
      return
    }
    gameData
      .getAlert()
      .show(AlertKind.okOrCancel, getQuestion(itemInfo), facade.noAlertUtils.ITEMSELL, 0, this, sell)
  }
}

/** Between a question and its answer the item may go, or become another one. */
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

/** What has no price is thrown away. */
function getQuestion(itemInfo: ItemInfo) {
  const verb = getText(itemInfo.template?.sellPrice === 0 ? 'itemTip.btnLabel5' : 'itemTip.btnLabel4')
  const name = ColorType.getColorStrByQuality(itemInfo.getName(), itemInfo.getQuality())
  return getText('itemTip.showTip2', verb, name)
}
