import { gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import type { PayTemplateInfo } from '../../../data/templates/PayTemplateList'
import { onClick } from '../../../ui/common/onClick'
import { QVNode } from '../../../ui/widgets/QVNode'
import { payFor } from '../payFor'

/** Marks the bonus of the first purchase. */
const FIRST_BONUS = 3
/** Every sales channel numbers its packs alike. */
const CHANNELS = 10

/** A pack of diamonds, to be touched anywhere. */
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
