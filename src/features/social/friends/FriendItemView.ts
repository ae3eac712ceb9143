import { facade, gameData } from '../../../core/roots'
import { ColorType } from '../../../data/ColorType'
import { EventNames } from '../../../data/EventNames'
import type { Point } from '../../../engine/geometry'
import { onClickInList } from '../../../ui/common/onClick'
import { PlayerMenuType } from '../../../ui/tips/PlayerMenuTip'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import type { TouchPhase } from '../../../ui/widgets/TouchPhase'
import type { FriendInfo } from '../FriendInfo'
import { showPlayer } from '../showPlayer'

/** A friend in the list. A press on his portrait opens his menu. */
export class FriendItemView extends QVNode {
  private readonly portrait = this.find('careerIcon', QVSprite)

  constructor(private readonly friend: FriendInfo) {
    super('sjFriendItemView.ExportJson')
    this.showPopIcon(gameData.chatInfo.getUnreadCountByUserId(friend.getId()) > 0)
    onClickInList(this.portrait, this.openMenu, this)
    this.follow(friend, EventNames.common_friendStateUpdate, this.onlineUpdate)
    this.follow(friend, EventNames.common_friendInfoUpdate, this.update)
    this.update()
  }

  getInfo() {
    return this.friend
  }

  setSelect(isSelected: boolean) {
    this.find('bg', QVImageView).setFrame(`board/ui_board${isSelected ? 8 : 7}.png`)
    if (isSelected) this.showPopIcon(false)
  }

  /** Shows or hides the red dot for unread messages. */
  showPopIcon(isShown: boolean) {
    this.reveal(isShown, 'tipIcon')
  }

  private update() {
    const { info, combat } = this.friend
    showPlayer(this, info)
    this.setTexts({ combatLabel: facade.stringUtils.getWanCount(combat) })
    this.onlineUpdate()
  }

  private onlineUpdate() {
    const { online, info } = this.friend
    const isOnline = online > 0
    this.grey(!isOnline, 'careerIcon')
    this.setTexts({ nameLabel: [info.nick, isOnline ? ColorType.yellow : ColorType.smoke] })
  }

  private openMenu(_head: QVSprite, _phase: TouchPhase, point: Readonly<Point>) {
    facade.tipsManager.showPlayerMenuTip(PlayerMenuType.friend, this.friend.info, point)
  }
}
