import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { BondApplyPanel } from './BondApplyPanel'
import { marriage } from './bonds'
import { listPartners, PickerKind } from './MarryFriendListPanel'
import type { MarryOathController } from './MarryOathController'

/** The panel's only slot for a friend. */
const SPOUSE_SLOT = 1

/** The panel in which the player proposes marriage to a friend of the other career. */
export class MarryApplyPanel extends BondApplyPanel {
  constructor(private readonly controller: MarryOathController) {
    super(marriage, {
      layout: 'marryApplyPanel.ExportJson',
      picture: 'outPic/marry_bg1.png',
      pledgePrefix: 'ring',
      shareLabel: 'priceLabel',
      mark: { firstX: 190, spacing: 315 },
      question: 'MarryApplyPanel.text6',
    })
    this.setTexts({ titleLabel: getText('MarryAcceptPanel.text5') })
    this.onPress({ friendListBtn: this.openFriends })
    this.showMember(1, gameData.selfPlayerInfo)
    this.showMember(2, null)
  }

  protected override chooseMember(_pos: number, userId: number) {
    this.friendIdBySlot.set(SPOUSE_SLOT, userId)
    this.showMember(2, gameData.friendList.getFriend(userId)?.info)
  }

  protected override findRefusal() {
    return this.friendIdBySlot.has(SPOUSE_SLOT) ? null : getText('MarryApplyPanel.text4')
  }

  protected override send({ id }: MarryOathTemplateInfo, isAA: boolean) {
    facade.marryOathMessageSender.sendMarryApply(this.friendIdBySlot.get(SPOUSE_SLOT)!, id, isAA)
  }

  private openFriends() {
    const hasCandidates = listPartners(PickerKind.marriage).length > 0
    if (hasCandidates) this.controller.showMarryFreindListPanel(PickerKind.marriage, SPOUSE_SLOT)
    else facade.tipsManager.quickTip.show(getText('MarryApplyPanel.text5'))
  }
}
