import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { disableBriefly } from '../../../ui/common/disableBriefly'
import { canPay, Money } from '../../../ui/common/pay'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showHead } from '../showPlayer'
import { type Bond, getShare } from './bonds'

/** Without an answer, the panel refuses after this time. The server waits a little longer. */
const ANSWER_SECONDS = 10

/** What differs between the panels for marriage and oath. */
export interface AcceptPanelOptions {
  layout: string
  picture: string
  acceptText: string
  refuseText: string
  /** Layout names of the label with the player's share of the price, and of the money icon beside it. */
  shareLabel: string
  shareIcon: string
}

/** Base of the panels in which the player answers a marriage proposal or an oath request. */
export abstract class BondAcceptPanel extends QVPanel {
  /** What the player pays if he accepts. */
  private price = 0

  constructor(
    private readonly bond: Bond,
    private readonly options: AcceptPanelOptions,
  ) {
    super(options.layout, { mask: 200, closesWithMap: true })
    this.showPicture('bg', options.picture)
    this.setTexts({ sayNoBtn: options.refuseText, acceptBtn: options.acceptText })
    this.onPress({ sayNoBtn: this.refuse, acceptBtn: this.accept })
    disableBriefly(this, 'acceptBtn')
  }

  /** Sends the answer. `price` is what this player pays, 0 for a refusal. */
  protected abstract answer(isAccept: boolean, price: number): void

  protected showMember(number: number, { nick, career }: { nick: string; career: number }) {
    this.setTexts({ [`nameLabel${number}`]: nick })
    showHead(this, `headIcon${number}`, career)
  }

  /** Shows what the player pays: his share if the price is split (`isAA`), otherwise nothing. */
  protected showShare(pledge: MarryOathTemplateInfo | undefined, isAA: boolean) {
    const { shareLabel, shareIcon } = this.options
    this.price = isAA && pledge ? getShare(this.bond, pledge.fee) : 0
    this.setTexts({ [shareLabel]: isAA ? this.price : null })
    this.reveal(isAA, 'desLabel1', shareIcon)
  }

  /** The full price of the ring or token. If it is not split, a note says that the other player pays it. */
  protected describeFee({ fee }: MarryOathTemplateInfo, isAA: boolean) {
    return isAA ? fee : `${fee}（对方支付）`
  }

  /** Starts the countdown for the player's answer. The button to refuse shows the seconds that are left. */
  protected startCountDown() {
    this.countDown(null, ANSWER_SECONDS, { onSecond: this.showSecondsLeft, onEnd: this.refuse })
  }

  private showSecondsLeft(secondsLeft: number) {
    this.setTexts({ sayNoBtn: `${this.options.refuseText}${secondsLeft}` })
  }

  private refuse() {
    this.answer(false, 0)
    this.dispose()
  }

  /** A player who cannot pay does not answer, so the server refuses for him after a while. */
  private accept() {
    if (canPay({ price: this.price, money: Money.diamonds })) this.answer(true, this.price)
    this.dispose()
  }
}
