import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { OathProposal } from '../bondMessages'
import { BondAcceptPanel } from './BondAcceptPanel'
import { findPledge, oath } from './bonds'

/** The panel in which the player answers an oath request. The request always goes to two players at once. */
export class OathAcceptPanel extends BondAcceptPanel {
  constructor(private readonly request: OathProposal) {
    super('oathAcceptPanel.ExportJson', 'outPic/oath_bg1.png', '拒绝', '同意')
    const { firstName, firstCareer, otherName, otherCareer, type, pos, isAA } = request
    this.setTexts({
      desLabel1: getText('OathAcceptPanel.text2'),
      titleTipsLabel: getText('OathAcceptPanel.text1', firstName),
    })
    const founder = { nick: firstName, career: firstCareer }
    const self = gameData.selfPlayerInfo!
    const other = { nick: otherName, career: otherCareer }
    const members = pos === 2 ? [founder, self, other] : [founder, other, self]
    for (const [i, { nick, career }] of members.entries()) {
      const place = i + 1
      this.showMember(place, nick, career)
      const title = gameData.marryOathInfo.getBrotherTitle(career, place)
      this.setTexts({ [`brotherLabel${place}`]: title })
    }
    const token = findPledge(oath, type)
    this.showPrice(oath, token, isAA === 1, 'jieYiPriceLabel', 'moneyIcon1')
    if (token) {
      this.showPicture('xinWuIcon', `outPic/${token.iconPath}`)
      this.setTexts({
        xinWuPriceLabel: this.describeFee(token, isAA === 1),
        desLabel2: getText('MarryAcceptPanel.text1', token.name),
        fightLabel: token.getFight(),
      })
    }
    this.startWaiting()
  }

  protected override answer(isAccept: boolean, price: number) {
    const { firstId, pos } = this.request
    facade.marryOathMessageSender.sendOathRepley(firstId, isAccept, pos, price)
  }
}
