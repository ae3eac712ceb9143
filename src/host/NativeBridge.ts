import { BridgeCall, BridgeReport } from './bridgeCodes'
import type { GameConfig } from './GameConfig'
import { type HostPage, noPage, type Question } from './HostPage'
import { toSecureUrl } from './http'
import { KeyValueStore } from './KeyValueStore'
import { Notifications } from './Notifications'
import { ScreenWakeLock } from './ScreenWakeLock'
import { VoiceMessages } from './VoiceMessages'

/** What a call returns to the game. */
type Value = string | number | undefined
type ReportHandler = (value: string) => void

/** Index of the button with which the player agrees to a question. */
const YES_BUTTON = 0

/** What the payment page needs to know. */
interface Payment {
  /** Id of the player's role. */
  role: string
  account: string
  /** In yuan. */
  price: string
  /** What is bought, such as "60钻石". */
  unit: string
  bill: string
  payUrl: string
}

/** A payment without an answer fails after this time, so that the player can try again. */
const PAYMENT_TIMEOUT_MS = 20_000

const NetworkState = { none: 0, mobile: 1, wifi: 2 }

/**
 * Does in a browser what the application around the game does on a phone. Each call returns at once. Slow results are
 * reported later, never during the call. If the browser lacks a service, the call behaves as on a phone without that
 * service.
 */
export class NativeBridge {
  private readonly handlers = new Map<number, ReportHandler[]>()
  private readonly store = new KeyValueStore()
  private readonly voices = new VoiceMessages()
  private readonly notifications = new Notifications()
  private readonly screenLock = new ScreenWakeLock()
  /** Texts of the questions that the player has not answered yet. */
  private readonly openQuestions = new Set<string>()
  private isPaused = false

  constructor(
    private readonly config: GameConfig,
    private readonly page: HostPage = noPage,
  ) {}

  /** Takes a code of `BridgeCall` and the values of the call. Calls that a browser has no use for do nothing. */
  jsCall([code, ...givenValues]: readonly unknown[]): Value {
    const values = givenValues.map(value => String(value ?? ''))
    this.commands[Number(code)]?.(...values)
    return this.queries[Number(code)]?.(...values)
  }

  addCallback(code: number, handler: ReportHandler) {
    this.handlers.set(code, [...(this.handlers.get(code) ?? []), handler])
  }

  removeCallback(code: number, handler: ReportHandler) {
    const left = this.handlers.get(code)?.filter(other => other !== handler) ?? []
    this.handlers.set(code, left)
  }

  writeKV(key: string, value: string) {
    this.store.write(key, value)
  }

  readKV(key: string) {
    return this.store.read(key)
  }

  getVerionCode() {
    return this.config.bigVersion
  }

  /** Called when the page goes to the background. */
  pause() {
    if (this.isPaused) return
    this.isPaused = true
    this.report(BridgeReport.CALL_ONPAUSE)
  }

  /** Reports that the page is visible again, but only after a pause. Otherwise the game would restart. */
  resume() {
    if (!this.isPaused) return
    this.isPaused = false
    this.report(BridgeReport.CALL_ONRESUME)
  }

  /** Called when the player presses the device's back key. */
  pressBack() {
    this.report(BridgeReport.CALL_PRESSBACK)
  }

  private report(code: number, value = '') {
    for (const handler of this.handlers.get(code) ?? []) handler(value)
  }

  /** Reports after the running call has returned. */
  private reportLater(code: number) {
    queueMicrotask(() => this.report(code))
  }

  /** Calls that return a value, by their code. */
  private readonly queries: Record<number, (...values: string[]) => Value> = {
    [BridgeCall.JS_VERSION_NAME]: () => this.config.bigVersion,
    [BridgeCall.JS_APP_NAME]: () => globalThis.document?.title,
    [BridgeCall.JS_PACKAGE_NAME]: () => globalThis.location?.host,
    [BridgeCall.JS_GET_SDK_ID]: () => this.config.sdkId,
    [BridgeCall.JS_CHGHOSTTOIP]: host => host,
    [BridgeCall.JS_GETNETWORKSTATE]: getNetworkState,
    [BridgeCall.JS_HASUSERCENTER]: () => 'false',
    [BridgeCall.JS_HASLOGINOUT]: () => String(!this.config.isNoSdkOrTestSdk),
    // Players know their account without the platform's prefix.
    [BridgeCall.JS_CONFIRMUSERNAME]: name => name.replace(/^web_/, ''),
    [BridgeCall.JS_GETSDKSUFFIX]: () => 'web',
    [BridgeCall.JS_NOTIFYTOKEN]: () => '',
    [BridgeCall.JS_STARTVOICE]: path => String(this.voices.start(path)),
    [BridgeCall.JS_STOPVOICE]: () => String(this.voices.stop()),
    [BridgeCall.JS_DELFILE]: path => String(this.voices.delete(path)),
  }

