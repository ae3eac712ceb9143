import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { PayTemplateInfo } from '../../../data/templates/PayTemplateList'
import { RowList } from '../../../ui/common/RowList'
import { showItem, showItemName } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { ScenePanelController } from '../../hud/ScenePanelController'
import { payFor } from '../payFor'

type CountedItem = readonly number[]

/** The contents of an exclusive gift, and its price in real money. */
export class WelfareZhuanShuGiftBuyView extends QVPanel {
  constructor(
    _controller: ScenePanelController,
    private readonly gift?: PayTemplateInfo,
  ) {
    super('welfareZhuanShuGiftTipView.ExportJson', { closesOnTouchOutside: true })
    // The panel closes on presses beside it, but not on its own background.
    this.onPress({ board: () => {}, closeBtn: this.dispose, buyBtn: this.buy })
    if (gift) this.showGift(gift)
  }

  private showGift({ award, showAwardList, descript, oldPrice, price }: PayTemplateInfo) {
    const { itemTemplateList } = gameData.allTemplates
    showItemName(this, 'nameLabel', itemTemplateList.getItem(award[0]?.[0] ?? 0))
    this.setTexts({ priceLabel1: `¥ ${oldPrice}`, priceLabel2: `¥ ${price}` })
    const diamonds = [itemTemplateList.money0Item, Number.parseInt(descript, 10) || 0]
    const rows = new RowList(this, 'scrollView__1', {
      make: (item: CountedItem) => new WelfareZhuanShuGiftBuyItemView(item),
      gap: [15, 2],
    })
    rows.show([diamonds, ...showAwardList])
  }

  /** Opens the payment, but only while the gift is not sold out. */
  private buy() {
    const { gift } = this
    if (!gift) return
    const { welfareInfo } = gameData
    const countBought = () => welfareInfo.zhuanShuGiftList.get(gift.id) ?? 0
    const bought = countBought()
    if (!gift.isOnSale || bought >= gift.limitCount) {
      facade.tipsManager.quickTip.show(getText('shopItemView.text2'))
      return
    }
    payFor(gift, () => {
      const isNews = countBought() === bought
      if (isNews) welfareInfo.zhuanShuGiftInfoUpdate([{ id: gift.id, count: bought + 1 }])
    })
  }
}

class WelfareZhuanShuGiftBuyItemView extends QVNode {
  constructor([id = 0, count = 0]: CountedItem) {
    super('welfareZhuanShuGiftTipItemView.ExportJson')
    const item = gameData.allTemplates.itemTemplateList.getItem(id)
    if (!item) return
    showItem(this, 'cell', item)
    showItemName(this, 'nameLabel', item)
    this.setTexts({ numLabel: `x${count}` })
  }
}
