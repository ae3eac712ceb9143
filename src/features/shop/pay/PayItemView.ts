import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { PayTemplateInfo } from '../../../data/templates/PayTemplateList'
import { onClick } from '../../../ui/common/onClick'
import { QVNode } from '../../../ui/widgets/QVNode'
import { payFor } from '../payFor'

/** The `plat` of packs that show a mark for the bonus of their first purchase. */
const FIRST_BONUS = 3
/** The last digit of a pack's id is the same in all sales channels. */
const CHANNELS = 10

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
    const { id, plat, first_yuanbao, gift_yuanbao } = this.pack
    const isFirst = !gameData.welfareInfo.firsRechargeList.get(id % CHANNELS)
    this.setTexts({ countLabel2: isFirst ? first_yuanbao : gift_yuanbao })
    this.reveal(isFirst && plat === FIRST_BONUS, 'awardFlag')
  }
}
