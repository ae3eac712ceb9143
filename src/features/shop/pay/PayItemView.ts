import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { PayTemplateInfo } from '../../../data/templates/PayTemplateList'
import { onClick } from '../../../ui/common/onClick'
import { QVNode } from '../../../ui/widgets/QVNode'
import { payFor } from '../payFor'

/** Packs with this `plat` bring a bonus with the first purchase, and have a mark that says so. */
const FIRST_PURCHASE_BONUS_PLAT = 3

/** A pack of diamonds. A press anywhere on it opens the payment. */
export class PayItemView extends QVNode {
  constructor(private readonly pack: PayTemplateInfo) {
    super('payItemView.ExportJson')
    this.showPicture('bg', `outPic/ui_payItemIcon${pack.pic}.png`)
    this.setTexts({ priceLabel: `¥ ${pack.price}`, countLabel1: pack.count })
    this.follow(gameData.welfareInfo, EventNames.welfare_ZhuanShuUpdate, this.updateView)
    this.updateView()
    onClick(this, () => payFor(pack), this)
  }

  private updateView() {
    const { plat, first_yuanbao: firstBonus, gift_yuanbao: laterBonus } = this.pack
    const isFirstPurchase = !isBought(this.pack)
    this.setTexts({ countLabel2: isFirstPurchase ? firstBonus : laterBonus })
    this.reveal(isFirstPurchase && plat === FIRST_PURCHASE_BONUS_PLAT, 'awardFlag')
  }
}

/** Purchases are counted by the last digit of a pack's id, which is the same in all sales channels. */
function isBought({ id }: PayTemplateInfo) {
  const purchases = gameData.welfareInfo.firsRechargeList.get(id % 10) ?? 0
  return purchases !== 0
}
