import { facade, gameData } from '../../core/roots'
import { CategoryType } from '../../data/CategoryType'
import { ColorType } from '../../data/ColorType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import type { ItemTemplateInfo } from '../../data/templates/ItemTemplateInfo'
import { ask } from '../../ui/common/ask'
import type { ItemInfo } from './ItemInfo'

/** In this mode the number panel asks how many items the player wants to use. */
const USE_ITEM_MODE = 2

/** Items of a higher quality are sold only after a confirmation. */
const MAX_UNCONFIRMED_QUALITY = 2

/** Checks and confirmations before the server is asked to use or to sell an item. */
export class ItemTester {
  useItem(itemInfo: ItemInfo) {
    const { template, count } = itemInfo
    if (!itemInfo.getCanUse(true) || !template) return
    const needsClub = template.categoryId === CategoryType.BANGGONG
    if (needsClub && gameData.selfPlayerInfo?.clubId === 0) {
      facade.tipsManager.quickTip.show('加入家族才能使用')
      return
    }
    if (template.triggers.length > 0) {
      facade.triggerManager.handlerList(template.triggers)
      return
    }
    if (template.canBatchUse && count > 1) this.askHowManyToUse(itemInfo, template)
    else useIfHeld(itemInfo, 1)
  }

  private askHowManyToUse({ id, templateId, count }: ItemInfo, template: ItemTemplateInfo) {
    const { sellPrice, sellType } = template
    const initialCount = count
    const maxCount = count
    const use = (chosenCount: number) => useIfHeld({ id, templateId }, chosenCount)
    facade.dispatcher.tell(EventNames.common_showNumberPanel, [
      USE_ITEM_MODE,
      template,
      sellPrice,
      sellType,
      initialCount,
      maxCount,
      this,
      use,
    ])
  }

  /** Puts on a piece of appearance equipment. Does nothing for any other item. */
  useAdvanceEquip(itemInfo?: ItemInfo | null) {
    if (!itemInfo?.template || !CategoryType.isWaiXingEquip(itemInfo.template.categoryId)) return
    sendUseRequest(itemInfo, 1)
  }

  /** Sells the whole stack. */
  sellItem(itemInfo?: ItemInfo | null) {
    if (!itemInfo?.template) return
    if (itemInfo.template.sellType === 0) {
      facade.tipsManager.quickTip.show(getText('itemTip.showTip1'))
      return
    }
    if (itemInfo.getQuality() <= MAX_UNCONFIRMED_QUALITY) sellIfHeld(itemInfo)
    else this.askToSell(itemInfo)
  }

  private askToSell(itemInfo: ItemInfo) {
    const { id, templateId, count } = itemInfo
    ask(null, {
      text: getSellQuestion(itemInfo),
      noAlertKey: facade.noAlertUtils.ITEMSELL,
      yes: () => sellIfHeld({ id, templateId, count }),
    })
  }
}

type ItemIds = Pick<ItemInfo, 'id' | 'templateId'>

/**
 * Finds the item for which the player was asked. While the question was open, the item may have been used up, or its id
 * may stand for another item now.
 */
function findHeld({ id, templateId }: ItemIds) {
  const held = gameData.itemInfoList.getItemById(id)
  return held?.templateId === templateId ? held : null
}

function useIfHeld(item: ItemIds, count: number) {
  const held = findHeld(item)
  if (held) sendUseRequest(held, count)
}

/** Sells no more than the player was asked for: the stack may have grown while the question was open. */
function sellIfHeld(item: ItemIds & Pick<ItemInfo, 'count'>) {
  const held = findHeld(item)
  if (!held) return
  const { id, bagType, count } = held
  facade.selfDataMessageSender.sendSellItem(id, bagType, Math.min(item.count, count))
}

function sendUseRequest({ id, bagType }: ItemInfo, count: number) {
  facade.selfDataMessageSender.sendUseItem(id, bagType, count)
}

/** Items without a price are discarded, not sold. The question says how many, since the whole stack is lost. */
function getSellQuestion(itemInfo: ItemInfo) {
  const { template, count } = itemInfo
  const verb = getText(template?.sellPrice === 0 ? 'itemTip.btnLabel5' : 'itemTip.btnLabel4')
  const stack = count > 1 ? `${itemInfo.getName()} x${count}` : itemInfo.getName()
  return getText('itemTip.showTip2', verb, ColorType.getColorStrByQuality(stack, itemInfo.getQuality()))
}
