import { gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { canPay, Money } from '../../../ui/common/pay'
import { sendOnce } from '../../../ui/common/sendOnce'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { type Bond, findPledge, getShare, marriage, oath } from './bonds'

/** Asks whether to exchange the player's ring or token for the one of the next grade, and shows both side by side. */
class BondAdvancePanel extends QVPanel {
  /** Null if the ring or token already has the highest grade. */
  private readonly nextGrade: number | null = null
  /** What the player pays: his share of the price difference between his ring or token and the next one. */
  private readonly price: number = 0

  constructor(
    private readonly bond: Bond,
    priceCaption: string,
  ) {
    super('oathXinWuUpPanel.ExportJson', { mask: 200, closesWithMap: true })
    this.setTexts({ titleLabel: getText('MarryRingAdvancePanel.text3'), desLabel1: priceCaption })
    this.onPress({ closeBtn: this.dispose, sayNoBtn: this.dispose, acceptBtn: this.accept })
    const { grade } = bond.getState()
    const current = findPledge(bond, grade)
    const next = findPledge(bond, grade + 1)
    if (!current || !next) return
    this.nextGrade = next.id
    this.price = getShare(bond, next.fee - current.fee)
    this.setTexts({ priceLabel: this.price })
    this.showPledge(1, current)
    this.showPledge(2, next)
  }

  private showPledge(number: number, pledge: MarryOathTemplateInfo) {
    const maxLevel = gameData.allTemplates.hunPoTemplateList.getMaxLevel(this.bond.type, pledge.id)
    this.showPicture(`xinWuIcon${number}`, `outPic/${pledge.iconPath}`)
    this.setTexts({
      [`desFightLabel${number}`]: getText('MarryAcceptPanel.text1', pledge.name),
      [`fightLabel${number}`]: pledge.getFight(),
      [`xinWuPriceLabel${number}`]: getText('MarryRingAdvancePanel.text2'),
      [`levelLabel${number}`]: `Lv.${maxLevel}`,
    })
  }

  private accept() {
    const { bond, nextGrade, price } = this
    if (nextGrade !== null && canPay({ price, money: Money.diamonds })) {
      sendOnce(this, {
        requestId: `grade of bond ${bond.type}`,
        send: () => bond.raiseGrade(nextGrade),
      })
    }
    this.dispose()
  }
}

/** Offers the next grade of the ring. */
export class MarryRingAdvancePanel extends BondAdvancePanel {
  constructor() {
    super(marriage, getText('MarryRingAdvancePanel.text1'))
  }
}

/** Offers the next grade of the token (信物). */
export class OathXinWuAdvancePanel extends BondAdvancePanel {
  constructor() {
    super(oath, getText('OathXinWuAdvancePanel.text1'))
  }
}
