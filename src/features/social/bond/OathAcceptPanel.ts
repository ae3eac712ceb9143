import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { OathProposal } from '../bondMessages'
import { BondAcceptPanel } from './BondAcceptPanel'
import { findPledge, oath } from './bonds'

/** The panel in which the player answers an oath request. The same request goes to another player, too. */
export class OathAcceptPanel extends BondAcceptPanel {
  constructor(private readonly proposal: OathProposal) {
    super(oath, {
      layout: 'oathAcceptPanel.ExportJson',
      picture: 'outPic/oath_bg1.png',
      acceptText: '同意',
      refuseText: '拒绝',
      shareLabel: 'jieYiPriceLabel',
      shareIcon: 'moneyIcon1',
    })
    this.setTexts({
      desLabel1: getText('OathAcceptPanel.text2'),
      titleTipsLabel: getText('OathAcceptPanel.text1', proposal.firstName),
    })
    listMembers(proposal).forEach((member, i) => {
      const pos = i + 1
      const title = gameData.marryOathInfo.getBrotherTitle(member.career, pos)
      this.showMember(pos, member)
      this.setTexts({ [`brotherLabel${pos}`]: title })
    })
    this.showToken()
    this.startCountDown()
  }

  protected override answer(isAccept: boolean, price: number) {
    const { firstId, pos } = this.proposal
    facade.marryOathMessageSender.sendOathRepley(firstId, isAccept, pos, price)
  }

  private showToken() {
    const { type: grade, isAA } = this.proposal
    const isSplit = isAA === 1
    const token = findPledge(oath, grade)
    this.showShare(token, isSplit)
    if (!token) return
    this.showPicture('xinWuIcon', `outPic/${token.iconPath}`)
    this.setTexts({
      xinWuPriceLabel: this.describeFee(token, isSplit),
      desLabel2: getText('MarryAcceptPanel.text1', token.name),
      fightLabel: token.getFight(),
    })
  }
}

/** The future members of the oath, in the order of their positions. The player himself takes `pos`, 2 or 3. */
function listMembers({ firstName, firstCareer, otherName, otherCareer, pos }: OathProposal) {
  const first = { nick: firstName, career: firstCareer }
  const other = { nick: otherName, career: otherCareer }
  const self = gameData.selfPlayerInfo!
  return pos === 2 ? [first, self, other] : [first, other, self]
}
