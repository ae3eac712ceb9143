import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { Money, pay } from '../../../ui/common/pay'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { showHead } from '../showPlayer'
import { type Bond, getShare } from './bonds'

const CHOICES = [0, 1]

/** What the two questions call their own things. */
export interface ApplyWords {
  layout: string
  picture: string
  /** The names of a pledge's widgets begin with it. */
  pledge: string
  shareLabel: string
  /** Where the mark of the chosen pledge stands, and how far away the other one does. */
  mark: readonly [x: number, pitch: number]
  /** The question with the price. */
  question: string
}

/** Asks friends for a bond: with one of two pledges, paid by the player alone or by all. */
export abstract class BondApplyPanel extends QVPanel {
  /** Friends by their places, from 1 on. */
  protected readonly chosen = new Map<number, number>()
  private selected = -1

  constructor(
    private readonly bond: Bond,
    private readonly words: ApplyWords,
  ) {
    super(words.layout, { mask: 200, closesWithMap: true })
    const { picture, pledge } = words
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
      this.onPress({ [`${pledge}Icon${place}`]: () => this.setSelect(choice) })
      if (!row) continue
      this.showPicture(`${pledge}Icon${place}`, `outPic/${row.iconPath}`)
      this.setTexts({
        [`${pledge}PriceLabel${place}`]: row.fee,
        [`desFightLabel${place}`]: getText('MarryAcceptPanel.text1', row.name),
        [`fightLabel${place}`]: row.getFight(),
      })
    }
    this.follow(facade.dispatcher, EventNames.marry_chooseFriend, ({ id, pos }) => this.choose(pos, id))
    // Whatever has changed, it is settled.
    this.follow(gameData.marryOathInfo, bond.event, this.dispose)
    this.setSelect(0)
  }

  /** What is still to be done before anybody can be asked. */
  protected abstract refuse(): string | null
  protected abstract send(pledge: MarryOathTemplateInfo, isAA: boolean): void
  protected abstract choose(pos: number, userId: number): void

  protected showMember(place: number, member: { nick: string; career: number } | null | undefined) {
    this.setTexts({ [`nameLabel${place}`]: member?.nick })
    this.reveal(Boolean(member), `headIcon${place}`)
    if (member) showHead(this, `headIcon${place}`, member.career)
  }

  /** The dearest first. */
  private get pledges() {
    return gameData.allTemplates.marryOathTemplateList.getTemplateList(this.bond.type) ?? []
  }

  private setSelect(choice: number) {
    const pledge = this.pledges[choice]
    if (!pledge || choice === this.selected) return
    this.selected = choice
    const [x, pitch] = this.words.mark
    this.find('selectImg').x = x + pitch * choice
    this.setTexts({ [this.words.shareLabel]: getShare(this.bond, pledge.fee) })
  }

  private ask(isAA: boolean) {
    const refusal = this.refuse()
    const pledge = this.pledges[this.selected]
    if (refusal) facade.tipsManager.quickTip.show(refusal)
    if (refusal || !pledge) return
    const price = isAA ? getShare(this.bond, pledge.fee) : pledge.fee
    pay(this, () => ({
      price,
      money: Money.diamonds,
      question: getText(this.words.question, price),
      what: 'proposal',
      send: () => this.send(pledge, isAA),
    }))
  }
}
