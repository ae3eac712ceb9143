import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { PayTemplateInfo } from '../../../data/templates/PayTemplateList'
import { onClickInList } from '../../../ui/common/onClick'
import { showItemName } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'

/** How long the icon rests between its movements, in frames. */
const REST_TIME = 180
const LOWEST_Y = 209
const HIGHEST_Y = 215
/** The icon rests again after it has changed its direction more often than this. */
const TURNS = 3

/** A series of gift packs that are bought one after the other. The tile shows the first one that is not sold out. */
export class WelfareZhuanShuGiftItemView extends QVNode {
  private gift: PayTemplateInfo | undefined
  private readonly icon = this.find('icon')
  private iconY = LOWEST_Y
  private step = 1
  private ticks = 0
  private turns = 0

  constructor(private readonly gifts: readonly PayTemplateInfo[]) {
    super('welfareZhuanShuGiftItemView.ExportJson')
    const { serverTime } = gameData
    this.setTexts({ desLabel: getText('WelfareZhuanShuGiftItemView.text1') })
    this.countDown('timeLabel', serverTime.secondsOfDay - serverTime.getZeroPassTime())
    this.follow(gameData.welfareInfo, EventNames.welfare_ZhuanShuUpdate, this.updateView)
    this.updateView()
    this.eachFrame(this.moveIcon)
    onClickInList(this, this.open, this)
  }

  updateView() {
    const { welfareInfo, allTemplates } = gameData
    const countLeft = ({ id, limitCount }: PayTemplateInfo) =>
      limitCount - (welfareInfo.zhuanShuGiftList.get(id) ?? 0)
    const next = this.gifts.find(gift => countLeft(gift) > 0)
    this.gift = next ?? this.gifts.at(-1)
    if (!this.gift) return
    const { award, descript, oldPrice, price, pic } = this.gift
    const count = next ? countLeft(next) : 0
    showItemName(this, 'nameLabel', allTemplates.itemTemplateList.getItem(award[0]?.[0] ?? 0))
    this.setTexts({
      giveLabel: getText('WelfareZhuanShuGiftItemView.text2', descript),
      priceLabel1: getText('PayItemView.text1', oldPrice),
      priceLabel2: getText('PayItemView.text1', price),
      countLabel: count,
    })
    this.showPicture('icon', `outPic/ui_welfareGiftIcon${pic}.png`)
    this.enable(count > 0, 'buyBtn')
    this.reveal(count <= 0, 'sellOutIcon')
    this.setTouchEnabled(count > 0)
  }

  private open() {
    if (this.gift) facade.dispatcher.tell(EventNames.welfare_ZhuanShuShowBuyView, this.gift.id)
  }

  /** The icon rests, and then bobs up and down twice. */
  private moveIcon() {
    if (++this.ticks < REST_TIME || this.ticks % 2 !== 0) return
    this.iconY += this.step
    this.icon.y = this.iconY
    if (this.iconY >= LOWEST_Y && this.iconY <= HIGHEST_Y) return
    this.step = -this.step
    if (++this.turns <= TURNS || this.step < 0) return
    this.turns = this.ticks = 0
  }
}
