import { facade, gameData } from '../../../core/roots'
import { getText } from '../../../data/getText'
import type { MarryOathTemplateInfo } from '../../../data/templates/MarryOathTemplateList'
import { BondApplyPanel } from './BondApplyPanel'
import { oath } from './bonds'
import { listPartners, PickerKind } from './MarryFriendListPanel'
import type { MarryOathController } from './MarryOathController'

/** Places of the two friends in the friend list's count. In the oath they come after the player, at 2 and 3. */
const FRIEND_PLACES = [1, 2]

/** The panel in which the player asks two friends to become sworn brothers. */
export class OathApplyPanel extends BondApplyPanel {
  constructor(private readonly controller: MarryOathController) {
    super(oath, {
      layout: 'oathApplyPanel.ExportJson',
      picture: 'outPic/oath_bg1.png',
      pledgePrefix: 'xinWu',
      shareLabel: 'jieYiPriceLabel',
      mark: [203, 295],
      question: 'OathApplyPanel.text3',
    })
    this.showBrother(1, gameData.selfPlayerInfo)
    for (const pos of FRIEND_PLACES) {
      this.onPress({ [`drowDownBtn${pos + 1}`]: () => this.openFriends(pos) })
      this.showBrother(pos + 1, null)
    }
  }

  protected override choose(pos: number, userId: number) {
    this.chosen.set(pos, userId)
    this.showBrother(pos + 1, gameData.friendList.getFriend(userId)?.info)
  }

  protected override findRefusal() {
    const [second, third] = FRIEND_PLACES.map(pos => this.chosen.get(pos))
    if (!second || !third) return getText('OathApplyPanel.text1')
    return second === third ? getText('OathApplyPanel.text2') : null
  }

  protected override send({ id }: MarryOathTemplateInfo, isAA: boolean) {
    const [second, third] = FRIEND_PLACES.map(pos => this.chosen.get(pos)!)
    facade.marryOathMessageSender.sendOathApply(second!, third!, id, isAA)
  }

  private showBrother(place: number, member: { nick: string; career: number } | null | undefined) {
    this.showMember(place, member)
    const title = member && gameData.marryOathInfo.getBrotherTitle(member.career, place)
    this.setTexts({ [`brotherLabel${place}`]: title })
  }

  private openFriends(pos: number) {
    if (listPartners(PickerKind.oath).length > 0) {
      this.controller.showMarryFreindListPanel(PickerKind.oath, pos)
    } else facade.tipsManager.quickTip.show(getText('OathApplyPanel.text4'))
  }
}
