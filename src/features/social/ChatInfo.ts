import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { ChatItemInfo } from './ChatItemInfo'
import { ChatVoices } from './ChatVoices'
import { MAX_MESSAGE_LENGTH, MIN_WORLD_CHAT_LEVEL, WORLD_CHAT_INTERVAL } from './chatMessages'
import { formatMessageTime } from './formatMessageTime'

/**
 * A private message that the player missed, from the friend with `userId`. A message that was saved on the device has 0
 * `seconds`, and its time as text.
 */
type MissedMessage = readonly [userId: number, seconds: number, text: string, time?: string]

/** The messages of the chat by channel and by friend, oldest first. */
export class ChatInfo extends ChatVoices {
  /** The most messages that a channel or a private chat keeps. */
  readonly maxCount = 30
  /** Whether new voice messages in the world channel play by themselves. */
  isAutoVoice1 = false
  /** Whether new voice messages in the club channel play by themselves. */
  isAutoVoice2 = false

  /** The messages of each tab in the chat panel, by its main channel. */
  private readonly itemList = new Map(ChannelType.channelList.map(code => [code, [] as ChatItemInfo[]]))
  /** Private chats by the other player's user id. */
  private readonly privatList = new Map<number, ChatItemInfo[]>()
  /** Whether the unread messages that were saved on the device have been added since the login. */
  private hasRestoredUnread = false

  constructor() {
    super()
    this.deleteVoiceList()
    facade.dispatcher.addEventListener(EventNames.chat_read, this.saveUnread, this)
  }

  override addChatItem(item: ChatItemInfo) {
    if (!item.message) return
    if (item.playerInfo.userId !== 0) item.message = item.message.slice(0, MAX_MESSAGE_LENGTH)
    if (item.channel === ChannelType.privat) this.addPrivateItem(item)
    else this.addPublicItem(item)
    this.tell(EventNames.chat_addItem, item)
  }

  /** Adds a message without a sender. A notice also shows at the top of the screen, other text as a quick tip. */
  appendSystemItem(text: string, isNotice = false) {
    if (!isNotice && gameData.isShowGetTip) facade.tipsManager.quickTip.show(text, true)
    this.addMessage(isNotice ? ChannelType.worldNotice : ChannelType.system, text)
  }

  /**
   * Adds what friends wrote while the player was offline. The first call after a login also adds the unread messages
   * that were saved on the device. The order is: saved messages, missed messages, messages that came after the login.
   */
  setOffLineMessage(missed: readonly MissedMessage[]) {
    if (this.hasRestoredUnread) {
      this.addMissedMessages(missed)
      return
    }
    this.hasRestoredUnread = true
    const itemsSinceLogin = this.removePrivateItems()
    const saved = loadUnread().filter(message => !isResent(message, missed))
    this.addMissedMessages([...saved, ...missed])
    for (const item of itemsSinceLogin) this.addPrivateItem(item)
  }

  /** The messages of one tab, by its main channel: world, club or system. */
  getChatItemList(channel: number): readonly ChatItemInfo[] | undefined {
    return this.itemList.get(channel)
  }

  getPrivatChatList(userId: number): readonly ChatItemInfo[] | undefined {
    return this.privatList.get(userId)
  }

  // ---- unread messages

  getUnreadCountByUserId(userId: number) {
    return this.privatList.get(userId)?.filter(({ unread }) => unread).length ?? 0
  }

  getTotalUnreadCount() {
    return [...this.privatList.keys()].reduce((sum, userId) => sum + this.getUnreadCountByUserId(userId), 0)
  }

  /** The user id of any friend with an unread message. */
  getAUnreadPlayerId() {
    return [...this.privatList.keys()].find(userId => this.getUnreadCountByUserId(userId) > 0)
  }

  /** Shows a player's earlier messages under his new name. */
  renameSpeaker(userId: number, nick: string) {
    for (const { playerInfo } of [...this.itemList.values(), ...this.privatList.values()].flat()) {
      if (playerInfo.userId === userId) playerInfo.nick = nick
    }
  }

  /** Removes the private chat with a player who is no longer a friend. */
  deleteChatById(userId: number) {
    const hadUnread = this.getUnreadCountByUserId(userId) > 0
    this.clearList(this.privatList.get(userId) ?? [])
    this.privatList.delete(userId)
    if (!hadUnread) return
    this.saveUnread()
    facade.dispatcher.tell(EventNames.chat_unreadCountReset)
  }

  // ---- whether the player may write

  /** Whether the player may write in a channel. If not, the reason appears there as a message. */
  checkCanSendChat(channel: number) {
    const refusal = this.findRefusal(channel)
    if (refusal) this.addMessage(channel, refusal)
    return !refusal
  }

  /** Remembers when the player wrote in a channel, for the interval between two messages. */
  noteSendTime(channel: number) {
    this.sendTime.set(channel, gameData.serverTime.getSystemTimeSec())
  }

  clearData() {
    this.clearVoices()
    for (const list of [...this.itemList.values(), ...this.privatList.values()]) this.clearList(list)
    this.privatList.clear()
    this.sendTime.clear()
    this.hasRestoredUnread = false
  }

