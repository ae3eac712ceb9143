import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { canPay, Money } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { type Bond, findPledge, getShare, marriage, oath } from './bonds'

/** Shows the current ring or token beside the next grade, and the player's share of the price for it. */
class BondAdvancePanel extends QVPanel {
  private readonly next: number | null = null
  private readonly price: number = 0

  constructor(
    private readonly bond: Bond,
    caption: string,
  ) {
    super('oathXinWuUpPanel.ExportJson', { mask: 200, closesWithMap: true })
    this.setTexts({ titleLabel: getText('MarryRingAdvancePanel.text3'), desLabel1: caption })
    this.onPress({ closeBtn: this.dispose, sayNoBtn: this.dispose, acceptBtn: this.accept })
    const { grade } = bond.getState()
    const current = findPledge(bond, grade)
    const next = findPledge(bond, grade + 1)
    if (!current || !next) return
    this.next = next.id
    this.price = getShare(bond, next.fee - current.fee)
    this.setTexts({ priceLabel: this.price })
    for (const [i, pledge] of [current, next].entries()) {
      const maxLevel = gameData.allTemplates.hunPoTemplateList.getMaxLevel(bond.type, pledge.id)
      this.showPicture(`xinWuIcon${i + 1}`, `outPic/${pledge.iconPath}`)
      this.setTexts({
        [`desFightLabel${i + 1}`]: getText('MarryAcceptPanel.text1', pledge.name),
        [`fightLabel${i + 1}`]: pledge.getFight(),
        [`xinWuPriceLabel${i + 1}`]: getText('MarryRingAdvancePanel.text2'),
        [`levelLabel${i + 1}`]: `Lv.${maxLevel}`,
      })
    }
  }

  private accept() {
    const { next, price } = this
    if (next !== null && canPay({ price, money: Money.diamonds })) {
      const { bond } = this
      sendOnce(this, {
        requestId: `grade of bond ${bond.type}`,
        send: () => bond.raiseGrade(next),
      })
    }
    this.dispose()
  }
}

export class MarryRingAdvancePanel extends BondAdvancePanel {
  constructor() {
    super(marriage, getText('MarryRingAdvancePanel.text1'))
  }
}

export class OathXinWuAdvancePanel extends BondAdvancePanel {
  constructor() {
    super(oath, getText('OathXinWuAdvancePanel.text1'))
  }
}
