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

const LINE_WIDTH = 542
/**
 * Private messages of players below both levels are only shown to themselves. This stops advertising from new
 * accounts.
 */
const MIN_SENDER = { vipLevel: 2, level: 60 }

const { privat } = ChannelType

/** The private chat with a friend. */
export class FriendChatView extends QVNode {
  private readonly lines = this.own(
    new ChatLines(this.find('scrollView', QVScrollView), {
      width: LINE_WIDTH,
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

  /** Null once the last friend is removed. */
  setFriend(friend: FriendInfo | null) {
    // A recording that is under way was meant for the previous friend.
    this.input.cancel()
    // Text for a friend who was removed must not go to the next one. If the player switches himself, his text stays.
    if (this.friend && !gameData.friendList.list.includes(this.friend)) this.input.clear()
    this.friend = friend
    if (friend) {
      const userId = friend.getId()
      this.lines.show(() => gameData.chatInfo.getPrivatChatList(userId))
    } else this.lines.clear()
  }

  getFriend() {
    return this.friend
  }

  private addItem(item: ChatItemInfo) {
    const id = this.friend?.getId()
    const isMeant = item.channel === privat && (item.toUserId === id || item.playerInfo.userId === id)
    if (isMeant) this.lines.add(item)
  }

  private sendMessage(text: string) {
    if (!this.friend) return
    const { userId, nick } = this.friend.info
    gameData.chatInfo.addChatItem(makeOwnMessage(privat, userId, text))
    const { vipLevel = 0, level = 0 } = gameData.selfPlayerInfo ?? {}
    if (vipLevel < MIN_SENDER.vipLevel && level < MIN_SENDER.level) return
    facade.accountMessageSender.sendChat(privat, text, nick, userId)
  }
}