  /**
   * Saves unread private messages on the device: the server only knows that they arrived, not whether they were
   * read.
   */
  private saveUnread() {
    const unreadItems = [...this.privatList.values()].flat().filter(item => item.unread)
    const messages = unreadItems.map(
      ({ playerInfo, message, time }): MissedMessage => [playerInfo.userId, 0, message, time],
    )
    facade.sdk.writeKV(getUnreadKey(), JSON.stringify(messages))
  }

  /** Empties all private chats, and returns their messages. */
  private removePrivateItems() {
    const items = [...this.privatList.values()].flat()
    this.privatList.clear()
    return items
  }

  private addMissedMessages(messages: readonly MissedMessage[]) {
    const oldestFirst = messages.toSorted(
      ([_userId, seconds], [_otherId, otherSeconds]) => seconds - otherSeconds,
    )
    for (const message of oldestFirst) this.addMissedMessage(message)
  }

  /** Messages from players who are no friends any more are dropped. */
  private addMissedMessage([userId, seconds, message, time = formatMessageTime(seconds)]: MissedMessage) {
    const friend = gameData.friendList.getFriend(userId)
    if (!friend) return
    const item = new ChatItemInfo()
    const { serverId, vipLevel, nick, career, gm } = friend.info
    Object.assign(item.playerInfo, { userId, serverId, vipLevel, nick, career, gm })
    const toUserId = gameData.selfPlayerInfo?.userId
    this.addChatItem(Object.assign(item, { channel: ChannelType.privat, toUserId, message, time }))
  }

  /** The text that says why the player may not write in a channel, or null if he may. */
  private findRefusal(channel: number) {
    if (channel === ChannelType.world) return this.findWorldRefusal()
    const needsClub = channel === ChannelType.club && !gameData.selfPlayerInfo?.clubId
    return needsClub ? getText('chatPanel.sendTip4') : null
  }

  /** In the world channel, players need a level, and have to pause between two messages. */
  private findWorldRefusal() {
    const { selfPlayerInfo, serverTime } = gameData
    const level = selfPlayerInfo?.level ?? 0
    if (level < MIN_WORLD_CHAT_LEVEL) return getText('chatPanel.sendTip3', MIN_WORLD_CHAT_LEVEL)
    const lastSendTime = this.sendTime.get(ChannelType.world) ?? 0
    const secondsLeft = lastSendTime + WORLD_CHAT_INTERVAL - serverTime.getSystemTimeSec()
    return secondsLeft > 0 ? getText('chatPanel.sendTip5', secondsLeft) : null
  }

  /** Only messages from friends count as unread, because only friends have a private chat window. */
  private addPrivateItem(item: ChatItemInfo) {
    const isOwn = item.toUserId !== gameData.selfPlayerInfo?.userId
    const otherUserId = isOwn ? item.toUserId : item.playerInfo.userId
    const list = this.privatList.get(otherUserId) ?? []
    this.privatList.set(otherUserId, list)
    this.append(list, item)
    if (!isOwn && gameData.friendList.getFriend(otherUserId)) item.setUnread(true)
  }

  private addPublicItem(item: ChatItemInfo) {
    const { channel, toUserId: senderId, message } = item
    const list = this.findTabList(channel)
    if (!list) return
    this.append(list, item)
    if (channel === ChannelType.worldNotice) facade.tipsManager.quickTip.showNotice(message)
    const isOwn = senderId === gameData.selfPlayerInfo?.userId
    if (!isOwn && this.isPlayedAutomatically(channel)) this.playVoice(item)
  }

  /** The list of the tab that shows a channel. */
  private findTabList(channel: number) {
    const tabIndex = ChannelType.channelShowType.findIndex(channels => channels.includes(channel))
    const mainChannel = ChannelType.channelList[tabIndex]
    return mainChannel === undefined ? undefined : this.itemList.get(mainChannel)
  }

  private isPlayedAutomatically(channel: number) {
    if (channel === ChannelType.world) return this.isAutoVoice1
    return channel === ChannelType.club && this.isAutoVoice2
  }

  private append(list: ChatItemInfo[], item: ChatItemInfo) {
    list.push(item)
    if (list.length > this.maxCount) this.discard(list.shift()!)
  }

  private clearList(list: ChatItemInfo[]) {
    for (const item of list.splice(0)) this.discard(item)
  }

  private discard(item: ChatItemInfo) {
    this.deleteFromPlayList(item)
    item.dispose()
  }

  private addMessage(channel: number, message: string) {
    this.addChatItem(Object.assign(new ChatItemInfo(), { channel, message }))
  }
}

/** The unread messages that were saved on the device. */
function loadUnread(): readonly MissedMessage[] {
  return JSON.parse(facade.sdk.readKV(getUnreadKey()) || '[]')
}

/** Whether the server sends a saved message again, because its arrival was not confirmed. */
function isResent([userId, _seconds, text]: MissedMessage, missed: readonly MissedMessage[]) {
  return missed.some(([otherId, _otherSeconds, otherText]) => otherId === userId && otherText === text)
}

/**
 * The key for the unread messages on the device. It contains the account, because a restarted server gives the same
 * user ids to roles of other accounts.
 */
function getUnreadKey() {
  return `unread_${gameData.accountInfo.userName}_${gameData.selfPlayerInfo?.userId}`
}
