import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { Money, pay } from '../../../ui/common/pay'
import { RowList } from '../../../ui/common/RowList'
import { showItems } from '../../../ui/common/showItem'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { getRecovery, RecoveryMoney } from '../recovery'

/** Players below this immortal rank cannot recover rewards. */
const MIN_RANK = 2
const ITEMS_PER_ROW = 4

type Items = readonly (readonly number[])[]

/** One way to recover the missed rewards of the day before: a part of them for copper, or all for diamonds. */
export class WelfareResGetBackItemView extends QVNode {
  private readonly rows = new RowList(this, 'scrollView__1', {
    make: (items: Items) => new WelfareResGetBackAwardItemView(items),
    gap: 2,
  })
  private price = 0

  /** One of `RecoveryMoney`. */
  constructor(private readonly money: number) {
    super('welfareResGetBackItemView.ExportJson')
    this.setTexts({
      decLabel: getText('WelfareResGetBackItemView.text4'),
      buyBtn: getText('WelfareResGetBackItemView.text5'),
    })
    this.find('titleImg', QVSprite).setFrame(`flag/ui_welfareResFlag${this.isForDiamonds ? 2 : 1}.png`)
    this.onPress({ buyBtn: this.buy })
    this.follow(gameData.welfareInfo, EventNames.welfare_ResRecoverUpdate, this.btnStateHandler)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_xianweiUpdate, this.initView)
    this.initView()
    this.btnStateHandler()
  }

  private get row() {
    const { allTemplates, selfPlayerInfo } = gameData
    return allTemplates.resRecoverTemplateList.getInfo(Math.max(MIN_RANK, selfPlayerInfo!.xianwei))
  }

  private get isForDiamonds() {
    return this.money === RecoveryMoney.diamonds
  }

  private initView() {
    const { row } = this
    if (!row) return
    const { price, experience, things } = getRecovery(row, gameData.welfareInfo.activityValue, this.money)
    this.price = price
    this.setTexts({ expLabel: experience, priceLabel: this.getPriceText() })
    const icon = facade.resPath.getMoneyPathByType(this.isForDiamonds ? Money.diamonds : Money.copper)
    if (icon) this.find('moneyIcon', QVSprite).setFrame(icon)
    const rows = Array.from({ length: Math.ceil(things.length / ITEMS_PER_ROW) }, (_, i) =>
      things.slice(i * ITEMS_PER_ROW, (i + 1) * ITEMS_PER_ROW),
    )
    this.rows.show(rows)
  }

  btnStateHandler() {
    const { resHasBuy } = gameData.welfareInfo
    this.reveal(resHasBuy === this.money, 'hasGotFlag')
    this.enable(resHasBuy === 0 && this.row !== undefined, 'buyBtn')
  }

  private getPriceText() {
    return this.isForDiamonds ? this.price : facade.stringUtils.getNeedCount(this.price)
  }

  private buy() {
    if (gameData.selfPlayerInfo!.xianwei < MIN_RANK) {
      const rank = NameType.getXianweiName(MIN_RANK)
      facade.tipsManager.quickTip.show(getText('WelfareResGetBackItemView.text1', rank))
      return
    }
    const { isForDiamonds, money } = this
    pay(this, () => ({
      price: this.price,
      money: isForDiamonds ? Money.anyDiamonds : Money.copper,
      notEnoughText: getText(isForDiamonds ? 'moneyInfo.tips2' : 'moneyInfo.tips3'),
      question: getText(`WelfareResGetBackItemView.text${isForDiamonds ? 2 : 3}`, this.getPriceText()),
      requestId: 'recovery',
      send: () => facade.welfareMessageSender.sendGetResRecoverAward(money),
      button: 'buyBtn',
    }))
  }
}

/** A row of up to four recovered items. */
export class WelfareResGetBackAwardItemView extends QVNode {
  constructor(items: Items) {
    super('welfareResGetBackAwardItem.ExportJson')
    showItems(this, 'cell', items)
  }
}
