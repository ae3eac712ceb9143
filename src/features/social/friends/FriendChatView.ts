import { facade, gameData } from '../../../core/roots'
import { ChannelType } from '../../../data/ChannelType'
import { EventNames } from '../../../data/EventNames'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVScrollView } from '../../../ui/widgets/QVScrollView'
import type { ChatItemInfo } from '../ChatItemInfo'
import { ChatInput } from '../chat/ChatInput'
import { ChatLines } from '../chat/ChatLines'
import type { FriendInfo } from '../FriendInfo'
import { makeOwnLine } from '../makeOwnLine'

const LINE_WIDTH = 542
/** Who has neither says it to himself: so nobody sells things from ever new accounts. */
const SPEAKER = { vipLevel: 2, level: 60 }

const { privat } = ChannelType

/** The talk with a friend. */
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

  /** Nobody, once the last friend is gone. */
  setFriend(friend: FriendInfo | null) {
    // What was being said was meant for the one before.
    this.input.cancel()
    // So was what stands in the line, and the player has not turned away from him.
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
    gameData.chatInfo.addChatItem(makeOwnLine(privat, userId, text))
    const { vipLevel = 0, level = 0 } = gameData.selfPlayerInfo ?? {}
    if (vipLevel < SPEAKER.vipLevel && level < SPEAKER.level) return
    facade.accountMessageSender.sendChat(privat, text, nick, userId)
  }
}
