import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import { onClick } from '../../../ui/common/onClick'
import { RowList } from '../../../ui/common/RowList'
import type { Disposable } from '../../../ui/widgets/Belongings'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVPanel } from '../../../ui/widgets/QVPanel'
import { QVTileContainer } from '../../../ui/widgets/QVTileContainer'
import type { FriendInfo } from '../FriendInfo'
import { FriendChatView } from './FriendChatView'
import { FriendItemView } from './FriendItemView'
import { FriendRecommendView } from './FriendRecommendView'

/** Whoever opens the window may name a friend right after it: the later one counts. */
const REQUEST_DELAY = 5
const LIST = 'itemListView__1'
const ROW_GAP = 7
const ROW_PITCH = 96 + ROW_GAP

/** The player's friends, with the talk with one of them or with players who would make some. */
export class FriendPanel extends QVPanel {
  private readonly rows = new RowList(this, LIST, {
    make: (friend: FriendInfo) => this.makeRow(friend),
    id: friend => friend.getId(),
    gap: [0, ROW_GAP],
  })
  private readonly chatView = this.own(new FriendChatView())
  private readonly recommendView = this.own(new FriendRecommendView())
  /** Of the friend to whom the player talks, with his place in the list; 0 without one. */
  private selectedId = 0
  private selectedIndex = 0
  /** How many recommendations were left when the right half was last chosen by them. */
  private countSeen: number | null = null
  private wait: Disposable | null = null

  constructor() {
    super('sjPanel.ExportJson')
    this.setTexts({
      tipsLabel: getText('FriendPanel.text1'),
      tipsLabel2: getText('FriendPanel.text2'),
      desLabel: getText('FriendPanel.text4'),
      btn1: getText('FriendPanel.text5'),
    })
    this.onPress({ btn1: this.turnRecommendations })
    const { friendList } = gameData
    this.follow(friendList, EventNames.common_friendListUpdate, this.updateList)
    this.follow(friendList, EventNames.common_addFriend, this.updateList)
    this.follow(friendList, EventNames.common_deleteFriend, this.updateList)
    this.follow(friendList, EventNames.common_friendTJCountUpdate, this.updateRecommendations)
    this.follow(facade.dispatcher, EventNames.common_friendSelectItem, this.selectLater)
    this.follow(facade.dispatcher, EventNames.global_dayUpdate, this.countRecommendations)
    this.countRecommendations()
    this.updateList()
  }

  /** The menu counts again what the player has not seen. */
  override dispose() {
    facade.dispatcher.tell(EventNames.chat_unreadCountReset)
    super.dispose()
  }

  // ---- the list

  private updateList() {
    const { friendList } = gameData
    const { list, maxCount } = friendList
    list.sort(compareFriends)
    this.reveal(list.length === 0, 'tipsLabel', 'tipsLabel2')
    this.setTexts({ countLabel: `${list.length}/${maxCount}` })
    this.rows.show(list)
    if (this.selectedId === 0) return
    const friend = friendList.getFriend(this.selectedId)
    // Who is gone leaves the talk to the one above him.
    this.select(friend ?? list[Math.min(Math.max(0, this.selectedIndex - 1), list.length - 1)])
  }

  private makeRow(friend: FriendInfo) {
    const row = new FriendItemView(friend)
    onClick(row, () => this.choose(friend), this, true)
    row.setSelect(friend.getId() === this.selectedId)
    return row
  }

  private choose(friend: FriendInfo) {
    this.select(friend)
    this.showRight(this.chatView)
  }

  private select(friend: FriendInfo | undefined) {
    if (friend !== this.chatView.getFriend()) {
      this.rows.getRow(this.selectedId)?.setSelect(false)
      this.selectedId = friend?.getId() ?? 0
      this.rows.getRow(this.selectedId)?.setSelect(true)
      this.chatView.setFriend(friend ?? null)
      this.showRight(friend ? this.chatView : null)
    }
    this.selectedIndex = friend ? gameData.friendList.list.indexOf(friend) : 0
  }

  private selectLater(userId?: number) {
    this.drop(this.wait)
    this.wait = this.afterFrames(REQUEST_DELAY, () => {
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

  // ---- the right half

  private countRecommendations() {
    facade.selfDataMessageSender.sendGetTuiJianCount()
  }

  private showRight(view: QVNode | null) {
    const place = this.find('chatView')
    for (const each of [this.chatView, this.recommendView]) {
      if (each !== view) each.removeFromParent(false)
      else if (!each.parent) place.addChild(each)
    }
    this.reveal(view === null && gameData.friendList.list.length === 0, 'tipsLabel2')
  }

  /** The count is told behind everything that the player asks for, and is mostly no news. */
  private updateRecommendations() {
    const { tuiJianCount, list } = gameData.friendList
    if (tuiJianCount === this.countSeen) return
    this.countSeen = tuiJianCount
    this.enable(tuiJianCount > 0, 'btn1')
    if (tuiJianCount <= 0) this.hideRecommendations()
    else if (list.length === 0) this.showRight(this.recommendView)
  }

  private turnRecommendations() {
    const { tuiJianCount, list, maxCount } = gameData.friendList
    if (list.length >= maxCount) facade.tipsManager.quickTip.show(getText('FriendPanel.text3'))
    else if (this.recommendView.parent) this.hideRecommendations()
    else if (tuiJianCount > 0) this.showRight(this.recommendView)
  }

  private hideRecommendations() {
    if (this.recommendView.parent) this.showRight(this.selectedId ? this.chatView : null)
  }
}

/**
 * Who has said something new stands first, and of those who is away: he cannot be asked later. Then come those who
 * play, and the stronger ones.
 */
function compareFriends(one: FriendInfo, other: FriendInfo) {
  const [isNew, isOtherNew] = [one, other].map(
    friend => gameData.chatInfo.getUnreadCountByUserId(friend.getId()) > 0,
  )
  if (isNew !== isOtherNew) return isNew ? -1 : 1
  const order = isNew ? one.online - other.online : other.online - one.online
  return order || other.combat - one.combat
}
