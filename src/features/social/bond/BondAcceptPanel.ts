import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { canPay, Money } from '../../../ui/common/pay'
import { seeFirst } from '../../../ui/common/seeFirst'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showHead } from '../showPlayer'
import { type Bond, getShare } from './bonds'

/** In seconds: who says nothing refuses. The server does not wait much longer. */
const PATIENCE = 10

/** Somebody asks the player for a bond. */
export abstract class BondAcceptPanel extends QVPanel {
  private price = 0

  constructor(
    layout: string,
    picture: string,
    private readonly refusal: string,
    acceptance: string,
  ) {
    super(layout, { mask: 200, closesWithMap: true })
    this.showPicture('bg', picture)
    this.setTexts({ sayNoBtn: refusal, acceptBtn: acceptance })
    this.onPress({ sayNoBtn: this.refuse, acceptBtn: this.accept })
    seeFirst(this, 'acceptBtn')
  }

  /** What the player pays is 0 for a refusal. */
  protected abstract answer(isAccept: boolean, price: number): void

  protected showMember(place: number, nick: string, career: number) {
    this.setTexts({ [`nameLabel${place}`]: nick })
    showHead(this, `headIcon${place}`, career)
  }

  /** The player pays only where all share the price. */
  protected showPrice(
    bond: Bond,
    pledge: MarryOathTemplateInfo | undefined,
    isAA: boolean,
    label: string,
    moneyIcon: string,
  ) {
    this.price = isAA && pledge ? getShare(bond, pledge.fee) : 0
    this.setTexts({ [label]: isAA ? this.price : null })
    this.reveal(isAA, 'desLabel1', moneyIcon)
  }

  /** What all of it costs; a suitor who pays alone says so. */
  protected describeFee({ fee }: MarryOathTemplateInfo, isAA: boolean) {
    return isAA ? fee : `${fee}（对方支付）`
  }

  protected startWaiting() {
    this.countDown(null, PATIENCE, { onSecond: this.tick, onEnd: this.refuse })
  }

  private tick(secondsLeft: number) {
    this.setTexts({ sayNoBtn: `${this.refusal}${secondsLeft}` })
  }

  private refuse() {
    this.answer(false, 0)
    this.dispose()
  }

  private accept() {
    if (canPay({ price: this.price, money: Money.diamonds })) this.answer(true, this.price)
    this.dispose()
  }
}
