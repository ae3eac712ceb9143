import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { disableBriefly } from '../../../ui/common/disableBriefly'
import { canPay, Money } from '../../../ui/common/pay'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showHead } from '../showPlayer'
import { type Bond, getShare } from './bonds'

/** After this many seconds the request counts as refused. The server does not wait much longer. */
const ANSWER_SECONDS = 10

/** Base of the panels in which the player answers a marriage proposal or an oath request. */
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
    disableBriefly(this, 'acceptBtn')
  }

  /** Sends the answer. `price` is what this player pays, 0 for a refusal. */
  protected abstract answer(isAccept: boolean, price: number): void

  protected showMember(place: number, nick: string, career: number) {
    this.setTexts({ [`nameLabel${place}`]: nick })
    showHead(this, `headIcon${place}`, career)
  }

  /** Shows what the player has to pay: his share if the price is split (AA), otherwise nothing. */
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

  /** The full price, with a note if the other player pays all of it. */
  protected describeFee({ fee }: MarryOathTemplateInfo, isAA: boolean) {
    return isAA ? fee : `${fee}（对方支付）`
  }

  protected startWaiting() {
    this.countDown(null, ANSWER_SECONDS, { onSecond: this.tick, onEnd: this.refuse })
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
