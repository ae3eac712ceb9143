import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { ChannelType } from '../data/ChannelType'
import { EventNames } from '../data/EventNames'
import { getText } from '../data/getText'
import { ModuleIds } from '../data/ModuleIds'
import { ProtocolCodes } from '../data/ProtocolCodes'
import { takeClubTrialAwardRequest, takeTreasureHuntAwardRequest } from '../features/copy/damageAwards'
import { activityBoxRequest, buyActivityLevelsRequest } from '../features/events/ActivityInfo'
import { lookRequest } from '../features/player/lookMessages'
import { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import { rerollChoiceRequest, rerollRequest } from '../features/player/weaponMessages'
import { ChatItemInfo } from '../features/social/ChatItemInfo'
import { chatRequest, whisperReceipt } from '../features/social/chatMessages'
import { formatMessageTime } from '../features/social/formatMessageTime'
import { dailyRechargeRequest, rushRewardRequest } from '../features/welfare/openMessages'
import { exchangeRequest, returnGiftRequest } from '../features/welfare/welfareMessages'
import type { ByteArray } from '../net/ByteArray'
import { ChatRecord } from '../net/ChatRecord'
import type { PacketHandler } from '../net/MessageTransport'
import { message } from '../net/message'
import { i8, i16, i32, list, record, tuple } from '../net/wire'
import { LoginWait, type Wait } from './LoginWait'
import { RoleSummary } from './RoleSummary'

export const vipAwardRequest = message(ProtocolCodes.VIP_GETAWARD, { level: i8 })

/** Frames between two checks whether a heartbeat is due. */
const HEARTBEAT_FRAMES = 10
const HEARTBEAT_INTERVAL_MS = 30000

// Types of system messages.
const QUICK_TIP_TYPE = 3
const WORLD_NOTICE_TYPES = [1, 2, 5, 7, 10]

/** Sends and receives the messages of the account, and those of features without a message sender of their own. */
export class AccountMessageSender {
  /** When the last heartbeat was sent, in milliseconds of server time. */
  private lastHeartbeatTime = 0
  private heartbeatTickCount = 0
  readonly loginWait = new LoginWait()
  private roleListWait: Wait | null = null
  private roleCreationWait: Wait | null = null

  /** Registers the handlers of all messages below. */
  add() {
    const handlers: readonly (readonly [code: number, handler: PacketHandler])[] = [
      [ProtocolCodes.SYS_MESS, this.systemMessageReturn],
      [ProtocolCodes.ACCOUNT_CREATE, this.accountCreateReturn],
      [ProtocolCodes.ACCOUNT_USER, this.accountUserReturn],
      [ProtocolCodes.LOGIN, this.accountLoginReturn],
      [ProtocolCodes.LOGOUT, this.logoutReturn],
      [ProtocolCodes.SYS_DATE, this.sysDateReturn],
      [ProtocolCodes.TASK_QUICKFINISH, () => showTip('未加入家族,无法快速完成家族任务')],
      [ProtocolCodes.CHAT_MESSAGE, this.chatMessageReturn],
      [ProtocolCodes.LOOK_PLAYER, this.lookInfoReturn],
      [ProtocolCodes.LOOK_PLAYER_FASHION, this.lookAdvanceFashionReturn],
      [ProtocolCodes.LOOK_PLAYER_COMPARE, this.lookCompareReturn],
      [ProtocolCodes.LOOK_PLAYER_ERROR, () => showTip(getText('LookInfo.text1'))],
      [ProtocolCodes.TASK_CLUB_DAILY_COMPLETE, this.taskClubAndDailyInfoReturn],
      [ProtocolCodes.CHAT_FILT, bytes => gameData.wordFiltersInfo?.setFenghaoData(bytes.readString())],
    ]
    for (const [code, handler] of handlers) facade.messageManager.addSocketHandler(code, handler, this)
  }

  // ---- login, roles and heartbeat

  sendLogin(roleId = 0) {
    const { accountInfo } = gameData
    facade.messageManager.write(ProtocolCodes.ACCOUNT_LOGIN, out => {
      out.writeShort(accountInfo.serverId)
      out.writeInt(accountInfo.time)
      out.writeByte(accountInfo.cm)
      out.writeNumber(roleId)
      out.writeByte(accountInfo.isImei)
      out.writeByte(accountInfo.orderMD5Type)
      out.writeString(accountInfo.userName)
      out.writeString(accountInfo.sign)
      out.writeShort(accountInfo.agentId)
    })
    gameData.serverTime.forgetServer()
    this.roleListWait = this.waitForServer('loginServer')
    this.startHeartbeat()
  }

  sendAccountRoleCreate(serverId: number, nickName: string, career: number) {
    this.roleCreationWait = this.waitForServer('createRole')
    facade.messageManager.write(ProtocolCodes.ACCOUNT_CREATE, out => {
      out.writeByte(career)
      out.writeInt(serverId)
      out.writeString(nickName)
    })
  }

  sendSelectRole(roleId: number) {
    console.log('#sendSelectRole', roleId)
    this.waitForServer('loginServer')
    facade.messageManager.write(ProtocolCodes.ACCOUNT_SELECT, out => out.writeNumber(roleId))
  }

  sendAccountDeleteMessage(roleId: number) {
    facade.messageManager.write(ProtocolCodes.ACCOUNT_DELETE, out => out.writeNumber(roleId))
  }

  sendLogout() {
    facade.messageManager.sendCode(ProtocolCodes.LOGOUT)
  }

  /** Shows a spinner until the server answers. If it does not answer in time, the connection counts as lost. */
  private waitForServer(spinner: string) {
    return this.loginWait.start(spinner, () => facade.messageManager.giveUp())
  }

  /** Once started, the heartbeat never stops. The ticker ignores a handler that it already has. */
  private startHeartbeat() {
    facade.ticker.addTick(this.heartbeatTick, this)
  }

  private heartbeatTick() {
    if (++this.heartbeatTickCount <= HEARTBEAT_FRAMES) return
    this.heartbeatTickCount = 0
    const { serverTime } = gameData
    const now = serverTime.getSystemTime()
    if (!serverTime.isSynced || !this.isHeartbeatDue(now)) return
    facade.messageManager.sendCode(ProtocolCodes.HEARTBEAT)
    this.lastHeartbeatTime = now
  }

  private isHeartbeatDue(now: number) {
    const passed = now - this.lastHeartbeatTime
    // After a login to another server, whose clock is behind, the old time lies in the future.
    return passed > HEARTBEAT_INTERVAL_MS || passed < 0
  }

  /** Reads the roles of the account. */
  private accountUserReturn(bytes: ByteArray) {
    if (!this.checkVersion(bytes)) return
    const roles = list(i16, record(RoleSummary)).read(bytes)
    for (const { userId, nickName } of roles) console.log('#role', userId, nickName)
    // The wait ends only now that the list is read. With a damaged list it times out, which closes the connection.
    this.loginWait.finish(this.roleListWait)
    gameData.accountInfo.setRoleList(roles)
  }

  /** Enters the game with the new role, or shows why the server has refused it. */
  private accountCreateReturn(bytes: ByteArray) {
    const isCreated = bytes.readBoolean()
    const text = bytes.readString()
    const roleId = bytes.readNumber()
    // After a late answer the player may already be playing another role.
    if (!this.loginWait.finish(this.roleCreationWait)) return
    if (isCreated) {
      gameData.createRole = true
      this.sendSelectRole(roleId)
    } else {
      showTip(text)
    }
  }

  /** Reads the player's character, and enters the world. */
  private accountLoginReturn(bytes: ByteArray) {
    if (!this.checkVersion(bytes)) return
    gameData.openServerTime = bytes.readInt()
    gameData.serverTime.setTimeZone(bytes.readByte())
    const _unusedList = list(i16, i16).read(bytes)
    const player = this.readSelfPlayer(bytes)
    facade.selfPlayerInit()
    this.enterWorld()
    // The handlers of the player's data need the scene, so it is requested only now.
    player.changeInfo()
    facade.selfDataMessageSender.requestSelfData()
    player.setShortAccount()
    this.reportLoginToPlatform()
  }

  private readSelfPlayer(bytes: ByteArray) {
    if (gameData.selfPlayerInfo) gameData.selfPlayerInfo.resetCharacterInfo()
    else gameData.selfPlayerInfo = new SelfPlayerInfo()
    const player = gameData.selfPlayerInfo
    player.userId = bytes.readNumber()
    facade.playerDataReader.readSelfPlayer(player, bytes)
    // The scene requests its map itself.
    const _unusedMapId = bytes.readInt()
    player.createRoleTime = bytes.readInt() * 1000
    player.levelUpTime = bytes.readInt() * 1000
    player.hefuTime = bytes.readInt() * 1000
    return player
  }

  private enterWorld() {
    this.loginWait.stop()
    gameData.accountInfo.clearAllView()
    facade.moduleManager.openModule(ModuleIds.sceneModule)
  }

  private reportLoginToPlatform() {
    facade.sdk.setPlayerInfo()
    facade.sdk.enterGameServer()
    if (!gameData.createRole) return
    gameData.createRole = false
    facade.sdk.createRole()
  }

  private logoutReturn(bytes: ByteArray) {
    gameData.logoutType = bytes.readUByte()
  }

  /** Asks the player to restart, and returns false, if the server uses another version of the protocol. */
  private checkVersion(bytes: ByteArray) {
    const version = bytes.readShort()
    const { protocolVersion } = gameData
    if (version === protocolVersion) return true
    this.loginWait.stop()
    const text = `游戏版本有更新,请重启游戏(${protocolVersion}-${version})`
    gameData.getAlert().show(AlertKind.ok, text, null, 0, this, this.restartHandler)
    return false
  }

  private restartHandler() {
    console.log('+++++执行重启客户端指令，如果PC端运行可能崩溃+++++')
    facade.gameScene.restart()
  }

  /** Synchronises the client's clock with the server. */
  private sysDateReturn(bytes: ByteArray) {
    const time = bytes.readInt()
    gameData.serverTime.setTimeZone(bytes.readShort())
    gameData.serverTime.syncTime(time)
  }

  // ---- chat and system messages

  sendChat(channel: number, content: string, nick = '', userId = 0) {
    facade.messageManager.post(chatRequest, { channel, unused: 0, nick, userId, text: content })
  }

  /** Until then the server keeps private messages, in case the connection is lost while they are sent. */
  confirmWhispers() {
    facade.messageManager.post(whisperReceipt, { isReceived: true })
  }

  /** Requests the words that the server blocks. */
  sendChatFilt() {
    facade.messageManager.sendCode(ProtocolCodes.CHAT_FILT)
  }

  /** Sends a bug report to the game masters. */
  sendGMBug(type: number, content: string) {
    facade.messageManager.write(ProtocolCodes.GM_MESSAGE, out => {
      out.writeByte(type)
      out.writeString(content)
    })
  }

  /** Ignores the player's own messages, which were added to the chat when he sent them. */
  private chatMessageReturn(bytes: ByteArray) {
    const { channel, toUserId, message, ...speaker } = new ChatRecord().readFrom(bytes)
    if (speaker.userId === gameData.selfPlayerInfo?.userId) return
    const item = new ChatItemInfo()
    Object.assign(item.playerInfo, speaker)
    Object.assign(item, { channel, toUserId, message, time: formatMessageTime() })
    gameData.chatInfo.addChatItem(item)
    if (channel === ChannelType.privat) this.confirmWhispers()
  }

  private systemMessageReturn(bytes: ByteArray) {
    const type = bytes.readShort()
    const code = bytes.readInt()
    const _unusedColor = bytes.readByte()
    const text = bytes.readString()
    if (type === QUICK_TIP_TYPE) showTip(text)
    else if (WORLD_NOTICE_TYPES.includes(type)) gameData.chatInfo.appendSystemItem(text, true)
    else logUnknownSystemMessage(type, code, text)
  }

  // ---- looking at another player

  /**
   * Requests the data of another player, which is shown once all three answers have arrived. Returns false without a
   * request if it is the player himself.
   */
  sendLook(userId: number, serverId: number) {
    console.log('---------发送查看', userId, serverId)
    if (userId === gameData.selfPlayerInfo?.userId) {
      showTip(getText('AccountMessageSender.text1'))
      return false
    }
    const { lookInfo } = gameData
    // The defaults. Callers that compare players, or open the window from a list of players, change them afterwards.
    lookInfo.lookType = lookInfo.panelType = 0
    facade.layerManager.uiPanelContainer?.rememberOpenPanels()
    lookInfo.initDataFinish1 = lookInfo.initDataFinish2 = lookInfo.initDataFinish3 = false
    console.log('-------send', userId, serverId)
    facade.messageManager.post(lookRequest, { userId, serverId })
    return true
  }

  private lookInfoReturn(bytes: ByteArray) {
    gameData.lookInfo.initData(bytes)
    facade.dispatcher.tell(EventNames.look_InfoReturn)
  }

  private lookAdvanceFashionReturn(bytes: ByteArray) {
    gameData.lookInfo.advanceFashionInitData(bytes)
    facade.dispatcher.tell(EventNames.look_InfoReturn)
  }

  private lookCompareReturn(bytes: ByteArray) {
    gameData.lookInfo.compareInitData(bytes)
    facade.dispatcher.tell(EventNames.look_InfoReturn)
  }

  // ---- activities, awards and events

  /** Buys levels of the daily activity (历练) for activity points. */
  sendActivityUpgrade(count: number) {
    console.log('#sendActivityUpgrade', count)
    facade.messageManager.post(buyActivityLevelsRequest, { levels: count })
  }

  /** Opens the reward box that needs this many activity points. */
  getActivityBox(points: number) {
    facade.messageManager.post(activityBoxRequest, { threshold: points })
  }

  sendGetVipAward(level: number) {
    facade.messageManager.post(vipAwardRequest, { level })
  }

  /** Claims a gift for returning players: 1 is the plain gift, 2 the double one. */
  sendGetReturnGift(id: number) {
    facade.messageManager.post(returnGiftRequest, { id })
  }

  /** Claims the reward for upgrading a companion far enough during the event (外形冲阶). */
  sendWaiXingChongJieAward(templateId: number) {
    console.log('发送外形冲阶奖励协议：', templateId)
    facade.messageManager.post(rushRewardRequest, { templateId })
  }

  /** Claims a reward for damage in the club trial (试炼). */
  sendClubBossShiLianGetAward(id: number) {
    facade.messageManager.post(takeClubTrialAwardRequest, { awardId: id })
  }

  /** Claims a reward for damage in the treasure hunt (寻宝). */
  sendXunBaoGetAward(id: number) {
    facade.messageManager.post(takeTreasureHuntAwardRequest, { awardId: id })
  }

  /** Exchanges items in the holiday event (中秋). */
  sendZhongQiuAward(templateId: number, count: number) {
    console.log('#sendZhongQiuAward', templateId, count)
    facade.messageManager.post(exchangeRequest, { id: templateId, count })
  }

  /** Claims the daily reward for players who have paid at least this amount. */
  sendGetDailyFirstRechargeAward(condition: number) {
    facade.messageManager.post(dailyRechargeRequest, { condition })
  }

  /** Announces the rewards for the day's last ring or club task. */
  private taskClubAndDailyInfoReturn(bytes: ByteArray) {
    facade.dispatcher.tell(
      EventNames.common_taskClubAndDailyUpdate,
      tuple(i8, list(i8, tuple(i32, i32))).read(bytes),
    )
  }

  // ---- re-rolling properties of equipment (洗炼)

  /** Moves a random property of the material, a piece in the bag, to a slot (from 1 on) of the piece that is worn. */
  sendXiLianMaterial(materialId: number, slot: number) {
    facade.messageManager.post(rerollRequest, { materialId, slot })
  }

  /** 1 keeps the new property, 2 restores the old one. */
  sendChooseXilian(choice: number) {
    facade.messageManager.post(rerollChoiceRequest, { choice })
  }
}

function showTip(text: string) {
  facade.tipsManager.quickTip.show(text)
}

function logUnknownSystemMessage(type: number, code: number, text: string) {
  const separator = '-'.repeat(35)
  console.log(separator)
  console.log(`还未处理的系统消息:${text}`)
  console.log(`mType:${type},code:${code}`)
  console.log(separator)
}
