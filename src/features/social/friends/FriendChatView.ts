import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { EventNames } from '../../../data/EventNames'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVScrollView } from '../../../ui/widgets/QVScrollView'
import type { ChatItemInfo } from '../ChatItemInfo'
import { ChatInput } from '../chat/ChatInput'
import { ChatLines } from '../chat/ChatLines'
import type { FriendInfo } from '../FriendInfo'
import { makeOwnMessage } from '../makeOwnMessage'

const MESSAGE_WIDTH = 542
/** Players who have reached neither of these levels could be new accounts that advertise. */
const TRUSTED_PLAYER = { vipLevel: 2, level: 60 }

const { privat } = ChannelType

/** The private chat with a friend. */
export class FriendChatView extends QVNode {
  private readonly lines = this.own(
    new ChatLines(this.find('scrollView', QVScrollView), {
      width: MESSAGE_WIDTH,
      fromTop: true,
      onDrawn: item => item.setUnread(false),
    }),
  )
  private readonly input: ChatInput
  private friend: FriendInfo | null = null

  constructor() {
    super('sjChatView.ExportJson')
    this.input = this.own(
      new ChatInput(this, {
        canSend: () => this.friend !== null,
        send: text => this.sendMessage(text),
        sendVoice: () => this.friend && gameData.chatInfo.sendVioce(privat, this.friend.getId()),
      }),
    )
    this.follow(gameData.chatInfo, EventNames.chat_addItem, this.addItem)
  }

  /** Shows the chat with another friend, or none. */
  setFriend(friend: FriendInfo | null) {
    // A recording that is under way was meant for the previous friend.
    this.input.cancel()
    // If the friend was removed, text that was typed for him must not be sent to another one.
    const wasRemoved = this.friend !== null && !gameData.friendList.list.includes(this.friend)
    if (wasRemoved) this.input.clear()
    this.friend = friend
    if (!friend) {
      this.lines.clear()
      return
    }
    const userId = friend.getId()
    this.lines.show(() => gameData.chatInfo.getPrivatChatList(userId))
  }

  getFriend() {
    return this.friend
  }

  private addItem(item: ChatItemInfo) {
    const friendId = this.friend?.getId()
    const isOfFriend = item.toUserId === friendId || item.playerInfo.userId === friendId
    if (item.channel === privat && isOfFriend) this.lines.add(item)
  }

  private sendMessage(text: string) {
    if (!this.friend) return
    const { userId, nick } = this.friend.info
    gameData.chatInfo.addChatItem(makeOwnMessage(privat, userId, text))
    // A message of an untrusted player is only shown to its author, who does not notice.
    if (isTrusted()) facade.accountMessageSender.sendChat(privat, text, nick, userId)
  }
}

function isTrusted() {
  const { vipLevel = 0, level = 0 } = gameData.selfPlayerInfo ?? {}
  return vipLevel >= TRUSTED_PLAYER.vipLevel || level >= TRUSTED_PLAYER.level
}
