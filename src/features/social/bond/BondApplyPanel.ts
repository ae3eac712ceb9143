import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { Money, pay } from '../../../ui/common/pay'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showHead } from '../showPlayer'
import { type Bond, getShare } from './bonds'

const CHOICES = [0, 1]

/** What differs between the panels for marriage and oath: layout, widget names and texts. */
export interface ApplyPanelOptions {
  layout: string
  picture: string
  /** The widget names of a ring or token begin with it. */
  pledgePrefix: string
  shareLabel: string
  /** X of the mark on the first choice, and the distance to the second one. */
  mark: readonly [x: number, pitch: number]
  /** Text key of the question that names the price. */
  question: string
}

/**
 * Base of the panels in which the player proposes a marriage or an oath. He chooses one of two rings or tokens, and
 * whether he pays alone or the price is split.
 */
export abstract class BondApplyPanel extends QVPanel {
  /** User ids of the chosen friends, by place from 1 on. */
  protected readonly chosen = new Map<number, number>()
  private selected = -1

  constructor(
    private readonly bond: Bond,
    private readonly options: ApplyPanelOptions,
  ) {
    super(options.layout, { mask: 200, closesWithMap: true })
    const { picture, pledgePrefix } = options
    this.showPicture('bg', picture)
    this.setTexts({
      AABtn: getText('MarryApplyPanel.text1'),
      personalPayBtn: getText('MarryApplyPanel.text2'),
      desLabel1: getText('MarryApplyPanel.text3'),
    })
    this.onPress({
      closeBtn: this.dispose,
      AABtn: () => this.ask(true),
      personalPayBtn: () => this.ask(false),
    })
    for (const choice of CHOICES) {
      const row = this.pledges[choice]
      const place = choice + 1
      this.onPress({ [`${pledgePrefix}Icon${place}`]: () => this.setSelect(choice) })
      if (!row) continue
      this.showPicture(`${pledgePrefix}Icon${place}`, `outPic/${row.iconPath}`)
      this.setTexts({
        [`${pledgePrefix}PriceLabel${place}`]: row.fee,
        [`desFightLabel${place}`]: getText('MarryAcceptPanel.text1', row.name),
        [`fightLabel${place}`]: row.getFight(),
      })
    }
    this.follow(facade.dispatcher, EventNames.marry_chooseFriend, ({ id, pos }) => this.choose(pos, id))
    // Any change of the player's bond makes this proposal obsolete.
    this.follow(gameData.marryOathInfo, bond.event, this.dispose)
    this.setSelect(0)
  }

  /** Why the proposal cannot be sent yet, or null. */
  protected abstract findRefusal(): string | null
  protected abstract send(pledge: MarryOathTemplateInfo, isAA: boolean): void
  protected abstract choose(pos: number, userId: number): void

  protected showMember(place: number, member: { nick: string; career: number } | null | undefined) {
    this.setTexts({ [`nameLabel${place}`]: member?.nick })
    this.reveal(Boolean(member), `headIcon${place}`)
    if (member) showHead(this, `headIcon${place}`, member.career)
  }

  /** The rings or tokens to choose from, the most expensive first. */
  private get pledges() {
    return gameData.allTemplates.marryOathTemplateList.getTemplateList(this.bond.type) ?? []
  }

  private setSelect(choice: number) {
    const pledge = this.pledges[choice]
    if (!pledge || choice === this.selected) return
    this.selected = choice
    const [x, pitch] = this.options.mark
    this.find('selectImg').x = x + pitch * choice
    this.setTexts({ [this.options.shareLabel]: getShare(this.bond, pledge.fee) })
  }

  private ask(isAA: boolean) {
    const refusal = this.findRefusal()
    const pledge = this.pledges[this.selected]
    if (refusal) facade.tipsManager.quickTip.show(refusal)
    if (refusal || !pledge) return
    const price = isAA ? getShare(this.bond, pledge.fee) : pledge.fee
    pay(this, () => ({
      price,
      money: Money.diamonds,
      question: getText(this.options.question, price),
      requestId: 'proposal',
      send: () => this.send(pledge, isAA),
    }))
  }
}
