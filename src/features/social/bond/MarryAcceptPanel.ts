import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { BondAcceptPanel } from './BondAcceptPanel'
import { findPledge, marriage } from './bonds'

/** A marriage proposal of another player. `ringType` is the grade of the ring, and `isAA` splits its price. */
export type Proposal = readonly [userId: number, ringType: number, nick: string, isAA: boolean]

/** The panel in which the player answers a marriage proposal. */
export class MarryAcceptPanel extends BondAcceptPanel {
  constructor(private readonly proposal: Proposal) {
    super(marriage, {
      layout: 'marryAcceptPanel.ExportJson',
      picture: 'outPic/marry_bg1.png',
      acceptText: getText('MarryAcceptPanel.text3'),
      refuseText: getText('MarryAcceptPanel.text2'),
      shareLabel: 'priceLabel',
      shareIcon: 'moneyIcon',
    })
    this.setTexts({
      titleLabel: getText('MarryAcceptPanel.text5'),
      desLabel1: getText('MarryAcceptPanel.text4'),
    })
    const [userId] = proposal
    this.showCouple(userId)
    this.showRing()
    this.startCountDown()
  }

  private showCouple(proposerId: number) {
    const proposer = gameData.friendList.getFriend(proposerId)
    this.showMember(1, gameData.selfPlayerInfo!)
    this.reveal(proposer !== undefined, 'headIcon2')
    if (proposer) this.showMember(2, proposer.info)
  }

  private showRing() {
    const [_userId, ringType, _nick, isAA] = this.proposal
    const ring = findPledge(marriage, ringType)
    this.showShare(ring, isAA)
    if (!ring) return
    this.showPicture('ringIcon', `outPic/${ring.iconPath}`)
    this.setTexts({
      ringNameLabel: this.describeFee(ring, isAA),
      desFightLabel: getText('MarryAcceptPanel.text1', ring.name),
      fightLabel: ring.getFight(),
    })
  }

  protected override answer(isAccept: boolean, price: number) {
    const [userId, ringType] = this.proposal
    facade.marryOathMessageSender.sendIsAccept(isAccept, userId, ringType, price)
  }
}
