import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import { EventNames } from '../../data/EventNames'
import { getText } from '../../data/getText'
import { ChatItemInfo } from './ChatItemInfo'
import { ChatVoices } from './ChatVoices'
import { LONGEST_LINE, WORLD_INTERVAL, WORLD_LEVEL } from './chatMessages'
import { writeLineTime } from './writeLineTime'

/** One that has been here before knows how its time is written. */
type MissedLine = readonly [userId: number, seconds: number, text: string, time?: string]

/** What is said, by channel and by friend, the oldest first. */
export class ChatInfo extends ChatVoices {
  /** Of each list. */
  readonly maxCount = 30
  /** Whether voices are played as they come: those to all, and those to the club. */
  isAutoVoice1 = false
  isAutoVoice2 = false

  private readonly itemList = new Map(ChannelType.channelList.map(code => [code, [] as ChatItemInfo[]]))
  /** By the other one's id. */
  private readonly privatList = new Map<number, ChatItemInfo[]>()
  /** Since this login. */
  private hasRecalled = false

  constructor() {
    super()
    this.deleteVoiceList()
    facade.dispatcher.addEventListener(EventNames.chat_read, this.keepUnread, this)
  }

  override addChatItem(item: ChatItemInfo) {
    if (!item.message) return
    if (item.playerInfo.userId !== 0) item.message = item.message.slice(0, LONGEST_LINE)
    if (item.channel === ChannelType.privat) this.addPrivateItem(item)
    else this.addPublicItem(item)
    this.tell(EventNames.chat_addItem, item)
  }

  /** Without a sender. A notice shows at the top of the screen, anything else as a quick tip. */
  appendSystemItem(text: string, isNotice = false) {
    if (!isNotice && gameData.isShowGetTip) facade.tipsManager.quickTip.show(text, true)
    this.addLine(isNotice ? ChannelType.worldNotice : ChannelType.system, text)
  }

  /** What friends wrote while the player was away: sender, time in seconds and text of each. */
  setOffLineMessage(messages: readonly MissedLine[]) {
    const early = this.hasRecalled ? [] : this.takeEarly()
    const sorted = [...this.recallUnread(messages), ...messages].sort(([, one], [, other]) => one - other)
    for (const [userId, seconds, message, time = writeLineTime(seconds)] of sorted) {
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

  /** Of one of the three lists: world, club and system. */
  getChatItemList(channel: number): readonly ChatItemInfo[] | undefined {
    return this.itemList.get(channel)
  }

  getPrivatChatList(userId: number): readonly ChatItemInfo[] | undefined {
    return this.privatList.get(userId)
  }

  // ---- what the player has not seen

  getUnreadCountByUserId(userId: number) {
    return this.privatList.get(userId)?.filter(({ unread }) => unread).length ?? 0
  }

  getTotalUnreadCount() {
    return [...this.privatList.keys()].reduce((sum, userId) => sum + this.getUnreadCountByUserId(userId), 0)
  }

  /** Somebody who has said something that the player has not seen. */
  getAUnreadPlayerId() {
    return [...this.privatList.keys()].find(userId => this.getUnreadCountByUserId(userId) > 0)
  }

  /** What he has said stands under his new name from now on. */
  renameSpeaker(userId: number, nick: string) {
    for (const { playerInfo } of [...this.itemList.values(), ...this.privatList.values()].flat()) {
      if (playerInfo.userId === userId) playerInfo.nick = nick
    }
  }

  /** Who is a friend no more takes his words along. */
  deleteChatById(userId: number) {
    const hadUnread = this.getUnreadCountByUserId(userId) > 0
    this.clearList(this.privatList.get(userId) ?? [])
    this.privatList.delete(userId)
    if (!hadUnread) return
    this.keepUnread()
    facade.dispatcher.tell(EventNames.chat_unreadCountReset)
  }

  // ---- whether the player may speak

  /** A refusal is a line of that channel. */
  checkCanSendChat(channel: number) {
    const refusal = this.refuse(channel)
    if (refusal) this.addLine(channel, refusal)
    return !refusal
  }

  /** The player has said something to all who hear this channel. */
  noteSendTime(channel: number) {
    this.sendTime.set(channel, gameData.serverTime.getSystemTimeSec())
  }

  clearData() {
    this.clearVoices()
    for (const list of [...this.itemList.values(), ...this.privatList.values()]) this.clearList(list)
    this.privatList.clear()
    this.sendTime.clear()
    this.hasRecalled = false
  }

  /** The server knows that it came, and not whether it was read before a logout, or before the page was gone. */
  private keepUnread() {
    const unread = [...this.privatList.values()].flat().filter(item => item.unread)
    const lines = unread.map(
      ({ playerInfo, message, time }): MissedLine => [playerInfo.userId, 0, message, time],
    )
    facade.sdk.writeKV(unreadKey(), JSON.stringify(lines))
  }

  /** Who greets him right at his login does so before he knows his friends. */
  private takeEarly() {
    const items = [...this.privatList.values()].flat()
    this.privatList.clear()
    return items
  }

  /** Before all that came while he was away. What a dying line still brought is among that again. */
  private recallUnread(missed: readonly MissedLine[]) {
    if (this.hasRecalled) return []
    this.hasRecalled = true
    const lines: readonly MissedLine[] = JSON.parse(facade.sdk.readKV(unreadKey()) || '[]')
    return lines.filter(([userId, , text]) => !missed.some(([id, , same]) => id === userId && same === text))
  }

  private refuse(channel: number) {
    const { selfPlayerInfo, serverTime } = gameData
    if (channel === ChannelType.club) return selfPlayerInfo?.clubId ? null : getText('chatPanel.sendTip4')
    if (channel !== ChannelType.world) return null
    if ((selfPlayerInfo?.level ?? 0) < WORLD_LEVEL) return getText('chatPanel.sendTip3', WORLD_LEVEL)
    const passed = serverTime.getSystemTimeSec() - (this.sendTime.get(channel) ?? 0)
    return passed < WORLD_INTERVAL ? getText('chatPanel.sendTip5', WORLD_INTERVAL - passed) : null
  }

  /** Only friends have a place where their words can be read. */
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
    if (list.length > this.maxCount) this.end(list.shift()!)
  }

  private clearList(list: ChatItemInfo[]) {
    for (const item of list.splice(0)) this.end(item)
  }

  private end(item: ChatItemInfo) {
    this.deleteFromPlayList(item)
    item.dispose()
  }

  private addLine(channel: number, message: string) {
    this.addChatItem(Object.assign(new ChatItemInfo(), { channel, message }))
  }
}

/** A server that starts anew gives the same ids again, to roles of other accounts. */
function unreadKey() {
  return `unread_${gameData.accountInfo.userName}_${gameData.selfPlayerInfo?.userId}`
}
