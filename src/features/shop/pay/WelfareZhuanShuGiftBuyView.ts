import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { PayTemplateInfo } from '../../../data/templates/PayTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { showItem, showItemName } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { payFor } from '../payFor'

type CountedItem = readonly [itemId: number, count: number]

/** The contents of a gift pack (专属礼包), and its price in real money. */
export class WelfareZhuanShuGiftBuyView extends QVPanel {
  constructor(
    _controller: ScenePanelController,
    private readonly gift?: PayTemplateInfo,
  ) {
    super('welfareZhuanShuGiftTipView.ExportJson', { closesOnTouchOutside: true })
    this.onPress({ closeBtn: this.dispose, buyBtn: this.buy })
    if (gift) this.showGift(gift)
  }

  private showGift({ award, showAwardList, descript, oldPrice, price }: PayTemplateInfo) {
    const { itemTemplateList } = gameData.allTemplates
    const [firstItemId = 0] = award[0] ?? []
    showItemName(this, 'nameLabel', itemTemplateList.getItem(firstItemId))
    this.setTexts({ priceLabel1: `¥ ${oldPrice}`, priceLabel2: `¥ ${price}` })
    // The number of diamonds is written in the gift's description.
    const diamonds: CountedItem = [itemTemplateList.money0Item, Number.parseInt(descript, 10) || 0]
    const items = showAwardList.map(([id = 0, count = 0]): CountedItem => [id, count])
    const rows = new RowList(this, 'scrollView__1', {
      make: (item: CountedItem) => new WelfareZhuanShuGiftBuyItemView(item),
      gap: [15, 2],
    })
    rows.show([diamonds, ...items])
  }

  /** Opens the payment, but only while the gift is not sold out. */
  private buy() {
    const { gift } = this
    if (!gift) return
    const boughtBefore = countBought(gift)
    if (!gift.isOnSale || boughtBefore >= gift.limitCount) {
      facade.tipsManager.quickTip.show(getText('shopItemView.text2'))
      return
    }
    payFor(gift, () => countPurchase(gift, boughtBefore))
  }
}

function countBought({ id }: PayTemplateInfo) {
  return gameData.welfareInfo.zhuanShuGiftList.get(id) ?? 0
}

/** Counts a purchase that was just paid, unless the server has already reported it. */
function countPurchase(gift: PayTemplateInfo, boughtBefore: number) {
  const isReported = countBought(gift) !== boughtBefore
  if (!isReported) gameData.welfareInfo.zhuanShuGiftInfoUpdate([{ id: gift.id, count: boughtBefore + 1 }])
}

/** An item of the gift, with its name and count. */
class WelfareZhuanShuGiftBuyItemView extends QVNode {
  constructor([itemId, count]: CountedItem) {
    super('welfareZhuanShuGiftTipItemView.ExportJson')
    const item = gameData.allTemplates.itemTemplateList.getItem(itemId)
    if (!item) return
    showItem(this, 'cell', item)
    showItemName(this, 'nameLabel', item)
    this.setTexts({ numLabel: `x${count}` })
  }
}
