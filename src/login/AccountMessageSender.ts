import { facade, gameData } from '../core/roots'
import { AlertKind } from '../data/AlertKind'
import { ChannelType } from '../data/ChannelType'
import { EventNames } from '../data/EventNames'
import { getText } from '../data/getText'
import { ModuleIds } from '../data/ModuleIds'
import { ProtocolCodes } from '../data/ProtocolCodes'
import { takeTreasureAwardRequest, takeTrialAwardRequest } from '../features/copy/damageAwards'
import { activityBoxRequest, lilianRequest } from '../features/events/ActivityInfo'
import { lookRequest } from '../features/player/lookMessages'
import { SelfPlayerInfo } from '../features/player/SelfPlayerInfo'
import { washChoice, washRequest } from '../features/player/weaponMessages'
import { ChatItemInfo } from '../features/social/ChatItemInfo'
import { chatRequest } from '../features/social/chatMessages'
import { writeLineTime } from '../features/social/writeLineTime'
import { dailyRechargeRequest, rushRequest } from '../features/welfare/openMessages'
import { exchangeRequest, returnGiftRequest } from '../features/welfare/welfareMessages'
import type { ByteArray } from '../net/ByteArray'
import { ChatRecord } from '../net/ChatRecord'
import type { PacketHandler } from '../net/MessageTransport'
import { message } from '../net/message'
import { i8, i16, i32, list, record, tuple } from '../net/wire'
import { Awaited } from './Awaited'
import { RoleSummary } from './RoleSummary'

export const vipAwardRequest = message(ProtocolCodes.VIP_GETAWARD, { level: i8 })

/** The clock is looked at in every eleventh frame. */
const HEARTBEAT_FRAMES = 10
const HEARTBEAT_INTERVAL = 30000

/** Kinds of system messages. */
const QUICK_TIP = 3
const WORLD_NOTICES = [1, 2, 5, 7, 10]

