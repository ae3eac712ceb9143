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

/** Players below this immortal rank cannot recover rewards. They see what this rank can recover. */
const MIN_RECOVERY_RANK = 2
const ITEMS_PER_ROW = 4

const DIAMOND_PAYMENT = {
  money: Money.anyDiamonds,
  notEnoughKey: 'moneyInfo.tips2',
  questionKey: 'WelfareResGetBackItemView.text2',
}
const COPPER_PAYMENT = {
  money: Money.copper,
  notEnoughKey: 'moneyInfo.tips3',
  questionKey: 'WelfareResGetBackItemView.text3',
}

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
    this.onPress({ buyBtn: this.recoverRewards })
    this.follow(gameData.welfareInfo, EventNames.welfare_ResRecoverUpdate, this.btnStateHandler)
    this.follow(gameData.selfPlayerInfo!, EventNames.playerInfo_xianweiUpdate, this.initView)
    this.initView()
    this.btnStateHandler()
  }

  /** The table row with the rewards of the player's immortal rank. */
  private get row() {
    const { allTemplates, selfPlayerInfo } = gameData
    return allTemplates.resRecoverTemplateList.getInfo(Math.max(MIN_RECOVERY_RANK, selfPlayerInfo!.xianwei))
  }

  private get isForDiamonds() {
    return this.money === RecoveryMoney.diamonds
  }

  private initView() {
    const { row } = this
    if (!row) return
    const { price, experience, rewards } = getRecovery(row, gameData.welfareInfo.activityValue, this.money)
    this.price = price
    this.setTexts({ expLabel: experience, priceLabel: this.getPriceText() })
    const icon = facade.resPath.getMoneyPathByType(this.isForDiamonds ? Money.diamonds : Money.copper)
    if (icon) this.find('moneyIcon', QVSprite).setFrame(icon)
    this.rows.show(splitIntoRows(rewards))
  }

  btnStateHandler() {
    const { resHasBuy } = gameData.welfareInfo
    this.reveal(resHasBuy === this.money, 'hasGotFlag')
    this.enable(resHasBuy === 0 && this.row !== undefined, 'buyBtn')
  }

  private getPriceText() {
    return this.isForDiamonds ? this.price : facade.stringUtils.getNeedCount(this.price)
  }

  private recoverRewards() {
    if (gameData.selfPlayerInfo!.xianwei < MIN_RECOVERY_RANK) {
      const rank = NameType.getXianweiName(MIN_RECOVERY_RANK)
      facade.tipsManager.quickTip.show(getText('WelfareResGetBackItemView.text1', rank))
      return
    }
    const { money, notEnoughKey, questionKey } = this.isForDiamonds ? DIAMOND_PAYMENT : COPPER_PAYMENT
    pay(this, () => ({
      price: this.price,
      money,
      notEnoughText: getText(notEnoughKey),
      question: getText(questionKey, this.getPriceText()),
      requestId: 'recovery',
      send: () => facade.welfareMessageSender.sendGetResRecoverAward(this.money),
      button: 'buyBtn',
    }))
  }
}

function splitIntoRows(items: Items) {
  const rows: Items[] = []
  for (let i = 0; i < items.length; i += ITEMS_PER_ROW) rows.push(items.slice(i, i + ITEMS_PER_ROW))
  return rows
}

/** A row of up to four recovered items. */
export class WelfareResGetBackAwardItemView extends QVNode {
  constructor(items: Items) {
    super('welfareResGetBackAwardItem.ExportJson')
    showItems(this, 'cell', items)
  }
}
