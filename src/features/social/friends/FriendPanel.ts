import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import type { Disposable } from '../../../ui/widgets/Belongings'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVTileContainer } from '../../../ui/widgets/QVTileContainer'
import type { FriendInfo } from '../FriendInfo'
import { FriendChatView } from './FriendChatView'
import { FriendItemView } from './FriendItemView'
import { FriendRecommendView } from './FriendRecommendView'

/**
 * Frames between the event `common_friendSelectItem` and the selection of a friend. When the tab opens, the event comes
 * without a friend. A second event can follow that names one, and then only the second one counts.
 */
const SELECT_DELAY = 5
const FRIEND_LIST = 'itemListView__1'
const ROW_HEIGHT = 96
const ROW_GAP = 7

/** The friends tab: the list, and beside it the chat with one friend or the recommended players. */
export class FriendPanel extends QVPanel {
  private readonly rows = new RowList(this, FRIEND_LIST, {
    make: (friend: FriendInfo) => this.makeRow(friend),
    id: friend => friend.getId(),
    gap: [0, ROW_GAP],
  })
  private readonly chatView = this.own(new FriendChatView())
  private readonly recommendView = this.own(new FriendRecommendView())
  /** User id of the friend whose chat is open, 0 without one. */
  private selectedId = 0
  /** Index of the selected friend in the list. If he is removed, the friend above this index is selected. */
  private selectedIndex = 0
  /** The `tuiJianCount` that is shown; null before the first one has arrived. */
  private shownRecommendCount: number | null = null
  /** The timer of `selectFriendLater`. */
  private pendingSelection: Disposable | null = null

  constructor() {
    super('sjPanel.ExportJson')
    this.setTexts({
      tipsLabel: getText('FriendPanel.text1'),
      tipsLabel2: getText('FriendPanel.text2'),
      desLabel: getText('FriendPanel.text4'),
      btn1: getText('FriendPanel.text5'),
    })
    this.onPress({ btn1: this.toggleRecommendations })
    const { friendList } = gameData
    this.follow(friendList, EventNames.common_friendListUpdate, this.updateList)
    this.follow(friendList, EventNames.common_addFriend, this.updateList)
    this.follow(friendList, EventNames.common_deleteFriend, this.updateList)
    this.follow(friendList, EventNames.common_friendTJCountUpdate, this.updateRecommendations)
    this.follow(facade.dispatcher, EventNames.common_friendSelectItem, this.selectFriendLater)
    this.follow(facade.dispatcher, EventNames.global_dayUpdate, this.requestRecommendCount)
    this.requestRecommendCount()
    this.updateList()
  }

  override dispose() {
    // The menu counts the unread messages again.
    facade.dispatcher.tell(EventNames.chat_unreadCountReset)
    super.dispose()
  }

  // ---- the friend list

  private updateList() {
    const { friendList } = gameData
    const { list, maxCount } = friendList
    list.sort(compareFriends)
    this.reveal(list.length === 0, 'tipsLabel', 'tipsLabel2')
    this.setTexts({ countLabel: `${list.length}/${maxCount}` })
    this.rows.show(list)
    this.updateSelection()
  }

  /** If the selected friend was removed, selects the friend above him, or else the first one in the list. */
  private updateSelection() {
    if (this.selectedId === 0) return
    const { friendList } = gameData
    const selected = friendList.getFriend(this.selectedId)
    const indexAbove = Math.max(0, this.selectedIndex - 1)
    const substitute = friendList.list[indexAbove] ?? friendList.list.at(-1)
    this.select(selected ?? substitute ?? null)
  }

  private makeRow(friend: FriendInfo) {
    const row = new FriendItemView(friend)
    onClickInList(row, () => this.openChat(friend), this)
    row.setSelect(friend.getId() === this.selectedId)
    return row
  }

