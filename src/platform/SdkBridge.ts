import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import type { PayTemplateInfo } from '../data/templates/PayTemplateList'
import { engine } from '../engine/engine'
import { BridgeCall, BridgeReport } from '../host/bridgeCodes'
import { format } from '../host/format'
import type { NativeObject } from './NativeObject'
import { PendingAnswer } from './PendingAnswer'
import { TransferQueue } from './TransferQueue'

const DIAMOND_TYPE = 1
/** Index of the copper coins in `moneyInfo.list`. */
const COPPER_SLOT = 2

/** The `orderMD5Type` of accounts whose bill numbers are sent as MD5 digests. */
const MD5_ORDER_TYPE = 1
/** The application reads the values of a payment up to this text. */
const END_OF_PAY_VALUES = 'vexomendflag'

/** The game's number at the feedback service. */
const FEEDBACK_GAME_ID = 63

const VOICE_FOLDER = '/voice/'
/** The names of voice files come from other players' messages and become part of paths and URLs. Others are refused. */
const VOICE_NAME_PATTERN = /^[\d_]+$/

/** The reports that end a payment. The game identifies them by their index, so 0 is a success. */
const PAYMENT_RESULTS: readonly number[] = [
  BridgeReport.CALL_SDKPAYSUCCESS,
  BridgeReport.CALL_SDKPAYFAILED,
  BridgeReport.CALL_SDKPAYCANCEL,
]

/** The result is 0 for a successful payment, 1 for a failed one and 2 for a cancelled one. */
type PayCallback = (result: number, value: string) => unknown

/** The game's access to the application around it: platform login, payment, storage, voice messages, notifications. */
export class SdkBridge {
  readonly SAVELOGINNAME = 'SAVELOGINNAME'
  readonly SAVELOCALSERVER = 'SAVELOCALSERVER'
  /** If the game was in the background for longer than this, in milliseconds, it restarts. */
  readonly restartDiff = 600000
  /** When the game last went to the background or came back, in milliseconds. */
  private recordTime = 0

  private readonly loginAnswer: PendingAnswer
  private readonly payAnswer: PendingAnswer
  private readonly voiceEnd: PendingAnswer
  private readonly uploads: TransferQueue
  private readonly downloads: TransferQueue

  constructor(private readonly jsc: NativeObject) {
    // The application reads the codes by name from its own object.
    Object.assign(jsc, BridgeCall, BridgeReport)
    this.loginAnswer = new PendingAnswer(jsc, [
      BridgeReport.CALL_SDKLOGINSUCCESS,
      BridgeReport.CALL_SDKLOGINERROR,
      BridgeReport.CALL_SDKLOGCANCEL,
    ])
    this.payAnswer = new PendingAnswer(jsc, PAYMENT_RESULTS)
    this.voiceEnd = new PendingAnswer(jsc, [BridgeReport.CALL_VOICECOMPLETION])
    this.uploads = new TransferQueue(jsc, BridgeCall.JS_UPLOADFILE, BridgeReport.CALL_UPLOADFILE)
    this.downloads = new TransferQueue(jsc, BridgeCall.JS_DOWNLOADFILE, BridgeReport.CALL_DOWNLOADFILE)
    this.addListeners()
  }

  private addListeners() {
    const clearAndClose = () => this.clearAndClose()
    this.jsc.addCallback(BridgeReport.CALL_PRESSBACK, () => this.pressBack())
    this.jsc.addCallback(BridgeReport.CALL_DIALOGOK, value => this.dialogOk(value))
    this.jsc.addCallback(BridgeReport.CALL_SDKEXIT_NOUI, () => this.showConfirm('是否确定退出游戏？', 'exit'))
    this.jsc.addCallback(BridgeReport.CALL_SDKEXIT_UI_CONTINUE, () => this.exit())
    this.jsc.addCallback(BridgeReport.CALL_ONRESUME, () => this.onResume())
    this.jsc.addCallback(BridgeReport.CALL_ONPAUSE, () => this.onPause())
    this.jsc.addCallback(BridgeReport.CALL_SDKLOGOUT_SUCCESS, clearAndClose)
    this.jsc.addCallback(BridgeReport.CALL_SDKLOGOUT_FAILED, clearAndClose)
    this.jsc.addCallback(BridgeReport.CALL_SDKLOGOUT_NOAPI, clearAndClose)
  }

  // ---- background and return

  private onPause() {
    this.releaseLock()
    engine.fallAsleep()
    this.recordTime = engine.now()
  }

