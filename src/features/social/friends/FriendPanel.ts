import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { onClickInList } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import type { Disposable } from '../../../ui/widgets/Belongings'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVTileContainer } from '../../../ui/widgets/QVTileContainer'
import type { FriendInfo } from '../FriendInfo'
import { FriendChatView } from './FriendChatView'
import { FriendItemView } from './FriendItemView'
import { FriendRecommendView } from './FriendRecommendView'

/**
 * Frames before a requested friend is selected. The event that opens the window and the one that names a friend
 * arrive shortly after each other, and the later one counts.
 */
const SELECT_DELAY = 5
const LIST = 'itemListView__1'
const ROW_GAP = 7
const ROW_PITCH = 96 + ROW_GAP

/** The friends tab: the list, and beside it the chat with one friend or the recommended players. */
export class FriendPanel extends QVPanel {
  private readonly rows = new RowList(this, LIST, {
    make: (friend: FriendInfo) => this.makeRow(friend),
    id: friend => friend.getId(),
    gap: [0, ROW_GAP],
  })
  private readonly chatView = this.own(new FriendChatView())
  private readonly recommendView = this.own(new FriendRecommendView())
  /** User id of the friend whose chat is open, 0 without one, and his index in the list. */
  private selectedId = 0
  private selectedIndex = 0
  /** The value of `tuiJianCount` at the last update. */
  private lastCount: number | null = null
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
    this.follow(facade.dispatcher, EventNames.common_friendSelectItem, this.selectLater)
    this.follow(facade.dispatcher, EventNames.global_dayUpdate, this.requestRecommendCount)
    this.requestRecommendCount()
    this.updateList()
  }

  /** The menu has to count the unread messages again. */
  override dispose() {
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
    if (this.selectedId === 0) return
    const friend = friendList.getFriend(this.selectedId)
    // If the selected friend was removed, the one above him is selected.
    this.select(friend ?? list[Math.min(Math.max(0, this.selectedIndex - 1), list.length - 1)])
  }

  private makeRow(friend: FriendInfo) {
    const row = new FriendItemView(friend)
    onClickInList(row, () => this.choose(friend), this)
    row.setSelect(friend.getId() === this.selectedId)
    return row
  }

  private choose(friend: FriendInfo) {
    this.select(friend)
    this.showInRightHalf(this.chatView)
  }

  private select(friend: FriendInfo | undefined) {
    if (friend !== this.chatView.getFriend()) {
      this.rows.getRow(this.selectedId)?.setSelect(false)
      this.selectedId = friend?.getId() ?? 0
      this.rows.getRow(this.selectedId)?.setSelect(true)
      this.chatView.setFriend(friend ?? null)
      this.showInRightHalf(friend ? this.chatView : null)
    }
    this.selectedIndex = friend ? gameData.friendList.list.indexOf(friend) : 0
  }

  private selectLater(userId?: number) {
    this.drop(this.pendingSelection)
    this.pendingSelection = this.afterFrames(SELECT_DELAY, () => {
      const { friendList } = gameData
      const friend = (userId && friendList.getFriend(userId)) || friendList.list[0]
      if (!friend) return
      this.choose(friend)
      if (userId) this.scrollTo(this.selectedIndex)
    })
  }

  private scrollTo(index: number) {
    const list = this.find(LIST, QVTileContainer)
    const inView = list.getShowHeight() / ROW_PITCH
    list.jumpToPercent((index / Math.max(1, gameData.friendList.list.length - inView)) * 100)
  }

  // ---- the right half: chat or recommended players

  private requestRecommendCount() {
    facade.selfDataMessageSender.sendGetTuiJianCount()
  }

  private showInRightHalf(view: QVNode | null) {
    const place = this.find('chatView')
    for (const each of [this.chatView, this.recommendView]) {
      if (each !== view) each.removeFromParent(false)
      else if (!each.parent) place.addChild(each)
    }
    this.reveal(view === null && gameData.friendList.list.length === 0, 'tipsLabel2')
  }

  /**
   * The client requests this count after every other request, to learn when that one is done. So it is mostly
   * unchanged.
   */
  private updateRecommendations() {
    const { tuiJianCount, list } = gameData.friendList
    if (tuiJianCount === this.lastCount) return
    this.lastCount = tuiJianCount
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
 * Friends with unread messages come first, among them those who are offline. The others follow: online before
 * offline, stronger before weaker.
 */
function compareFriends(one: FriendInfo, other: FriendInfo) {
  const isUnread = hasUnread(one)
  if (isUnread !== hasUnread(other)) return isUnread ? -1 : 1
  const order = isUnread ? one.online - other.online : other.online - one.online
  return order || other.combat - one.combat
}

function hasUnread(friend: FriendInfo) {
  return gameData.chatInfo.getUnreadCountByUserId(friend.getId()) > 0
}
