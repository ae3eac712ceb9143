import { facade, gameData } from '../core/roots'
import { EventNames } from '../data/EventNames'
import type { PayTemplateInfo } from '../data/templates/PayTemplateList'
import { engine } from '../engine/engine'
import { BridgeCall, BridgeReport } from '../host/bridgeCodes'
import { format } from '../host/format'
import type { NativeObject } from './NativeObject'
import { PendingAnswer } from './PendingAnswer'
import { TransferQueue } from './TransferQueue'

const DIAMONDS = 1
/** The slot of the copper coins. */
const COPPER = 2

const DIGESTED_BILLS = 1
/** The application reads the values of a payment up to this text. */
const END_OF_PAY_VALUES = 'vexomendflag'

/** The game's number at the feedback service. */
const FEEDBACK_GAME_ID = 63

const VOICE_FOLDER = '/voice/'
/** Names come out of other players' chat lines and end in paths and addresses: only our own form is taken. */
const VOICE_NAME = /^[\d_]+$/

/** 0 paid, 1 failed, 2 cancelled. */
type PayCallback = (result: number, value: string) => unknown

/** The only way from the game to the application around it: platform login and payment, storage, voice, notices. */
export class SdkBridge {
  readonly SAVELOGINNAME = 'SAVELOGINNAME'
  readonly SAVELOCALSERVER = 'SAVELOCALSERVER'
  /** In milliseconds: who was away longer begins anew. */
  readonly restartDiff = 600000
  private recordTime = 0

  private readonly loginAnswer: PendingAnswer
  private readonly payAnswer: PendingAnswer
  private readonly voiceEnd: PendingAnswer
  private readonly uploads: TransferQueue
  private readonly downloads: TransferQueue

