import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { PayTemplateInfo } from '../../../data/templates/PayTemplateList'
import { HopMotion } from '../../../ui/common/HopMotion'
import { onClickInList } from '../../../ui/common/onClick'
import { showItemName } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'

/** The y position of the icon while it rests between its hops. */
const ICON_Y = 209
const REST_FRAMES_BETWEEN_HOPS = 180

/** A series of gift packs that are bought one after the other. The tile shows the first one that is not sold out. */
export class WelfareZhuanShuGiftItemView extends QVNode {
  /** The gift pack that is shown. */
  private gift: PayTemplateInfo | undefined

  constructor(private readonly series: readonly PayTemplateInfo[]) {
    super('welfareZhuanShuGiftItemView.ExportJson')
    this.setTexts({ desLabel: getText('WelfareZhuanShuGiftItemView.text1') })
    this.countDown('timeLabel', gameData.serverTime.getSecondsLeftToday())
    this.follow(gameData.welfareInfo, EventNames.welfare_ZhuanShuUpdate, this.updateView)
    this.updateView()
    this.letIconHop()
    onClickInList(this, this.open, this)
  }

  private letIconHop() {
    const icon = this.find('icon')
    const motion = new HopMotion(REST_FRAMES_BETWEEN_HOPS)
    this.eachFrame(() => {
      const hasMoved = motion.tick()
      if (hasMoved) icon.y = ICON_Y + motion.height
    })
  }

  updateView() {
    this.gift = this.series.find(gift => countLeft(gift) > 0) ?? this.series.at(-1)
    if (this.gift) this.showGift(this.gift)
  }

  private showGift(gift: PayTemplateInfo) {
    const left = Math.max(0, countLeft(gift))
    const isSoldOut = left === 0
    const [firstItemId = 0] = gift.award[0] ?? []
    showItemName(this, 'nameLabel', gameData.allTemplates.itemTemplateList.getItem(firstItemId))
    this.setTexts({
      giveLabel: getText('WelfareZhuanShuGiftItemView.text2', gift.descript),
      priceLabel1: getText('PayItemView.text1', gift.oldPrice),
      priceLabel2: getText('PayItemView.text1', gift.price),
      countLabel: left,
    })
    this.showPicture('icon', `outPic/ui_welfareGiftIcon${gift.pic}.png`)
    this.enable(!isSoldOut, 'buyBtn')
    this.reveal(isSoldOut, 'sellOutIcon')
    this.setTouchEnabled(!isSoldOut)
  }

  /** Opens the panel in which the gift pack is bought. */
  private open() {
    if (this.gift) facade.dispatcher.tell(EventNames.welfare_ZhuanShuShowBuyView, this.gift.id)
  }
}

/** How often the player may still buy a gift pack. */
function countLeft({ id, limitCount }: PayTemplateInfo) {
  const bought = gameData.welfareInfo.zhuanShuGiftList.get(id) ?? 0
  return limitCount - bought
}