  /** Calls that only do something, by their code. */
  private readonly commands: Record<number, (...values: string[]) => void> = {
    [BridgeCall.JS_SHOW_TIP]: text => console.info(text),
    [BridgeCall.JS_SHOWCONFIRM]: (text, tag) => this.confirm(text, tag),
    [BridgeCall.JS_EXIT]: () => this.page.exit(),
    [BridgeCall.JS_PRESSBACK]: () => this.reportLater(BridgeReport.CALL_SDKEXIT_NOUI),
    [BridgeCall.JS_STARTLOCK]: () => this.screenLock.acquire(),
    [BridgeCall.JS_RELEASELOCK]: () => this.screenLock.release(),
    [BridgeCall.JS_INITSDK]: () => this.reportLater(BridgeReport.CALL_INITCOMPLETE),
    [BridgeCall.JS_SHOWSDKLOGINPAGE]: () => this.login(),
    [BridgeCall.JS_SHOWPAYPAGE]: (...values) => this.pay(readPayment(values)),
    [BridgeCall.JS_LOGINOUT]: () => this.reportLater(BridgeReport.CALL_SDKLOGOUT_SUCCESS),
    [BridgeCall.JS_REGNOTIFY]: () => this.notifications.askPermission(),
    [BridgeCall.JS_UNREGNOTIFY]: () => this.notifications.clear(),
    [BridgeCall.JS_SETNOTIFY]: (title, text, date, hour, minute) =>
      this.notifications.set(title, text, date, hour, minute),
    [BridgeCall.JS_CLEANNOTIFY]: () => this.notifications.clear(),
    [BridgeCall.JS_PLAYVOICE]: path =>
      this.voices.play(path, () => this.report(BridgeReport.CALL_VOICECOMPLETION)),
    [BridgeCall.JS_UPLOADFILE]: (url, path, extra) =>
      this.voices
        .upload(url, path, extra)
        .then(outcome => this.report(BridgeReport.CALL_UPLOADFILE, outcome)),
    [BridgeCall.JS_DOWNLOADFILE]: (url, path) =>
      this.voices.download(url, path).then(outcome => this.report(BridgeReport.CALL_DOWNLOADFILE, outcome)),
  }

  /** Resolves with null if the same question is already open, for example after a second press on the back key. */
  private async askOnce(question: Question) {
    const { text } = question
    if (this.openQuestions.has(text)) return null
    this.openQuestions.add(text)
    const answer = await this.page.ask(question)
    this.openQuestions.delete(text)
    return answer
  }

  /** Reports the answer together with `tag`, by which the game recognises its question. */
  private async confirm(text: string, tag: string) {
    const answer = await this.askOnce({ text, buttons: ['确定', '取消'] })
    if (!answer) return
    const hasAgreed = answer.button === YES_BUTTON
    this.report(hasAgreed ? BridgeReport.CALL_DIALOGOK : BridgeReport.CALL_DIALOGCANCEL, tag)
  }

  /** Stands in for a platform's login page. The game passes the reported values on to the login service. */
  private async login() {
    const question = { text: '平台账号登录', hint: '请输入账号', buttons: ['登录', '取消'] }
    const answer = await this.askOnce(question)
    if (!answer) return
    const account = answer.typed.trim()
    if (answer.button !== YES_BUTTON || account === '') {
      this.report(BridgeReport.CALL_SDKLOGCANCEL)
      return
    }
    const values = `account=${encodeURIComponent(account)}`
    // Platforms escape the whole text a second time.
    this.report(BridgeReport.CALL_SDKLOGINSUCCESS, encodeURIComponent(values))
  }

  /** Stands in for a platform's payment page. */
  private async pay({ role, account, price, unit, bill, payUrl }: Payment) {
    const text = `支付${price}元购买${unit}`
    const { button } = await this.page.ask({ text, buttons: ['支付', '离开'] })
    if (button !== YES_BUTTON) return this.report(BridgeReport.CALL_SDKPAYCANCEL)
    const query = new URLSearchParams({ role, account, price, bill })
    const refusal = await requestPayment(`${payUrl}web.php?${query}`)
    if (refusal === '') return this.report(BridgeReport.CALL_SDKPAYSUCCESS)
    await this.page.ask({ text: refusal, buttons: ['知道了'] })
    this.report(BridgeReport.CALL_SDKPAYFAILED)
  }
}

/** Names the values of a payment, which come in the order in which `SdkBridge.pay` sends them. */
function readPayment(values: readonly string[]): Payment {
  const [_serverId, role = '', account = '', _nick, _level, _vipLevel, price = '', ...rest] = values
  const [unit = '', _count, bill = '', payUrl = ''] = rest
  return { role, account, price, unit, bill, payUrl }
}

/** Resolves with the reason for a refusal, or an empty text if the payment succeeded. */
async function requestPayment(url: string) {
  try {
    const response = await fetch(toSecureUrl(url), { signal: AbortSignal.timeout(PAYMENT_TIMEOUT_MS) })
    const { rs, msg } = await response.json()
    return rs === 1 ? '' : String(msg)
  } catch {
    return '网络异常，请稍后查看是否到账'
  }
}

function getNetworkState() {
  const device: { onLine?: boolean; connection?: { type?: string } } = globalThis.navigator ?? {}
  const { onLine, connection } = device
  if (onLine === false) return NetworkState.none
  return connection?.type === 'cellular' ? NetworkState.mobile : NetworkState.wifi
}
