import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import type { FriendRequest } from '../FriendList'
import { showPlayer } from '../showPlayer'

/** The list of friend requests. It closes after the last answer. */
export class FriendResponsePanel extends QVPanel {
  private readonly rows = new RowList(this, 'itemListView', {
    make: (request: FriendRequest) => new FriendResponseItem(request, this),
    id: ([userId]) => userId,
    gap: [0, 8],
  })

  constructor(_controller: unknown) {
    super('sjAddPanel.ExportJson', { mask: 200 })
    this.onPress({ btn1: () => this.answerAll(true), btn2: () => this.answerAll(false) })
    this.follow(gameData.friendList, EventNames.common_friendResponseUpdate, this.followRequests)
    this.update()
  }

  answer(request: FriendRequest, isAgree: boolean) {
    request[IS_HANDLED] = true
    facade.selfDataMessageSender.sendAcceptFriend(request[0], isAgree)
    this.followRequests()
  }

  /** Without requests the menu also hides its icon for them. */
  override dispose() {
    super.dispose()
    gameData.friendList.clearResponseList()
  }

  private followRequests() {
    this.update()
    if (this.getWaiting().length === 0) this.dispose()
  }

  private update() {
    this.rows.show(this.getWaiting())
  }

  private getWaiting() {
    return gameData.friendList.responseList.filter(request => !request[IS_HANDLED])
  }

  private answerAll(isAgree: boolean) {
    const userIds = this.getWaiting().map(([userId]) => userId)
    if (userIds.length === 0) return
    facade.selfDataMessageSender.sendBatchAddFriend(Number(isAgree), userIds)
    this.dispose()
  }
}

/** Index of `isHandled` in a `FriendRequest`. */
const IS_HANDLED = 6

class FriendResponseItem extends QVNode {
  constructor(request: FriendRequest, panel: FriendResponsePanel) {
    super('sjAddItemView.ExportJson')
    const [, nick, vipLevel, combat, , career] = request
    showPlayer(this, { nick, vipLevel, career })
    this.setTexts({ combatLabel: combat })
    this.onPressInList({ btn1: () => panel.answer(request, true), btn2: () => panel.answer(request, false) })
  }
}
