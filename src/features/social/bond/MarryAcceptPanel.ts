import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import { BondAcceptPanel } from './BondAcceptPanel'
import { findPledge, marriage } from './bonds'

export type Proposal = readonly [userId: number, ringType: number, nick: string, isAA: boolean]

/** The panel in which the player answers a marriage proposal. */
export class MarryAcceptPanel extends BondAcceptPanel {
  constructor(private readonly proposal: Proposal) {
    super(
      'marryAcceptPanel.ExportJson',
      'outPic/marry_bg1.png',
      getText('MarryAcceptPanel.text2'),
      getText('MarryAcceptPanel.text3'),
    )
    this.setTexts({
      titleLabel: getText('MarryAcceptPanel.text5'),
      desLabel1: getText('MarryAcceptPanel.text4'),
    })
    const [userId, ringType, , isAA] = proposal
    const ring = findPledge(marriage, ringType)
    this.showPrice(marriage, ring, isAA, 'priceLabel', 'moneyIcon')
    const self = gameData.selfPlayerInfo!
    this.showMember(1, self.nick, self.career)
    const friend = gameData.friendList.getFriend(userId)
    this.reveal(friend !== undefined, 'headIcon2')
    if (friend) this.showMember(2, friend.info.nick, friend.info.career)
    if (ring) {
      this.showPicture('ringIcon', `outPic/${ring.iconPath}`)
      this.setTexts({
        ringNameLabel: this.describeFee(ring, isAA),
        desFightLabel: getText('MarryAcceptPanel.text1', ring.name),
        fightLabel: ring.getFight(),
      })
    }
    this.startWaiting()
  }

  protected override answer(isAccept: boolean, price: number) {
    const [userId, ringType] = this.proposal
    facade.marryOathMessageSender.sendIsAccept(isAccept, userId, ringType, price)
  }
}
