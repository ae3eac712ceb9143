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

/** In letters. */
const LONGEST_TEXT = 30
const FONT_SIZE = 20
/** Where the faces open, from the right edge of the window. */
const FACES = { fromRight: 380, y: 82 }
/** From this VIP level on some words are free. */
const FREE_VIP_LEVEL = 3

/** In seconds. */
const SHORTEST_VOICE = 1
const LONGEST_VOICE = 10

interface Options {
  /** What the player has written, without what nobody may read. */
  send(text: string): void
  /** What he has said is to be sent. */
  sendVoice(): void
  canSend?(): boolean
}

/**
 * The line in which a player answers, in any layout with its widgets: a text with faces, or his voice, for which he
 * holds a button. However the hold ends, the microphone is given back.
 */
export class ChatInput implements Disposable {
  private readonly belongings = new Belongings(this)
  private readonly input: InputLabelController
  private hold: Disposable | null = null
  private isInside = true

  constructor(
    private readonly owner: QVNode,
    private readonly options: Options,
  ) {
    const field = owner.find('labelLayer')
    const size = field.getContentSize()
    this.input = new InputLabelController({ x: 0, y: size.height / 2 }, size, field, LONGEST_TEXT, FONT_SIZE)
    this.input.setCallBack(() => this.showButtons(false), this.update, this)
    this.belongings.own(this.input)
    this.belongings.own({ dispose: () => facade.tipsManager.hide() })
    this.belongings.own({ dispose: () => this.cancel() })
    this.belongings.follow(facade.dispatcher, EventNames.global_socketClose, this.cancel)
    owner.onPress({ sendBtn: () => this.send(), faceBtn: () => this.openFaces() })
    owner.reveal(false, 'voiceView')
    if (gameData.isCanVoice) {
      const button = owner.find('vioceBtn', QVImageView)
      button.addListener(this, this.letGo, this.press, this.leave, this.move)
    }
    this.update()
  }

  /** Nobody hears what was said. */
  cancel() {
    if (this.endHold()) gameData.chatInfo.endVioce()
  }

  /** Nobody reads what was written. */
  clear() {
    this.input.setString('')
    this.update()
  }

  dispose() {
    this.belongings.dispose()
  }

  // ---- writing

  private update() {
    this.showButtons(gameData.isCanVoice && this.input.getString() === '')
  }

  private showButtons(hasVoice: boolean) {
    this.owner.reveal(hasVoice, 'vioceBtn')
    this.owner.reveal(!hasVoice, 'sendBtn')
  }

  /** The faces stay open, so that several can be picked. A face that would be cut is left out. */
  private openFaces() {
    const place = { x: gameData.winWidth - FACES.fromRight, y: FACES.y }
    const addFace = (sign: string) => {
      const text = `${this.input.getString()}#${sign}`
      if (text.length > LONGEST_TEXT) return
      this.input.setString(text)
      this.update()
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

  // ---- speaking

  private press() {
    if (this.hold || !this.canSend()) return
    this.hold = this.belongings.eachFrame(this.tick)
    gameData.chatInfo.startVioce()
    this.isInside = true
    this.owner.reveal(true, 'voiceView')
    this.showHint()
  }

  private tick() {
    // A second finger may have turned to another page.
    if (!isSeen(this.owner)) this.cancel()
    else if (gameData.chatInfo.getVoiceTime() >= LONGEST_VOICE) this.letGo()
  }

  private move(button: Node, _phase: TouchPhase, point: Readonly<Point>) {
    const { x, y, width, height } = button.getSceneBox()
    const isInside = point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height
    if (!this.hold || isInside === this.isInside) return
    this.isInside = isInside
    this.showHint()
  }

  private showHint() {
    this.owner.setTexts({
      'voiceView/tipsLabel': this.isInside ? '手指上滑，取消发送' : '松开手指，取消发送',
    })
    const icon = this.owner.find('voiceView/voiceIcon', QVSprite)
    icon.setFrame(`icon/ui_voiceIcon${this.isInside ? 1 : 2}.png`)
  }

  /** The finger has slid away, or the button has gone from under it. */
  private leave(_button: Node, phase: TouchPhase) {
    if (phase === TouchPhase.cancelled) this.cancel()
  }

  private letGo() {
    const { chatInfo } = gameData
    const isLongEnough = chatInfo.getVoiceTime() >= SHORTEST_VOICE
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