  /** Opens the chat with a friend, also if the recommended players cover it. */
  private openChat(friend: FriendInfo) {
    this.select(friend)
    this.showInRightHalf(this.chatView)
  }

  /** If the friend is already selected, the right half stays as it is. */
  private select(friend: FriendInfo | null) {
    this.selectedIndex = friend ? gameData.friendList.list.indexOf(friend) : 0
    if (friend === this.chatView.getFriend()) return
    this.rows.getRow(this.selectedId)?.setSelect(false)
    this.selectedId = friend?.getId() ?? 0
    this.rows.getRow(this.selectedId)?.setSelect(true)
    this.chatView.setFriend(friend)
    this.showInRightHalf(friend ? this.chatView : null)
  }

  private selectFriendLater(userId?: number) {
    this.drop(this.pendingSelection)
    this.pendingSelection = this.afterFrames(SELECT_DELAY, () => this.selectRequested(userId))
  }

  /** Without an id, or if the player is no friend any more, the first friend is selected. */
  private selectRequested(userId?: number) {
    const { friendList } = gameData
    const requestedFriend = userId ? friendList.getFriend(userId) : undefined
    const friend = requestedFriend ?? friendList.list[0]
    if (!friend) return
    this.openChat(friend)
    if (userId) this.scrollTo(this.selectedIndex)
  }

  private scrollTo(index: number) {
    const list = this.find(FRIEND_LIST, QVTileContainer)
    const rowsInView = list.getShowHeight() / (ROW_HEIGHT + ROW_GAP)
    const rowsOutOfView = Math.max(1, gameData.friendList.list.length - rowsInView)
    list.jumpToPercent((index / rowsOutOfView) * 100)
  }

  // ---- the right half: chat or recommended players

  private requestRecommendCount() {
    facade.selfDataMessageSender.sendGetTuiJianCount()
  }

  /** Shows the chat or the recommended players in the right half, or leaves it empty. */
  private showInRightHalf(view: FriendChatView | FriendRecommendView | null) {
    const container = this.find('chatView')
    for (const each of [this.chatView, this.recommendView]) {
      if (each !== view) each.removeFromParent(false)
      else if (!each.parent) container.addChild(each)
    }
    const hasFriends = gameData.friendList.list.length > 0
    this.reveal(view === null && !hasFriends, 'tipsLabel2')
  }

  private updateRecommendations() {
    const { tuiJianCount, list } = gameData.friendList
    // The count arrives after each of the client's requests (see `Requests`), mostly unchanged.
    if (tuiJianCount === this.shownRecommendCount) return
    this.shownRecommendCount = tuiJianCount
    this.enable(tuiJianCount > 0, 'btn1')
    if (tuiJianCount <= 0) this.hideRecommendations()
    else if (list.length === 0) this.showInRightHalf(this.recommendView)
  }

  private toggleRecommendations() {
    const { tuiJianCount, list, maxCount } = gameData.friendList
    if (list.length >= maxCount) facade.tipsManager.quickTip.show(getText('FriendPanel.text3'))
    else if (this.recommendView.parent) this.hideRecommendations()
    else if (tuiJianCount > 0) this.showInRightHalf(this.recommendView)
  }

  private hideRecommendations() {
    if (this.recommendView.parent) this.showInRightHalf(this.selectedId ? this.chatView : null)
  }
}

/**
 * Friends with unread messages come first, offline before online. The others follow, online before offline. Otherwise
 * stronger friends come before weaker ones.
 */
function compareFriends(one: FriendInfo, other: FriendInfo) {
  const isUnread = hasUnread(one)
  if (isUnread !== hasUnread(other)) return isUnread ? -1 : 1
  const offlineFirst = one.online - other.online
  const byOnlineState = isUnread ? offlineFirst : -offlineFirst
  return byOnlineState || other.combat - one.combat
}

function hasUnread(friend: FriendInfo) {
  return gameData.chatInfo.getUnreadCountByUserId(friend.getId()) > 0
}