  constructor(private readonly jsc: NativeObject) {
    // The application names the codes alike.
    Object.assign(jsc, BridgeCall, BridgeReport)
    this.loginAnswer = new PendingAnswer(jsc, [
      BridgeReport.CALL_SDKLOGINSUCCESS,
      BridgeReport.CALL_SDKLOGINERROR,
      BridgeReport.CALL_SDKLOGCANCEL,
    ])
    this.payAnswer = new PendingAnswer(jsc, [
      BridgeReport.CALL_SDKPAYSUCCESS,
      BridgeReport.CALL_SDKPAYFAILED,
      BridgeReport.CALL_SDKPAYCANCEL,
    ])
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

  // ---- what is kept on the phone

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

  /** Area and server, or an empty list. */
  getLocalServer(): (number | string)[] {
    try {
      const saved = JSON.parse(this.readKV(this.SAVELOCALSERVER) || '[]')
      return Array.isArray(saved) ? saved : []
    } catch {
      return []
    }
  }

  // ---- questions and commands

  getVerionCode() {
    return this.jsc.getVerionCode()
  }

  chgHostToIp(host: string) {
    if (gameData.gameConfig.isWin) return facade.messageManager.chgHost2Ip(host)
    return String(this.jsc.jsCall([BridgeCall.JS_CHGHOSTTOIP, host]) ?? host)
  }

  /** The choice comes back with the tag. */
  showConfirm(tips: string, tag: string) {
    this.jsc.jsCall([BridgeCall.JS_SHOWCONFIRM, tips, tag])
  }

  dialogOk(value: string) {
    if (value === 'exit') this.exit()
  }

  exit() {
    this.jsc.jsCall([BridgeCall.JS_EXIT])
  }

  /** What the back key does is the application's decision. */
  pressBack() {
    this.jsc.jsCall([BridgeCall.JS_PRESSBACK])
  }

  setRestartTime(time: number) {
    this.jsc.jsCall([BridgeCall.JS_SETRESTARTTIME, time])
  }

  /** 2 is a wireless network that costs nothing. */
  getNetWorkState() {
    return Number(this.jsc.jsCall([BridgeCall.JS_GETNETWORKSTATE]))
  }

  startLock() {
    this.jsc.jsCall([BridgeCall.JS_STARTLOCK])
  }

  releaseLock() {
    this.jsc.jsCall([BridgeCall.JS_RELEASELOCK])
  }

  hasLogout() {
    return this.jsc.jsCall([BridgeCall.JS_HASLOGINOUT]) === 'true'
  }

  hasUserCenter() {
    return this.jsc.jsCall([BridgeCall.JS_HASUSERCENTER]) === 'true'
  }

  userCenter() {
    if (this.hasUserCenter()) this.jsc.jsCall([BridgeCall.JS_ENTERSNSCENTER])
  }

  getChildChannel() {
    return this.jsc.jsCall([BridgeCall.JS_GETCHILDCHANNEL]) ?? 0
  }

  confirmUserName(userName: string) {
    return String(this.jsc.jsCall([BridgeCall.JS_CONFIRMUSERNAME, userName]) ?? userName)
  }

  getSdkSuffix() {
    return String(this.jsc.jsCall([BridgeCall.JS_GETSDKSUFFIX]) ?? '')
  }

  regNotify() {
    this.jsc.jsCall([BridgeCall.JS_REGNOTIFY])
  }

  unregNotify() {
    this.jsc.jsCall([BridgeCall.JS_UNREGNOTIFY])
  }

  notifyToken() {
    return this.jsc.jsCall([BridgeCall.JS_NOTIFYTOKEN])
  }

  /** The date in eight digits, hour and minute in two each. */
  setNotify(title: string, content: string, date: string, hour: string, minute: string) {
    this.jsc.jsCall([BridgeCall.JS_SETNOTIFY, title, content, date, hour, minute])
  }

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

  /** The value of a success is for the login service. */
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

  /** The login flow leads back, from wherever the player is. */
  clearAndClose() {
    facade.dispatcher.tell(EventNames.start_restart)
  }

  // ---- what the platform wants to know of the player

  sendData(command: string, ...values: unknown[]) {
    if (gameData.gameConfig.isNoSdkOrTestSdk) return undefined
    return this.jsc.jsCall([BridgeCall.JS_SENDDATA, command, ...values])
  }

  setPlayerInfo() {
    const { player, diamonds, times } = this.getPlayer()
    const { serverName } = gameData.accountInfo
    // Nobody has a unite name.
    const { userId, nick, level, serverId, vipLevel, shortAccount } = player
    const values = [userId, nick, level, diamonds, serverId, serverName, undefined, vipLevel, shortAccount]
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

  /** Before anybody plays: of the player's values only the account is known. */
  sendAccessToken() {
    const { accountInfo } = gameData
    const unknown = Array(8).fill('0')
    this.sendData('setPlayerInfo', ...unknown, accountInfo.getShortAccount(), '0', '0')
    return this.sendData('setAccessToken', accountInfo.accessToken)
  }

  /** The own player with the times, in seconds, when the role was made and when it last rose a level. */
  private getPlayer() {
    const player = gameData.selfPlayerInfo!
    const diamonds = player.moneyInfo.getMoneyCountByType(DIAMONDS)
    return { player, diamonds, times: [player.createRoleTime / 1000, player.levelUpTime / 1000] }
  }

  // ---- payment

  pay(template: PayTemplateInfo, callback: PayCallback, target?: unknown) {
    const { gameConfig, accountInfo, serverTime, allTemplates } = gameData
    if (gameConfig.isNoSdkOrTestSdk) return
    const { player, diamonds } = this.getPlayer()
    const { serverId, userId, shortAccount, nick, level, vipLevel, clubName } = player
    const { price, unit, count, payType } = template
    const time = serverTime.getSystemTime()
    const billText = `${time}_${serverId}_${payType}_${shortAccount}`
    const bill = accountInfo.orderMD5Type === DIGESTED_BILLS ? facade.stringUtils.md5(billText) : billText

    this.payAnswer.wait((code, value) => {
      callback.call(target, code - BridgeReport.CALL_SDKPAYSUCCESS, value)
    })
    this.jsc.jsCall([
      BridgeCall.JS_SHOWPAYPAGE,
      serverId,
      userId,
      shortAccount,
      nick,
      level,
      vipLevel,
      price,
      unit,
      count,
      bill,
      gameConfig.payUrl,
      diamonds,
      clubName,
      accountInfo.serverName,
      allTemplates.payTemplateList.getProduceIdForTemplateInfo(template),
      END_OF_PAY_VALUES,
    ])
    const report = {
      a: gameConfig.agentId,
      s: serverId,
      u: shortAccount,
      t: time,
      m: price,
      o: bill,
      tp: payType,
    }
    this.reportBill(report)
  }

  private reportBill(values: Record<string, number | string>) {
    const query = Object.entries(values).map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
    const url = `${gameData.gameConfig.billUrl}?${query.join('&')}`
    console.log('#pay url', url)
    facade.resourceManager.loadRemoteTxt(url, () => console.log('#充值上报回调'))
  }

  // ---- voice

  getVoiceFullPath(name: string) {
    return `${VOICE_FOLDER}${name}.amr`
  }

  startVoice(name: string) {
    return this.callVoice(BridgeCall.JS_STARTVOICE, name)
  }

  /** "false" when nothing was recorded. */
  stopVoice() {
    return this.jsc.jsCall([BridgeCall.JS_STOPVOICE])
  }

  delVoice(name: string) {
    return this.callVoice(BridgeCall.JS_DELFILE, name)
  }

  /** Who waits for the end hears it at once where there is nothing to play. */
  playVoice(name: string, callback?: (name: string) => unknown, target?: unknown) {
    if (!VOICE_NAME.test(name)) {
      callback?.call(target, name)
      return
    }
    this.voiceEnd.wait(() => callback?.call(target, name))
    return this.callVoice(BridgeCall.JS_PLAYVOICE, name)
  }

  getUploadServerUrl() {
    return format(gameData.gameConfig.uploadVoiceUrl, gameData.accountInfo.serverId)
  }

  getDownloadServerUrl(name: string) {
    return format(gameData.gameConfig.downloadVoiceUrl, gameData.accountInfo.serverId, name)
  }

  /** The callback gets what the service answered. */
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
    if (!VOICE_NAME.test(name)) {
      callback?.call(target, false, name)
      return
    }
    const values = [this.getDownloadServerUrl(name), this.getVoiceFullPath(name)]
    this.downloads.add(values, isDone => callback?.call(target, isDone, name))
  }

  private callVoice(code: number, name: string) {
    return VOICE_NAME.test(name) ? this.jsc.jsCall([code, this.getVoiceFullPath(name)]) : undefined
  }

  // ---- files and feedback

  /** Answers whether there is no such file any more. */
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
      pay_sum: player.moneyInfo.list[COPPER],
    }
    facade.resourceManager.post(
      feedbackUrl,
      (error, answer) => console.log(error ? '#feedback error' : '#response', error ?? answer),
      form,
    )
  }
}
