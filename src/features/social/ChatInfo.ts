import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { ChatItemInfo } from './ChatItemInfo'
import { ChatVoices } from './ChatVoices'
import { MAX_MESSAGE_LENGTH, MIN_WORLD_CHAT_LEVEL, WORLD_CHAT_INTERVAL } from './chatMessages'
import { formatMessageTime } from './formatMessageTime'

/** A private message that the player missed. One restored from the device has 0 seconds, and its time as text. */
type MissedMessage = readonly [userId: number, seconds: number, text: string, time?: string]

/** The messages of the chat by channel and by friend, oldest first. */
export class ChatInfo extends ChatVoices {
  /** Messages kept in each list. */
  readonly maxCount = 30
  /** Whether new voice messages play by themselves: 1 in the world channel, 2 in the club channel. */
  isAutoVoice1 = false
  isAutoVoice2 = false

  private readonly itemList = new Map(ChannelType.channelList.map(code => [code, [] as ChatItemInfo[]]))
  /** Private chats by the other player's user id. */
  private readonly privatList = new Map<number, ChatItemInfo[]>()
  /** Unread messages are restored from the device once per login. */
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
    this.addLine(isNotice ? ChannelType.worldNotice : ChannelType.system, text)
  }

  /** Adds what friends wrote while the player was offline, after the unread messages saved on the device. */
  setOffLineMessage(messages: readonly MissedMessage[]) {
    const early = this.hasRestoredUnread ? [] : this.takeEarlyMessages()
    const sorted = [...this.restoreUnread(messages), ...messages].sort(([, one], [, other]) => one - other)
    for (const [userId, seconds, message, time = formatMessageTime(seconds)] of sorted) {
      const friend = gameData.friendList.getFriend(userId)
      if (!friend) continue
      const item = new ChatItemInfo()
      const { serverId, vipLevel, nick, career, gm } = friend.info
      Object.assign(item.playerInfo, { userId, serverId, vipLevel, nick, career, gm })
      const toUserId = gameData.selfPlayerInfo?.userId
      this.addChatItem(Object.assign(item, { channel: ChannelType.privat, toUserId, message, time }))
    }
    for (const item of early) this.addPrivateItem(item)
  }

  /** The messages of one tab: world, club or system. */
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

  /** If the player may not write, the reason is added to that channel as a message. */
  checkCanSendChat(channel: number) {
    const refusal = this.findRefusal(channel)
    if (refusal) this.addLine(channel, refusal)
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
    const unread = [...this.privatList.values()].flat().filter(item => item.unread)
    const lines = unread.map(
      ({ playerInfo, message, time }): MissedMessage => [playerInfo.userId, 0, message, time],
    )
    facade.sdk.writeKV(getUnreadKey(), JSON.stringify(lines))
  }

  /** Takes out messages that arrived at login before the friend list. They are added again after the older ones. */
  private takeEarlyMessages() {
    const items = [...this.privatList.values()].flat()
    this.privatList.clear()
    return items
  }

  /**
   * The unread messages saved on the device, without those that the server sends again because their arrival was not
   * confirmed.
   */
  private restoreUnread(missed: readonly MissedMessage[]) {
    if (this.hasRestoredUnread) return []
    this.hasRestoredUnread = true
    const lines: readonly MissedMessage[] = JSON.parse(facade.sdk.readKV(getUnreadKey()) || '[]')
    return lines.filter(([userId, , text]) => !missed.some(([id, , same]) => id === userId && same === text))
  }

  private findRefusal(channel: number) {
    const { selfPlayerInfo, serverTime } = gameData
    if (channel === ChannelType.club) return selfPlayerInfo?.clubId ? null : getText('chatPanel.sendTip4')
    if (channel !== ChannelType.world) return null
    if ((selfPlayerInfo?.level ?? 0) < MIN_WORLD_CHAT_LEVEL)
      return getText('chatPanel.sendTip3', MIN_WORLD_CHAT_LEVEL)
    const passed = serverTime.getSystemTimeSec() - (this.sendTime.get(channel) ?? 0)
    return passed < WORLD_CHAT_INTERVAL ? getText('chatPanel.sendTip5', WORLD_CHAT_INTERVAL - passed) : null
  }

  /** Only messages from friends count as unread, because only friends have a private chat window. */
  private addPrivateItem(item: ChatItemInfo) {
    const { toUserId, playerInfo } = item
    const isOwn = toUserId !== gameData.selfPlayerInfo?.userId
    const userId = isOwn ? toUserId : playerInfo.userId
    const list = this.privatList.get(userId) ?? []
    this.privatList.set(userId, list)
    this.append(list, item)
    if (!isOwn && gameData.friendList.getFriend(userId)) item.setUnread(true)
  }

  private addPublicItem(item: ChatItemInfo) {
    const { channel, toUserId, message } = item
    const place = ChannelType.channelShowType.findIndex(channels => channels.includes(channel))
    const list = this.itemList.get(ChannelType.channelList[place] ?? -1)
    if (!list) return
    this.append(list, item)
    if (channel === ChannelType.worldNotice) facade.tipsManager.quickTip.showNotice(message)
    const isPlayed =
      (channel === ChannelType.world && this.isAutoVoice1) ||
      (channel === ChannelType.club && this.isAutoVoice2)
    if (isPlayed && toUserId !== gameData.selfPlayerInfo?.userId) this.playVoice(item)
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

  private addLine(channel: number, message: string) {
    this.addChatItem(Object.assign(new ChatItemInfo(), { channel, message }))
  }
}

/** Contains the account, because a restarted server gives the same user ids to roles of other accounts. */
function getUnreadKey() {
  return `unread_${gameData.accountInfo.userName}_${gameData.selfPlayerInfo?.userId}`
}