  private onResume() {
    this.startLock()
    engine.wakeUp()
    const now = engine.now()
    if (now - this.recordTime > this.restartDiff) facade.gameScene.restart()
    this.recordTime = now
  }

  // ---- storage

  writeKV(key: string, value: string) {
    this.jsc.writeKV(key, value)
  }

  readKV(key: string) {
    return this.jsc.readKV(key)
  }

  setLocalUserId(userId: string) {
    this.writeKV(this.SAVELOGINNAME, userId)
  }

  getLocalUserId() {
    return this.readKV(this.SAVELOGINNAME)
  }

  setLocalServer(areaId: number | string, serverId: number | string) {
    this.writeKV(this.SAVELOCALSERVER, JSON.stringify([areaId, serverId]))
  }

  /** Returns the ids of area and server, or an empty list if none are stored. */
  getLocalServer(): (number | string)[] {
    try {
      const saved = JSON.parse(this.readKV(this.SAVELOCALSERVER) || '[]')
      return Array.isArray(saved) ? saved : []
    } catch {
      return []
    }
  }

  // ---- device and notifications

  getVerionCode() {
    return this.jsc.getVerionCode()
  }

  /** Resolves a host name to an IP address. */
  chgHostToIp(host: string) {
    if (gameData.gameConfig.isWin) return facade.messageManager.chgHost2Ip(host)
    return String(this.jsc.jsCall([BridgeCall.JS_CHGHOSTTOIP, host]) ?? host)
  }

  /** Asks the player a question. If he agrees, `dialogOk` is called with the tag. */
  showConfirm(tips: string, tag: string) {
    this.jsc.jsCall([BridgeCall.JS_SHOWCONFIRM, tips, tag])
  }

  /** Called when the player agrees to a question, with the question's tag. */
  dialogOk(value: string) {
    if (value === 'exit') this.exit()
  }

  /** Ends the application. */
  exit() {
    this.jsc.jsCall([BridgeCall.JS_EXIT])
  }

  /** The application decides what the back key does. */
  pressBack() {
    this.jsc.jsCall([BridgeCall.JS_PRESSBACK])
  }

  setRestartTime(time: number) {
    this.jsc.jsCall([BridgeCall.JS_SETRESTARTTIME, time])
  }

  /** Returns 0 without a network, 1 for a mobile network and 2 for Wi-Fi. */
  getNetWorkState() {
    return Number(this.jsc.jsCall([BridgeCall.JS_GETNETWORKSTATE]))
  }

  /** Keeps the device's screen on. */
  startLock() {
    this.jsc.jsCall([BridgeCall.JS_STARTLOCK])
  }

  /** Lets the device switch its screen off again. */
  releaseLock() {
    this.jsc.jsCall([BridgeCall.JS_RELEASELOCK])
  }

  /** Whether the player can log out of the platform. */
  hasLogout() {
    return this.jsc.jsCall([BridgeCall.JS_HASLOGINOUT]) === 'true'
  }

  hasUserCenter() {
    return this.jsc.jsCall([BridgeCall.JS_HASUSERCENTER]) === 'true'
  }

  /** Opens the platform's page about the account, if it has one. */
  userCenter() {
    if (this.hasUserCenter()) this.jsc.jsCall([BridgeCall.JS_ENTERSNSCENTER])
  }

  /** The id of the channel through which the platform distributes this build. */
  getChildChannel() {
    return this.jsc.jsCall([BridgeCall.JS_GETCHILDCHANNEL]) ?? 0
  }

  /** Returns the account name as the player knows it, for example without the platform's prefix. */
  confirmUserName(userName: string) {
    return String(this.jsc.jsCall([BridgeCall.JS_CONFIRMUSERNAME, userName]) ?? userName)
  }

  /** The end of the login address, which is different for each platform. */
  getSdkSuffix() {
    return String(this.jsc.jsCall([BridgeCall.JS_GETSDKSUFFIX]) ?? '')
  }

  /** Asks the player whether the application may show notifications. */
  regNotify() {
    this.jsc.jsCall([BridgeCall.JS_REGNOTIFY])
  }

  /** Switches notifications off again. */
  unregNotify() {
    this.jsc.jsCall([BridgeCall.JS_UNREGNOTIFY])
  }

  /** Returns the token that identifies this device for notifications. */
  notifyToken() {
    return this.jsc.jsCall([BridgeCall.JS_NOTIFYTOKEN])
  }

