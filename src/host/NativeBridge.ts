import { BridgeCall, BridgeReport } from './bridgeCodes'
import type { GameConfig } from './GameConfig'
import { type HostPage, noPage, type Question } from './HostPage'
import { secured } from './http'
import { KeyValueStore } from './KeyValueStore'
import { Reminders } from './Reminders'
import { ScreenLock } from './ScreenLock'
import { VoiceBox } from './VoiceBox'

type Value = string | number | undefined
type ReportHandler = (value: string) => void

/** In milliseconds. A platform that says nothing must not keep the player from paying again. */
const LONGEST_PAYMENT = 20_000

const NETWORK = { none: 0, mobile: 1, wifi: 2 }

/**
 * What a phone's application offers to the game, as far as a browser can. Each call is answered at once, and what
 * takes time is reported later, never inside the call. What a browser cannot do is answered as a phone without
 * that service would.
 */
export class NativeBridge {
  private readonly handlers = new Map<number, ReportHandler[]>()
  private readonly store = new KeyValueStore()
  private readonly voices = new VoiceBox()
  private readonly reminders = new Reminders()
  private readonly screenLock = new ScreenLock()
  /** What the player is asked and has not answered yet. */
  private readonly openQuestions = new Set<string>()
  private paused = false

  constructor(
    private readonly config: GameConfig,
    private readonly page: HostPage = noPage,
  ) {}

