import { facade, gameData } from '../../../core/roots'
import { EventNames } from '../../../data/EventNames'
import { getText } from '../../../data/getText'
import type { Point } from '../../../engine/geometry'
import type { Node } from '../../../engine/Node'
import { InputLabelController } from '../../../ui/common/InputLabelController'
import { isSeen } from '../../../ui/common/isSeen'
import { Belongings, type Disposable } from '../../../ui/widgets/Belongings'
import { QVImageView } from '../../../ui/widgets/QVImageView'
import type { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'
import { TouchPhase } from '../../../ui/widgets/TouchPhase'

const MAX_TEXT_LENGTH = 30
const FONT_SIZE = 20
/** Position of the emoticon picker. `fromRight` is its distance from the right edge of the window. */
const PICKER_POSITION = { fromRight: 380, y: 82 }
/** From this VIP level on, fewer words are masked. */
const MIN_VIP_FOR_MORE_WORDS = 3

const MIN_VOICE_SECONDS = 1
const MAX_VOICE_SECONDS = 10
const RECORDING_HINT = { text: '手指上滑，取消发送', icon: 'icon/ui_voiceIcon1.png' }
const DISCARDING_HINT = { text: '松开手指，取消发送', icon: 'icon/ui_voiceIcon2.png' }

interface Options {
  /** Receives the text that the player has written. Forbidden words are masked. */
  send(text: string): void
  /** Called when a recording is complete and should be sent. */
  sendVoice(): void
  /** Whether the player may write now. Called before each text and each recording. By default he always may. */
  canSend?(): boolean
}

/**
 * The input of a chat, in any layout with its widgets: text with emoticons, or a voice message that is recorded
 * while the player holds a button. The microphone is released however the hold ends.
 */
export class ChatInput implements Disposable {
  private readonly belongings = new Belongings(this)
  private readonly input: InputLabelController
  /** Exists while the player holds the voice button and speaks. */
  private holdTick: Disposable | null = null
  private isFingerOnButton = true

  constructor(
    private readonly owner: QVNode,
    private readonly options: Options,
  ) {
    const field = owner.find('labelLayer')
    const size = field.getContentSize()
    this.input = new InputLabelController(
      { x: 0, y: size.height / 2 },
      size,
      field,
      MAX_TEXT_LENGTH,
      FONT_SIZE,
    )
    this.input.setCallBack(() => this.showButton('sendBtn'), this.updateButton, this)
    this.belongings.own(this.input)
    owner.onPress({ sendBtn: () => this.send(), faceBtn: () => this.openEmoticonPicker() })
    this.belongings.own({ dispose: () => facade.tipsManager.hide() })
    this.enableVoice()
    this.updateButton()
  }

  private enableVoice() {
    this.owner.reveal(false, 'voiceView')
    this.belongings.own({ dispose: () => this.cancel() })
    this.belongings.follow(facade.dispatcher, EventNames.global_socketClose, this.cancel)
    if (!gameData.isCanVoice) return
    this.owner
      .find('vioceBtn', QVImageView)
      .addListener(this, this.finishRecording, this.startRecording, this.handleTouchEnd, this.followFinger)
  }

  /** Discards a recording that is under way. */
  cancel() {
    if (this.endHold()) gameData.chatInfo.endVioce()
  }

  /** Empties the text field. */
  clear() {
    this.input.setString('')
    this.updateButton()
  }

  dispose() {
    this.belongings.dispose()
  }

  // ---- text

  /** While the text field is empty, there is a button for voice messages instead of the one that sends the text. */
  private updateButton() {
    const isEmpty = this.input.getString() === ''
    this.showButton(gameData.isCanVoice && isEmpty ? 'vioceBtn' : 'sendBtn')
  }

  private showButton(name: 'vioceBtn' | 'sendBtn') {
    this.owner.reveal(name === 'vioceBtn', 'vioceBtn')
    this.owner.reveal(name === 'sendBtn', 'sendBtn')
  }

  /** The picker stays open, so that the player can add several emoticons. */
  private openEmoticonPicker() {
    const position = { x: gameData.winWidth - PICKER_POSITION.fromRight, y: PICKER_POSITION.y }
    facade.tipsManager.showFaceTip(position, this.addEmoticon, this)
  }

  private addEmoticon(sign: string) {
    const text = `${this.input.getString()}#${sign}`
    if (text.length > MAX_TEXT_LENGTH) return
    this.input.setString(text)
    this.updateButton()
  }

  private send() {
    if (!this.canSend()) return
    const text = this.input.getString()
    const { quickTip } = facade.tipsManager
    if (text === '') return quickTip.show(getText('chatPanel.sendTip1'))
    const isVip = (gameData.selfPlayerInfo?.vipLevel ?? 0) >= MIN_VIP_FOR_MORE_WORDS
    const maskedText = gameData.wordFiltersInfo?.filtChat(text, isVip) ?? null
    if (maskedText === null) return quickTip.show(getText('chatPanel.sendTip2'))
    this.options.send(maskedText)
    this.clear()
  }

  private canSend() {
    return this.options.canSend?.() ?? true
  }

  // ---- voice

  private startRecording() {
    if (this.holdTick || !this.canSend()) return
    this.holdTick = this.belongings.eachFrame(this.tick)
    gameData.chatInfo.startVioce()
    this.isFingerOnButton = true
    this.owner.reveal(true, 'voiceView')
    this.showHint()
  }

  private tick() {
    // A second finger may have opened another page, which hides this one.
    if (!isSeen(this.owner)) this.cancel()
    else if (gameData.chatInfo.getVoiceTime() >= MAX_VOICE_SECONDS) this.finishRecording()
  }

  private followFinger(button: Node, _phase: TouchPhase, point: Readonly<Point>) {
    const { x, y, width, height } = button.getSceneBox()
    const isOnButton = point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height
    if (!this.holdTick || isOnButton === this.isFingerOnButton) return
    this.isFingerOnButton = isOnButton
    this.showHint()
  }

  /** Tells the player how to discard the recording, or that it will be discarded when he lifts his finger. */
  private showHint() {
    const hint = this.isFingerOnButton ? RECORDING_HINT : DISCARDING_HINT
    this.owner.setTexts({ 'voiceView/tipsLabel': hint.text })
    this.owner.find('voiceView/voiceIcon', QVSprite).setFrame(hint.icon)
  }

  /** Discards the recording if the player has lifted his finger outside of the button, or if the button is gone. */
  private handleTouchEnd(_button: Node, phase: TouchPhase) {
    if (phase === TouchPhase.cancelled) this.cancel()
  }

  private finishRecording() {
    const { chatInfo } = gameData
    const isLongEnough = chatInfo.getVoiceTime() >= MIN_VOICE_SECONDS
    if (!this.endHold()) return
    if (isLongEnough) return this.options.sendVoice()
    facade.tipsManager.quickTip.show('说话时间太短！')
    chatInfo.endVioce()
  }

  /** Returns whether the player was holding the voice button. */
  private endHold() {
    if (!this.holdTick) return false
    this.holdTick = this.belongings.drop(this.holdTick)
    if (!this.owner.isDisposed) this.owner.reveal(false, 'voiceView')
    return true
  }
}
