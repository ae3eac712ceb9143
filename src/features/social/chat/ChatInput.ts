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
/** Position of the emoticon picker, x from the right edge of the window. */
const PICKER_PLACE = { fromRight: 380, y: 82 }
/** From this VIP level on fewer words are masked. */
const FREE_VIP_LEVEL = 3

const MIN_VOICE_SECONDS = 1
const MAX_VOICE_SECONDS = 10

interface Options {
  /** Receives the text that the player has written, after the word filter. */
  send(text: string): void
  /** Called when a recording is complete and should be sent. */
  sendVoice(): void
  canSend?(): boolean
}

/**
 * The input of a chat, in any layout with its widgets: text with emoticons, or a voice message that is recorded
 * while the player holds a button. The microphone is released however the hold ends.
 */
export class ChatInput implements Disposable {
  private readonly belongings = new Belongings(this)
  private readonly input: InputLabelController
  private hold: Disposable | null = null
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
    this.input.setCallBack(() => this.showButtons(false), this.updateButtons, this)
    this.belongings.own(this.input)
    this.belongings.own({ dispose: () => facade.tipsManager.hide() })
    this.belongings.own({ dispose: () => this.cancel() })
    this.belongings.follow(facade.dispatcher, EventNames.global_socketClose, this.cancel)
    owner.onPress({ sendBtn: () => this.send(), faceBtn: () => this.openFaces() })
    owner.reveal(false, 'voiceView')
    if (gameData.isCanVoice) {
      const button = owner.find('vioceBtn', QVImageView)
      button.addListener(
        this,
        this.finishRecording,
        this.startRecording,
        this.handleTouchEnd,
        this.followFinger,
      )
    }
    this.updateButtons()
  }

  /** Discards a recording that is under way. */
  cancel() {
    if (this.endHold()) gameData.chatInfo.endVioce()
  }

  /** Empties the text field. */
  clear() {
    this.input.setString('')
    this.updateButtons()
  }

  dispose() {
    this.belongings.dispose()
  }

  // ---- text

  private updateButtons() {
    this.showButtons(gameData.isCanVoice && this.input.getString() === '')
  }

  private showButtons(hasVoice: boolean) {
    this.owner.reveal(hasVoice, 'vioceBtn')
    this.owner.reveal(!hasVoice, 'sendBtn')
  }

  /** The picker stays open for several emoticons. One that would exceed the maximum length is left out. */
  private openFaces() {
    const place = { x: gameData.winWidth - PICKER_PLACE.fromRight, y: PICKER_PLACE.y }
    const addFace = (sign: string) => {
      const text = `${this.input.getString()}#${sign}`
      if (text.length > MAX_TEXT_LENGTH) return
      this.input.setString(text)
      this.updateButtons()
    }
    facade.tipsManager.showFaceTip(place, addFace, this)
  }

  private send() {
    if (!this.canSend()) return
    const text = this.input.getString()
    const { quickTip } = facade.tipsManager
    if (text === '') return quickTip.show(getText('chatPanel.sendTip1'))
    const isFree = (gameData.selfPlayerInfo?.vipLevel ?? 0) >= FREE_VIP_LEVEL
    const filtered = gameData.wordFiltersInfo?.filtChat(text, isFree) ?? null
    if (filtered === null) return quickTip.show(getText('chatPanel.sendTip2'))
    this.options.send(filtered)
    this.clear()
  }

  private canSend() {
    return this.options.canSend?.() ?? true
  }

  // ---- voice

  private startRecording() {
    if (this.hold || !this.canSend()) return
    this.hold = this.belongings.eachFrame(this.tick)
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
    const isInside = point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height
    if (!this.hold || isInside === this.isFingerOnButton) return
    this.isFingerOnButton = isInside
    this.showHint()
  }

  private showHint() {
    this.owner.setTexts({
      'voiceView/tipsLabel': this.isFingerOnButton ? '手指上滑，取消发送' : '松开手指，取消发送',
    })
    const icon = this.owner.find('voiceView/voiceIcon', QVSprite)
    icon.setFrame(`icon/ui_voiceIcon${this.isFingerOnButton ? 1 : 2}.png`)
  }

  /** The finger has left the button, or the button has disappeared. */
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

  private endHold() {
    if (!this.hold) return false
    this.hold = this.belongings.drop(this.hold)
    if (!this.owner.isDisposed) this.owner.reveal(false, 'voiceView')
    return true
  }
}