  /** Takes the date as `20270304`, hour and minute as two digits each. */
  setNotify(title: string, content: string, date: string, hour: string, minute: string) {
    this.jsc.jsCall([BridgeCall.JS_SETNOTIFY, title, content, date, hour, minute])
  }

  /** Removes all notifications that are scheduled. */
  cleanNotify() {
    this.jsc.jsCall([BridgeCall.JS_CLEANNOTIFY])
  }

  setNotifyTag(tag: string) {
    this.jsc.jsCall([BridgeCall.JS_SETTAG, tag])
  }

  delNotifyTag(tag: string) {
    this.jsc.jsCall([BridgeCall.JS_DELTAG, tag])
  }

  // ---- login and logout

  /** Opens the platform's login. If it succeeds, the callback gets a value that the login service can check. */
  showLogin(callback: (isSuccess: boolean, value: string) => unknown, target?: unknown) {
    this.loginAnswer.wait((code, value) => {
      callback.call(target, code === BridgeReport.CALL_SDKLOGINSUCCESS, value)
    })
    this.jsc.jsCall([BridgeCall.JS_SHOWSDKLOGINPAGE])
  }

  logout() {
    if (gameData.gameConfig.isNoSdkOrTestSdk) this.clearAndClose()
    else this.jsc.jsCall([BridgeCall.JS_LOGINOUT])
  }

  /** Returns to the login screen. */
  clearAndClose() {
    facade.dispatcher.tell(EventNames.start_restart)
  }

  // ---- reports to the platform

  /** Sends values to the platform under the name of a command. Builds without a platform send nothing. */
  sendData(command: string, ...values: unknown[]) {
    if (gameData.gameConfig.isNoSdkOrTestSdk) return undefined
    return this.jsc.jsCall([BridgeCall.JS_SENDDATA, command, ...values])
  }

  setPlayerInfo() {
    const { player, diamonds, times } = this.getPlayer()
    const { serverName } = gameData.accountInfo
    const { userId, nick, level, serverId, vipLevel, shortAccount } = player
    // The platform expects a value here that no player has.
    const uniteName = undefined
    const values = [userId, nick, level, diamonds, serverId, serverName, uniteName, vipLevel, shortAccount]
    this.sendData('setPlayerInfo', ...values, ...times)
  }

  createRole() {
    const { player, times } = this.getPlayer()
    this.sendData('createRole', player.nick, ...times)
  }

  enterGameServer() {
    const { player, times } = this.getPlayer()
    this.sendData('enterGameServer', player.serverId, player.userId, player.nick, ...times)
  }

  levelUp() {
    const { player, diamonds, times } = this.getPlayer()
    this.sendData('levelChange', player.nick, player.level, diamonds, ...times)
  }

  /** Called after the login, before the player has chosen a role. Only his account is known then. */
  sendAccessToken() {
    const { accountInfo } = gameData
    const unknownValues = Array(8).fill('0')
    const unknownTimes = ['0', '0']
    this.sendData('setPlayerInfo', ...unknownValues, accountInfo.getShortAccount(), ...unknownTimes)
    return this.sendData('setAccessToken', accountInfo.accessToken)
  }

  /** The player with the times, in seconds, at which the role was created and last reached a new level. */
  private getPlayer() {
    const player = gameData.selfPlayerInfo!
    const diamonds = player.moneyInfo.getMoneyCountByType(DIAMOND_TYPE)
    return { player, diamonds, times: [player.createRoleTime / 1000, player.levelUpTime / 1000] }
  }

  // ---- payment

  pay(template: PayTemplateInfo, callback: PayCallback, target?: unknown) {
    if (gameData.gameConfig.isNoSdkOrTestSdk) return
    const { serverId, shortAccount } = gameData.selfPlayerInfo!
    const time = gameData.serverTime.getSystemTime()
    const bill = makeBillNumber(`${time}_${serverId}_${template.payType}_${shortAccount}`)
    this.payAnswer.wait((code, value) => callback.call(target, PAYMENT_RESULTS.indexOf(code), value))
    this.showPayPage(template, bill)
    this.reportBill(template, bill, time)
  }

  /** Opens the platform's page for a payment. The application expects the values in exactly this order. */
  private showPayPage(template: PayTemplateInfo, bill: string) {
    const { gameConfig, accountInfo, allTemplates } = gameData
    const { player, diamonds } = this.getPlayer()
    this.jsc.jsCall([
      BridgeCall.JS_SHOWPAYPAGE,
      player.serverId,
      player.userId,
      player.shortAccount,
      player.nick,
      player.level,
      player.vipLevel,
      template.price,
      template.unit,
      template.count,
      bill,
      gameConfig.payUrl,
      diamonds,
      player.clubName,
      accountInfo.serverName,
      allTemplates.payTemplateList.getProduceIdForTemplateInfo(template),
      END_OF_PAY_VALUES,
    ])
  }