/** Carries the messages of the account, and those of features that have no sender of their own. */
export class AccountMessageSender {
  /** By the server's clock. */
  private lastHeartbeatTime = 0
  private heartbeatTickCount = 0
  readonly awaited = new Awaited()
  private isLoginAwaited = () => false
  private isCreationAwaited = () => false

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
    this.isLoginAwaited = this.awaitServer('loginServer')
    this.startHeartbeat()
  }

  sendAccountRoleCreate(serverId: number, nickName: string, career: number) {
    this.isCreationAwaited = this.awaitServer('createRole')
    facade.messageManager.write(ProtocolCodes.ACCOUNT_CREATE, out => {
      out.writeByte(career)
      out.writeInt(serverId)
      out.writeString(nickName)
    })
  }

  sendSelectRole(roleId: number) {
    console.log('#sendSelectRole', roleId)
    this.awaitServer('loginServer')
    facade.messageManager.write(ProtocolCodes.ACCOUNT_SELECT, out => out.writeNumber(roleId))
  }

  sendAccountDeleteMessage(roleId: number) {
    facade.messageManager.write(ProtocolCodes.ACCOUNT_DELETE, out => out.writeNumber(roleId))
  }

  sendLogout() {
    facade.messageManager.sendCode(ProtocolCodes.LOGOUT)
  }

  /** Whoever does not answer his player has gone. */
  private awaitServer(mark: string) {
    return this.awaited.start(mark, () => facade.messageManager.giveUp())
  }

  /** Runs from the first login on, connected or not; a second login adds none. */
  private startHeartbeat() {
    facade.ticker.addTick(this.heartbeatTick, this)
  }

  private heartbeatTick() {
    if (++this.heartbeatTickCount <= HEARTBEAT_FRAMES) return
    this.heartbeatTickCount = 0
    const { serverTime } = gameData
    if (!serverTime.isSynced) return
    const now = serverTime.getSystemTime()
    const passed = now - this.lastHeartbeatTime
    // A clock that was set back would be silent for long.
    if (passed >= 0 && passed <= HEARTBEAT_INTERVAL) return
    facade.messageManager.sendCode(ProtocolCodes.HEARTBEAT)
    this.lastHeartbeatTime = now
  }

  private accountUserReturn(bytes: ByteArray) {
    if (!this.checkVersion(bytes)) return
    const roles = list(i16, record(RoleSummary)).read(bytes)
    for (const { userId, nickName } of roles) console.log('#role', userId, nickName)
    // Only now: a list that cannot be read is no answer.
    this.isLoginAwaited()
    gameData.accountInfo.setRoleList(roles)
  }

  private accountCreateReturn(bytes: ByteArray) {
    const isCreated = bytes.readBoolean()
    const text = bytes.readString()
    const roleId = bytes.readNumber()
    // Who plays already must not be called into another role.
    if (!this.isCreationAwaited()) return
    if (isCreated) {
      gameData.createRole = true
      this.sendSelectRole(roleId)
    } else {
      showTip(text)
    }
  }

  /** The player enters the world. The order binds: the scene opens before the own data are asked for. */
  private accountLoginReturn(bytes: ByteArray) {
    if (!this.checkVersion(bytes)) return
    gameData.openServerTime = bytes.readInt()
    gameData.serverTime.setTimeZone(bytes.readByte())
    list(i16, i16).read(bytes)

    const player = this.takeSelfPlayer()
    player.userId = bytes.readNumber()
    facade.playerDataReader.readSelfPlayer(player, bytes)
    facade.selfPlayerInit()
    // The scene asks for its map itself.
    bytes.readInt()
    this.awaited.stop()
    gameData.accountInfo.clearAllView()
    facade.moduleManager.openModule(ModuleIds.sceneModule)

    player.createRoleTime = bytes.readInt() * 1000
    player.levelUpTime = bytes.readInt() * 1000
    player.hefuTime = bytes.readInt() * 1000
    player.changeInfo()
    facade.selfDataMessageSender.requestSelfData()
    player.setShortAccount()
    this.reportToPlatform()
  }

  private takeSelfPlayer() {
    if (gameData.selfPlayerInfo) gameData.selfPlayerInfo.resetCharacterInfo()
    else gameData.selfPlayerInfo = new SelfPlayerInfo()
    return gameData.selfPlayerInfo
  }

  private reportToPlatform() {
    facade.sdk.setPlayerInfo()
    facade.sdk.enterGameServer()
    if (!gameData.createRole) return
    gameData.createRole = false
    facade.sdk.createRole()
  }

  private logoutReturn(bytes: ByteArray) {
    gameData.logoutType = bytes.readUByte()
  }

  private checkVersion(bytes: ByteArray) {
    const version = bytes.readShort()
    const { protocolVersion } = gameData
    if (version === protocolVersion) return true
    this.awaited.stop()
    const text = `游戏版本有更新,请重启游戏(${protocolVersion}-${version})`
    gameData.getAlert().show(AlertKind.ok, text, null, 0, this, this.restartHandler)
    return false
  }

  private restartHandler() {
    console.log('+++++执行重启客户端指令，如果PC端运行可能崩溃+++++')
    facade.gameScene.restart()
  }

  private sysDateReturn(bytes: ByteArray) {
    const time = bytes.readInt()
    gameData.serverTime.setTimeZone(bytes.readShort())
    gameData.serverTime.syncTime(time)
  }

  // ---- chat and system messages

  sendChat(channel: number, content: string, nick = '', userId = 0) {
    facade.messageManager.post(chatRequest, { channel, unused: 0, nick, userId, text: content })
  }

  /** The server keeps what friends wrote until then: the line may have died before. */
  confirmWhispers() {
    facade.messageManager.sendCode(ProtocolCodes.HEARTBEAT)
  }

  /** Asks for the words that the server blocks. */
  sendChatFilt() {
    facade.messageManager.sendCode(ProtocolCodes.CHAT_FILT)
  }

  /** To the game masters. */
  sendGMBug(type: number, content: string) {
    facade.messageManager.write(ProtocolCodes.GM_MESSAGE, out => {
      out.writeByte(type)
      out.writeString(content)
    })
  }

  /** What the own player said stands in the chat already. */
  private chatMessageReturn(bytes: ByteArray) {
    const { channel, toUserId, message, ...player } = new ChatRecord().readFrom(bytes)
    if (player.userId === gameData.selfPlayerInfo?.userId) return
    const item = new ChatItemInfo()
    Object.assign(item.playerInfo, player)
    Object.assign(item, { channel, toUserId, message, time: writeLineTime() })
    gameData.chatInfo.addChatItem(item)
    if (channel === ChannelType.privat) this.confirmWhispers()
  }

  private systemMessageReturn(bytes: ByteArray) {
    const type = bytes.readShort()
    const code = bytes.readInt()
    // The colour
    bytes.readByte()
    const text = bytes.readString()
    if (type === QUICK_TIP) showTip(text)
    else if (WORLD_NOTICES.includes(type)) gameData.chatInfo.appendSystemItem(text, true)
    else {
      const lines = [LINE, `还未处理的系统消息:${text}`, `mType:${type},code:${code}`, LINE]
      for (const line of lines) console.log(line)
    }
  }

  // ---- a look at another player

  /** Three answers follow; the look opens once all of them are there. Says whether it was asked for. */
  sendLook(userId: number, serverId: number) {
    console.log('---------发送查看', userId, serverId)
    if (userId === gameData.selfPlayerInfo?.userId) {
      showTip(getText('AccountMessageSender.text1'))
      return false
    }
    const { lookInfo } = gameData
    // Who asks from a list of players, or for a comparison, says so afterwards.
    lookInfo.lookType = lookInfo.panelType = 0
    facade.layerManager.uiPanelContainer?.awaitLook()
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

  /** How many levels to rise. */
  sendActivityUpgrade(count: number) {
    console.log('#sendActivityUpgrade', count)
    facade.messageManager.post(lilianRequest, { levels: count })
  }

  /** A box is named by the least level that it asks for. */
  getActivityBox(level: number) {
    facade.messageManager.post(activityBoxRequest, { threshold: level })
  }

  sendGetVipAward(level: number) {
    facade.messageManager.post(vipAwardRequest, { level })
  }

  /** 1 the left award, 2 the right one. */
  sendGetReturnGift(id: number) {
    facade.messageManager.post(returnGiftRequest, { id })
  }

  sendWaiXingChongJieAward(templateId: number) {
    console.log('发送外形冲阶奖励协议：', templateId)
    facade.messageManager.post(rushRequest, { templateId })
  }

  sendClubBossShiLianGetAward(id: number) {
    facade.messageManager.post(takeTrialAwardRequest, { awardId: id })
  }

  sendXunBaoGetAward(id: number) {
    facade.messageManager.post(takeTreasureAwardRequest, { awardId: id })
  }

  sendZhongQiuAward(templateId: number, count: number) {
    console.log('#sendZhongQiuAward', templateId, count)
    facade.messageManager.post(exchangeRequest, { id: templateId, count })
  }

  sendGetDailyFirstRechargeAward(condition: number) {
    facade.messageManager.post(dailyRechargeRequest, { condition })
  }

  private taskClubAndDailyInfoReturn(bytes: ByteArray) {
    facade.dispatcher.tell(
      EventNames.common_taskClubAndDailyUpdate,
      tuple(i8, list(i8, tuple(i32, i32))).read(bytes),
    )
  }

  // ---- properties of equipment that are drawn anew

  /** The slot of the worn piece counts from 1. */
  sendXiLianMaterial(materialId: number, slot: number) {
    facade.messageManager.post(washRequest, { materialId, slot })
  }

  /** 1 keeps the new properties, 2 brings the old ones back. */
  sendChooseXilian(choice: number) {
    facade.messageManager.post(washChoice, { choice })
  }
}

const LINE = '-'.repeat(35)

function showTip(text: string) {
  facade.tipsManager.quickTip.show(text)
}