  /** A call code and the call's values in their order. What a browser has no use for is taken and forgotten. */
  jsCall([code, ...given]: readonly unknown[]): Value {
    const values = given.map(value => String(value ?? ''))
    this.commands[Number(code)]?.(...values)
    return this.questions[Number(code)]?.(...values)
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

  /** The page went to the background. */
  pause() {
    if (this.paused) return
    this.paused = true
    this.report(BridgeReport.CALL_ONPAUSE)
  }

  /** Only after a pause: a game that is told of a return without one starts all over. */
  resume() {
    if (!this.paused) return
    this.paused = false
    this.report(BridgeReport.CALL_ONRESUME)
  }

  /** The device's back key. */
  pressBack() {
    this.report(BridgeReport.CALL_PRESSBACK)
  }

  private report(code: number, value = '') {
    for (const handler of this.handlers.get(code) ?? []) handler(value)
  }

  /** Once the running call has returned. */
  private reportLater(code: number) {
    queueMicrotask(() => this.report(code))
  }

  private readonly questions: Record<number, (...values: string[]) => Value> = {
    [BridgeCall.JS_VERSION_NAME]: () => this.config.bigVersion,
    [BridgeCall.JS_APP_NAME]: () => globalThis.document?.title,
    [BridgeCall.JS_PACKAGE_NAME]: () => globalThis.location?.host,
    [BridgeCall.JS_GET_SDK_ID]: () => this.config.sdkId,
    [BridgeCall.JS_CHGHOSTTOIP]: host => host,
    [BridgeCall.JS_GETNETWORKSTATE]: networkState,
    [BridgeCall.JS_HASUSERCENTER]: () => 'false',
    [BridgeCall.JS_HASLOGINOUT]: () => String(!this.config.isNoSdkOrTestSdk),
    // Players know their account without the platform's mark in front.
    [BridgeCall.JS_CONFIRMUSERNAME]: name => name.replace(/^web_/, ''),
    [BridgeCall.JS_GETSDKSUFFIX]: () => 'web',
    [BridgeCall.JS_NOTIFYTOKEN]: () => '',
    [BridgeCall.JS_STARTVOICE]: path => String(this.voices.start(path)),
    [BridgeCall.JS_STOPVOICE]: () => String(this.voices.stop()),
    [BridgeCall.JS_DELFILE]: path => String(this.voices.delete(path)),
  }

  private readonly commands: Record<number, (...values: string[]) => void> = {
    [BridgeCall.JS_SHOW_TIP]: text => console.info(text),
    [BridgeCall.JS_SHOWCONFIRM]: (text, tag) => this.confirm(text, tag),
    [BridgeCall.JS_EXIT]: () => this.page.exit(),
    [BridgeCall.JS_PRESSBACK]: () => this.reportLater(BridgeReport.CALL_SDKEXIT_NOUI),
    [BridgeCall.JS_STARTLOCK]: () => this.screenLock.keep(),
    [BridgeCall.JS_RELEASELOCK]: () => this.screenLock.letGo(),
    [BridgeCall.JS_INITSDK]: () => this.reportLater(BridgeReport.CALL_INITCOMPLETE),
    [BridgeCall.JS_SHOWSDKLOGINPAGE]: () => this.login(),
    [BridgeCall.JS_SHOWPAYPAGE]: (...values) => this.pay(values),
    [BridgeCall.JS_LOGINOUT]: () => this.reportLater(BridgeReport.CALL_SDKLOGOUT_SUCCESS),
    [BridgeCall.JS_REGNOTIFY]: () => this.reminders.askPermission(),
    [BridgeCall.JS_UNREGNOTIFY]: () => this.reminders.clear(),
    [BridgeCall.JS_SETNOTIFY]: (title, text, date, hour, minute) =>
      this.reminders.set(title, text, date, hour, minute),
    [BridgeCall.JS_CLEANNOTIFY]: () => this.reminders.clear(),
    [BridgeCall.JS_PLAYVOICE]: path =>
      this.voices.play(path, () => this.report(BridgeReport.CALL_VOICECOMPLETION)),
    [BridgeCall.JS_UPLOADFILE]: (url, path, extra) =>
      this.voices
        .upload(url, path, extra)
        .then(outcome => this.report(BridgeReport.CALL_UPLOADFILE, outcome)),
    [BridgeCall.JS_DOWNLOADFILE]: (url, path) =>
      this.voices.download(url, path).then(outcome => this.report(BridgeReport.CALL_DOWNLOADFILE, outcome)),
  }

  /** Nothing while he is asked the same: he presses the back key three times, or a login that opens by itself. */
  private async askOnce(question: Question) {
    const { text } = question
    if (this.openQuestions.has(text)) return null
    this.openQuestions.add(text)
    const answer = await this.page.ask(question)
    this.openQuestions.delete(text)
    return answer
  }

  private async confirm(text: string, tag: string) {
    const answer = await this.askOnce({ text, buttons: ['确定', '取消'] })
    if (!answer) return
    this.report(answer.button === 0 ? BridgeReport.CALL_DIALOGOK : BridgeReport.CALL_DIALOGCANCEL, tag)
  }

  /** The platform's own login, whose answer goes on to the login service as it is. */
  private async login() {
    const question = { text: '平台账号登录', hint: '请输入账号', buttons: ['登录', '取消'] }
    const answer = await this.askOnce(question)
    if (!answer) return
    const account = answer.typed.trim()
    const values = `account=${encodeURIComponent(account)}`
    if (answer.button !== 0 || account === '') this.report(BridgeReport.CALL_SDKLOGCANCEL)
    // Escaped as a whole, as every platform hands its values over.
    else this.report(BridgeReport.CALL_SDKLOGINSUCCESS, encodeURIComponent(values))
  }

  /** The platform's own page, on which the player pays or leaves. */
  private async pay(values: readonly string[]) {
    const [, role = '', account = '', , , , price = '', unit, , bill = '', payUrl] = values
    const text = `支付${price}元购买${unit}`
    const { button } = await this.page.ask({ text, buttons: ['支付', '离开'] })
    if (button !== 0) return this.report(BridgeReport.CALL_SDKPAYCANCEL)
    const query = new URLSearchParams({ role, account, price, bill })
    const address = secured(`${payUrl}web.php?${query}`)
    const refusal = await fetch(address, { signal: AbortSignal.timeout(LONGEST_PAYMENT) })
      .then(response => response.json())
      .then(({ rs, msg }) => (rs === 1 ? '' : String(msg)))
      .catch(() => '网络异常，请稍后查看是否到账')
    if (refusal !== '') await this.page.ask({ text: refusal, buttons: ['知道了'] })
    this.report(refusal === '' ? BridgeReport.CALL_SDKPAYSUCCESS : BridgeReport.CALL_SDKPAYFAILED)
  }
}

function networkState() {
  const device: { onLine?: boolean; connection?: { type?: string } } = globalThis.navigator ?? {}
  const { onLine, connection } = device
  if (onLine === false) return NETWORK.none
  return connection?.type === 'cellular' ? NETWORK.mobile : NETWORK.wifi
}