  private reportBill({ price, payType }: PayTemplateInfo, bill: string, time: number) {
    const { serverId, shortAccount } = gameData.selfPlayerInfo!
    const { agentId } = gameData.gameConfig
    const values = { a: agentId, s: serverId, u: shortAccount, t: time, m: price, o: bill, tp: payType }
    const query = Object.entries(values).map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
    const url = `${gameData.gameConfig.billUrl}?${query.join('&')}`
    console.log('#pay url', url)
    facade.resourceManager.loadRemoteTxt(url, () => console.log('#充值上报回调'))
  }

  // ---- voice messages

  getVoiceFullPath(name: string) {
    return `${VOICE_FOLDER}${name}.amr`
  }

  startVoice(name: string) {
    return this.callWithVoiceFile(BridgeCall.JS_STARTVOICE, name)
  }

  /** Returns "false" if nothing was recorded. */
  stopVoice() {
    return this.jsc.jsCall([BridgeCall.JS_STOPVOICE])
  }

  delVoice(name: string) {
    return this.callWithVoiceFile(BridgeCall.JS_DELFILE, name)
  }

  /** Calls back when the message is over, or at once if its name is invalid. */
  playVoice(name: string, callback?: (name: string) => unknown, target?: unknown) {
    if (!VOICE_NAME_PATTERN.test(name)) {
      callback?.call(target, name)
      return
    }
    this.voiceEnd.wait(() => callback?.call(target, name))
    return this.callWithVoiceFile(BridgeCall.JS_PLAYVOICE, name)
  }

  getUploadServerUrl() {
    return format(gameData.gameConfig.uploadVoiceUrl, gameData.accountInfo.serverId)
  }

  getDownloadServerUrl(name: string) {
    return format(gameData.gameConfig.downloadVoiceUrl, gameData.accountInfo.serverId, name)
  }

  /** The callback gets the response of the voice service. */
  uploadVoice(
    name: string,
    callback?: (isDone: boolean, value: string | undefined) => unknown,
    msgDict: Readonly<Record<string, unknown>> = {},
    target?: unknown,
  ) {
    const extra = Object.entries(msgDict).map(([key, value]) => `${key},${value}`)
    const values = [this.getUploadServerUrl(), this.getVoiceFullPath(name), extra.join('|')]
    this.uploads.add(values, (isDone, value) => callback?.call(target, isDone, value))
  }

  downloadVoice(name: string, callback?: (isDone: boolean, name: string) => unknown, target?: unknown) {
    if (!VOICE_NAME_PATTERN.test(name)) {
      callback?.call(target, false, name)
      return
    }
    const values = [this.getDownloadServerUrl(name), this.getVoiceFullPath(name)]
    this.downloads.add(values, isDone => callback?.call(target, isDone, name))
  }

  private callWithVoiceFile(code: number, name: string) {
    return VOICE_NAME_PATTERN.test(name) ? this.jsc.jsCall([code, this.getVoiceFullPath(name)]) : undefined
  }

  // ---- files and feedback

  /** Deletes a file. Returns true if it does not exist any more, or never did. */
  delFile(path: string) {
    const exists = facade.displayFactory.isFileExist(path)
    console.log('#delFile', path, exists)
    return !exists || engine.files.remove(path)
  }

  feedback(type: number | string, label: string, text: string) {
    const { feedbackUrl } = gameData.gameConfig
    if (!feedbackUrl) return
    const { player } = this.getPlayer()
    const form = {
      game_id: FEEDBACK_GAME_ID,
      game_channel_id: this.getChildChannel(),
      user_id: gameData.accountInfo.getShortAccount(),
      server_id: player.serverId,
      label,
      type,
      role_id: player.userId,
      role_name: player.nick,
      comment_content: text,
      phone_model: 'none',
      client_servion: this.getVerionCode(),
      level: player.level,
      pay_sum: player.moneyInfo.list[COPPER_SLOT],
    }
    facade.resourceManager.post(
      feedbackUrl,
      (error, answer) => console.log(error ? '#feedback error' : '#response', error ?? answer),
      form,
    )
  }
}

function makeBillNumber(text: string) {
  return gameData.accountInfo.orderMD5Type === MD5_ORDER_TYPE ? facade.stringUtils.md5(text) : text
}
