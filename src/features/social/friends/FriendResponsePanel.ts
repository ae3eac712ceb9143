import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { RowList } from '../../../ui/common/RowList'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { type FriendRequest, RequestField } from '../FriendList'
import { showPlayer } from '../showPlayer'

/** The panel with the friend requests. It closes when the player has answered all of them. */
export class FriendResponsePanel extends QVPanel {
  private readonly rows = new RowList(this, 'itemListView', {
    make: (request: FriendRequest) => new FriendResponseItem(request, this),
    id: ([userId]) => userId,
    gap: [0, 8],
  })

  constructor(_controller: unknown) {
    super('sjAddPanel.ExportJson', { mask: 200 })
    this.onPress({ btn1: () => this.answerAll(true), btn2: () => this.answerAll(false) })
    this.follow(gameData.friendList, EventNames.common_friendResponseUpdate, this.updateOrClose)
    this.update()
  }

  answer(request: FriendRequest, isAgree: boolean) {
    request[RequestField.isHandled] = true
    facade.selfDataMessageSender.sendAcceptFriend(request[RequestField.userId], isAgree)
    this.updateOrClose()
  }

  /** Also removes the requests that are still open. This hides the menu's icon for them. */
  override dispose() {
    super.dispose()
    gameData.friendList.clearResponseList()
  }

  private updateOrClose() {
    this.update()
    if (this.getOpenRequests().length === 0) this.dispose()
  }

  private update() {
    this.rows.show(this.getOpenRequests())
  }

  private getOpenRequests() {
    return gameData.friendList.responseList.filter(request => !request[RequestField.isHandled])
  }

  private answerAll(isAgree: boolean) {
    const userIds = this.getOpenRequests().map(([userId]) => userId)
    if (userIds.length === 0) return
    facade.selfDataMessageSender.sendBatchAddFriend(Number(isAgree), userIds)
    this.dispose()
  }
}

/** A friend request with the buttons to accept and to refuse it. */
class FriendResponseItem extends QVNode {
  constructor(request: FriendRequest, panel: FriendResponsePanel) {
    super('sjAddItemView.ExportJson')
    const [_userId, nick, vipLevel, combat, _serverId, career] = request
    showPlayer(this, { nick, vipLevel, career })
    this.setTexts({ combatLabel: combat })
    this.onPressInList({ btn1: () => panel.answer(request, true), btn2: () => panel.answer(request, false) })
  }
}
