import { facade, gameData } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import type { ChatItemInfo, VoiceMessage } from '../../features/social/ChatItemInfo'
import type { QVImageView } from '../widgets/QVImageView'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { makeBoardWithInset } from './board'
import { ChatHeadView } from './ChatHeadView'
import { quoteWords } from './markup'
import type { RichLabel } from './RichLabel'

/** The part of the row that a bubble leaves free, for the portrait and a margin on the other side. */
const MIN_FREE_WIDTH = 130
// Position of the bubble, from the row's upper left corner
const BUBBLE_X = 72
const BUBBLE_Y = -27
const VOICE_HEIGHT = 44
const VOICE_Y = -49
/** A voice bubble has room for three digits. */
const MAX_SHOWN_SECONDS = 999
/** From this VIP level on, players have a decorated bubble. */
const VIP_BUBBLE_LEVEL = 5

/**
 * The picture of a speech bubble. Its tail points to the left. The player's own messages stand on the right, so
 * their bubble is mirrored or has a picture of its own.
 */
interface Bubble {
  frame: string
  /** The column of pixels that is stretched, from the left. */
  insetX: number
  isMirrored?: boolean
}
const VIP_BUBBLE: Bubble = { frame: 'board/ui_chatBoard2.png', insetX: 30 }
const OWN_VIP_BUBBLE: Bubble = { ...VIP_BUBBLE, isMirrored: true }
const TEXT_BUBBLE: Bubble = { frame: 'board/ui_chatBoard1.png', insetX: 30 }
const OWN_TEXT_BUBBLE: Bubble = { frame: 'board/ui_chatBoard.png', insetX: 10 }
const VOICE_BUBBLE: Bubble = { frame: 'board/ui_voiceBoard1.png', insetX: 30 }
const OWN_VOICE_BUBBLE: Bubble = { frame: 'board/ui_voiceBoard2.png', insetX: 10 }

/**
 * A chat message with its sender. The origin is the upper left corner; the player's own messages stand on the right.
 */
export class ChatItemView extends QVNode {
  private readonly headView = this.addOwn(new ChatHeadView())
  private chatInfo: ChatItemInfo | null = null
  private isSelf = false
  private bg: QVImageView | null = null
  private richLabel: RichLabel | null = null
  /** Marks a voice message that is unheard or that failed to upload. */
  private mark: QVSprite | null = null
  /** The player's own voice message failed to upload. */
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

  /** The height that the row takes in a chat list. */
  getHeight() {
    return (this.richLabel?.getHeight() ?? 30) + 48
  }

  override dispose() {
    this.chatInfo = null
    super.dispose()
  }

  private createChatView(message: string) {
    const label = facade.displayFactory.newRichLabel(this.itemWidth - MIN_FREE_WIDTH, message)
    const width = label.getTextWidth()
    this.addBubble(this.isSelf ? OWN_TEXT_BUBBLE : TEXT_BUBBLE, width + 24, label.getHeight() + 14, 38)
    label.setPosition(this.isSelf ? this.itemWidth - width - 89 : 89, -63)
    this.richLabel = this.addOwn(label)
  }

  private createVoiceView({ seconds, isUploaded }: VoiceMessage, isDownLoad: boolean) {
    const width = Math.min(seconds * 10 + 60, this.itemWidth - MIN_FREE_WIDTH)
    this.bg = this.addBubble(this.isSelf ? OWN_VOICE_BUBBLE : VOICE_BUBBLE, width + 24, VOICE_HEIGHT, 22)
    this.bg.addListenerInList(this, this.bgClickHandler)
    const flag = this.addPicture('icon/ui_voiceFlag.png', 100, VOICE_Y)
    if (this.isSelf) flag.scaleX = -1
    const time = this.addOwn(facade.displayFactory.newQVLabel(20))
    time.text = `${Math.min(seconds, MAX_SHOWN_SECONDS)}"`
    time.color = ColorType.white
    time.setPosition(this.mirrorIfOwn(width + 73), VOICE_Y)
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

  /** Called after a repeated upload. The row may have been disposed in the meantime. */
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

  /** Measures x from the right edge in the player's own messages, and from the left edge in all others. */
  private mirrorIfOwn(x: number) {
    return this.isSelf ? this.itemWidth - x : x
  }

  private addBubble(plain: Bubble, width: number, height: number, insetY: number) {
    const isRich = (this.chatInfo?.playerInfo.vipLevel ?? 0) >= VIP_BUBBLE_LEVEL
    const rich = this.isSelf ? OWN_VIP_BUBBLE : VIP_BUBBLE
    const { frame, insetX, isMirrored } = isRich ? rich : plain
    const bubble = this.addOwn(makeBoardWithInset(frame, [insetX, insetY], width, height))
    bubble.setAnchorPoint(this.isSelf && !isMirrored ? 1 : 0, 1)
    if (isMirrored) bubble.scaleX = -1
    bubble.setPosition(this.mirrorIfOwn(BUBBLE_X), BUBBLE_Y)
    return bubble
  }

  private addPicture(frame: string, x: number, y: number) {
    const picture = this.addOwn(new QVSprite())
    picture.setFrame(frame)
    picture.setPosition(this.mirrorIfOwn(x), y)
    return picture
  }
}
