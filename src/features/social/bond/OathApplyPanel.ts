import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { BondApplyPanel } from './BondApplyPanel'
import { oath } from './bonds'
import { listPartners, PickerKind } from './MarryFriendListPanel'
import type { MarryOathController } from './MarryOathController'

/** The slots for two friends. Their positions in the oath are 2 and 3: the player is the first. */
const SECOND_MEMBER_SLOT = 1
const THIRD_MEMBER_SLOT = 2

/** The panel in which the player asks two friends to become sworn brothers. */
export class OathApplyPanel extends BondApplyPanel {
  constructor(private readonly controller: MarryOathController) {
    super(oath, {
      layout: 'oathApplyPanel.ExportJson',
      picture: 'outPic/oath_bg1.png',
      pledgePrefix: 'xinWu',
      shareLabel: 'jieYiPriceLabel',
      mark: { firstX: 203, spacing: 295 },
      question: 'OathApplyPanel.text3',
    })
    this.showBrother(1, gameData.selfPlayerInfo)
    for (const pos of [SECOND_MEMBER_SLOT, THIRD_MEMBER_SLOT]) {
      this.onPress({ [`drowDownBtn${pos + 1}`]: () => this.openFriends(pos) })
      this.showBrother(pos + 1, null)
    }
  }

  protected override chooseMember(pos: number, userId: number) {
    this.friendIdBySlot.set(pos, userId)
    this.showBrother(pos + 1, gameData.friendList.getFriend(userId)?.info)
  }

  protected override findRefusal() {
    const second = this.friendIdBySlot.get(SECOND_MEMBER_SLOT)
    const third = this.friendIdBySlot.get(THIRD_MEMBER_SLOT)
    if (!second || !third) return getText('OathApplyPanel.text1')
    return second === third ? getText('OathApplyPanel.text2') : null
  }

  protected override send({ id }: MarryOathTemplateInfo, isAA: boolean) {
    const second = this.friendIdBySlot.get(SECOND_MEMBER_SLOT)!
    const third = this.friendIdBySlot.get(THIRD_MEMBER_SLOT)!
    facade.marryOathMessageSender.sendOathApply(second, third, id, isAA)
  }

  /** Shows a member of the oath, or an empty place, at his position from 1 to 3. */
  private showBrother(oathPos: number, member: { nick: string; career: number } | null | undefined) {
    this.showMember(oathPos, member)
    const title = member && gameData.marryOathInfo.getBrotherTitle(member.career, oathPos)
    this.setTexts({ [`brotherLabel${oathPos}`]: title })
  }

  private openFriends(pos: number) {
    const hasCandidates = listPartners(PickerKind.oath).length > 0
    if (hasCandidates) this.controller.showMarryFreindListPanel(PickerKind.oath, pos)
    else facade.tipsManager.quickTip.show(getText('OathApplyPanel.text4'))
  }
}
