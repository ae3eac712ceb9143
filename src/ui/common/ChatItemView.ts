import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import type { ChatItemInfo, VoiceMessage } from '../../features/social/ChatItemInfo'
import type { QVImageView } from '../widgets/QVImageView'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { makeBoard } from './board'
import { ChatHeadView } from './ChatHeadView'
import { quoteWords } from './markup'
import type { RichLabel } from './RichLabel'

/** Of the cell, what no bubble takes: the head and some room on the other side. */
const BUBBLE_REST = 130
/** From the cell's edge to the bubble, and from its top. */
const BUBBLE_X = 72
const BUBBLE_Y = -27
const VOICE_HEIGHT = 44
const VOICE_Y = -49
/** The largest number for which the bubble has room. */
const MOST_SECONDS = 999
const RICH_VIP_LEVEL = 5

/** Bubbles open to the left; those of the own player are mirrored or drawn for the other side. */
interface Bubble {
  frame: string
  insetX: number
  isMirrored?: boolean
}
const RICH: Bubble = { frame: 'board/ui_chatBoard2.png', insetX: 30 }
const OWN_RICH: Bubble = { ...RICH, isMirrored: true }
const TEXT: Bubble = { frame: 'board/ui_chatBoard1.png', insetX: 30 }
const OWN_TEXT: Bubble = { frame: 'board/ui_chatBoard.png', insetX: 10 }
const VOICE: Bubble = { frame: 'board/ui_voiceBoard1.png', insetX: 30 }
const OWN_VOICE: Bubble = { frame: 'board/ui_voiceBoard2.png', insetX: 10 }

/** A message with who says it. Its origin is the upper left corner; the own player's stand on the right. */
export class ChatItemView extends QVNode {
  private readonly headView = this.addOwn(new ChatHeadView())
  private chatInfo: ChatItemInfo | null = null
  private isSelf = false
  private bg: QVImageView | null = null
  private richLabel: RichLabel | null = null
  /** A voice that nobody has heard, or that did not reach the others. */
  private mark: QVSprite | null = null
  private isFail = false

  constructor(private readonly itemWidth: number) {
    super()
  }

  setCharInfo(chatInfo: ChatItemInfo) {
    const { playerInfo, message, voice } = chatInfo
    this.chatInfo = chatInfo
    this.isSelf = playerInfo.userId !== 0 && playerInfo.userId === gameData.selfPlayerInfo?.userId
    this.headView.setPlayerInfo(playerInfo)
    if (this.isSelf) this.headView.x = this.itemWidth
    if (voice) this.createVoiceView(voice, chatInfo.isDownLoad)
    else this.createChatView(playerInfo.userId === 0 ? message : quoteWords(message))
  }

  /** What the lists stack the cells by. */
  getHeight() {
    return (this.richLabel?.getHeight() ?? 30) + 48
  }

  override dispose() {
    this.chatInfo = null
    super.dispose()
  }

  private createChatView(message: string) {
    const label = facade.displayFactory.newRichLabel(this.itemWidth - BUBBLE_REST, message)
    const width = label.getTextWidth()
    this.addBubble(this.isSelf ? OWN_TEXT : TEXT, width + 24, label.getHeight() + 14, 38)
    label.setPosition(this.isSelf ? this.itemWidth - width - 89 : 89, -63)
    this.richLabel = this.addOwn(label)
  }

  private createVoiceView({ seconds, isUploaded }: VoiceMessage, isDownLoad: boolean) {
    const width = Math.min(seconds * 10 + 60, this.itemWidth - BUBBLE_REST)
    this.bg = this.addBubble(this.isSelf ? OWN_VOICE : VOICE, width + 24, VOICE_HEIGHT, 22)
    // A finger that slides over the bubble scrolls the list.
    this.bg.addListener(this, this.bgClickHandler, null, null, null, false, true)
    const flag = this.addPicture('icon/ui_voiceFlag.png', 100, VOICE_Y)
    if (this.isSelf) flag.scaleX = -1
    const time = this.addOwn(facade.displayFactory.newQVLabel(20))
    time.text = `${Math.min(seconds, MOST_SECONDS)}"`
    time.color = ColorType.white
    time.setPosition(this.fromEdge(width + 73), VOICE_Y)
    this.isFail = this.isSelf && !isUploaded
    if (this.isFail) {
      this.mark = this.addPicture('icon/ui_messageError.png', width + 112, VOICE_Y)
    } else if (!this.isSelf && !isDownLoad) {
      this.mark = this.addPicture('icon/ui_numTipIcon2.png', width + 105, -35)
      this.mark.setScale(0.5)
    }
  }

  private bgClickHandler(bubble: QVImageView) {
    if (!this.chatInfo) return
    console.log('dinaji------------', this.isFail)
    if (this.isFail) {
      bubble.setTouchEnabled(false)
      gameData.chatInfo.updateVoice(this.chatInfo, this.updateVoiceHandler, this)
      return
    }
    gameData.chatInfo.playVoice(this.chatInfo)
    this.removeMark()
  }

  /** The list may have let the cell go while the voice was on its way. */
  private updateVoiceHandler(result: boolean) {
    if (!this.chatInfo) return
    this.bg?.setTouchEnabled(true)
    if (!result) return
    this.isFail = false
    this.removeMark()
  }

  private removeMark() {
    this.mark?.dispose()
    this.mark = null
  }

  /** Where something stands that is as far from the speaker's edge. */
  private fromEdge(x: number) {
    return this.isSelf ? this.itemWidth - x : x
  }

  private addBubble(plain: Bubble, width: number, height: number, insetY: number) {
    const isRich = (this.chatInfo?.playerInfo.vipLevel ?? 0) >= RICH_VIP_LEVEL
    const rich = this.isSelf ? OWN_RICH : RICH
    const { frame, insetX, isMirrored } = isRich ? rich : plain
    const bubble = this.addOwn(makeBoard(frame, [insetX, insetY], width, height))
    bubble.setAnchorPoint(this.isSelf && !isMirrored ? 1 : 0, 1)
    if (isMirrored) bubble.scaleX = -1
    bubble.setPosition(this.fromEdge(BUBBLE_X), BUBBLE_Y)
    return bubble
  }

  private addPicture(frame: string, x: number, y: number) {
    const picture = this.addOwn(new QVSprite())
    picture.setFrame(frame)
    picture.setPosition(this.fromEdge(x), y)
    return picture
  }
}
