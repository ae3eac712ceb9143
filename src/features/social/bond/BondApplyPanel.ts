import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { Money, pay } from '../../../ui/common/pay'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showHead } from '../showPlayer'
import { type Bond, getShare } from './bonds'

/** What differs between the panels for marriage and oath. */
export interface ApplyPanelOptions {
  layout: string
  picture: string
  /** The beginning of the layout names that belong to the rings or tokens. */
  pledgePrefix: string
  /** Layout name of the label with each partner's share of the price. */
  shareLabel: string
  /** The frame around the selected ring or token: its x for the first one, and how far away the second one is. */
  mark: { firstX: number; spacing: number }
  /** Text key of the question that names the price. */
  question: string
}

/** The panel offers two rings or tokens. */
const PLEDGE_INDEXES = [0, 1]

/**
 * Base of the panels in which the player proposes a marriage or an oath. He selects a ring or token. He also selects
 * whether he pays for it alone, or the partners split the price.
 */
export abstract class BondApplyPanel extends QVPanel {
  /** User ids of the friends whom the player has picked, by slot: the `pos` of `marry_chooseFriend`. */
  protected readonly friendIdBySlot = new Map<number, number>()
  /** Index of the selected ring or token. */
  private selected = -1

  constructor(
    private readonly bond: Bond,
    private readonly options: ApplyPanelOptions,
  ) {
    super(options.layout, { mask: 200, closesWithMap: true })
    this.showPicture('bg', options.picture)
    this.setTexts({
      AABtn: getText('MarryApplyPanel.text1'),
      personalPayBtn: getText('MarryApplyPanel.text2'),
      desLabel1: getText('MarryApplyPanel.text3'),
    })
    this.onPress({
      closeBtn: this.dispose,
      AABtn: () => this.propose({ isAA: true }),
      personalPayBtn: () => this.propose({ isAA: false }),
    })
    for (const index of PLEDGE_INDEXES) this.showPledge(index)
    this.follow(facade.dispatcher, EventNames.marry_chooseFriend, ({ id, pos }) => this.chooseMember(pos, id))
    // Any change of the player's marriage or oath makes this proposal obsolete.
    this.follow(gameData.marryOathInfo, bond.event, this.dispose)
    this.setSelect(0)
  }

  /** A text that says why the proposal cannot be sent yet, or null. */
  protected abstract findRefusal(): string | null
  protected abstract send(pledge: MarryOathTemplateInfo, isAA: boolean): void
  /** The player has picked a friend. */
  protected abstract chooseMember(pos: number, userId: number): void

  /** Shows a partner's name and portrait, or hides them. The layout names of these widgets end with `number`. */
  protected showMember(number: number, member: { nick: string; career: number } | null | undefined) {
    this.setTexts({ [`nameLabel${number}`]: member?.nick })
    this.reveal(Boolean(member), `headIcon${number}`)
    if (member) showHead(this, `headIcon${number}`, member.career)
  }

  /** The rings or tokens to choose from, the most expensive first. */
  private get pledges() {
    return gameData.allTemplates.marryOathTemplateList.getTemplateList(this.bond.type) ?? []
  }

  private showPledge(index: number) {
    const { pledgePrefix } = this.options
    const number = index + 1
    this.onPress({ [`${pledgePrefix}Icon${number}`]: () => this.setSelect(index) })
    const pledge = this.pledges[index]
    if (!pledge) return
    this.showPicture(`${pledgePrefix}Icon${number}`, `outPic/${pledge.iconPath}`)
    this.setTexts({
      [`${pledgePrefix}PriceLabel${number}`]: pledge.fee,
      [`desFightLabel${number}`]: getText('MarryAcceptPanel.text1', pledge.name),
      [`fightLabel${number}`]: pledge.getFight(),
    })
  }

  private setSelect(index: number) {
    const pledge = this.pledges[index]
    if (!pledge || index === this.selected) return
    this.selected = index
    const { mark, shareLabel } = this.options
    this.find('selectImg').x = mark.firstX + mark.spacing * index
    this.setTexts({ [shareLabel]: getShare(this.bond, pledge.fee) })
  }

  /** Asks the player whether to pay, and sends the proposal. With `isAA` he pays only his share. */
  private propose({ isAA }: { isAA: boolean }) {
    const refusal = this.findRefusal()
    if (refusal) {
      facade.tipsManager.quickTip.show(refusal)
      return
    }
    const pledge = this.pledges[this.selected]
    if (!pledge) return
    const price = isAA ? getShare(this.bond, pledge.fee) : pledge.fee
    pay(this, () => ({
      price,
      money: Money.diamonds,
      isPriceShown: true,
      question: getText(this.options.question, price),
      requestId: 'proposal',
      send: () => this.send(pledge, isAA),
    }))
  }
}
