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
/** The distance of the text from the row's edge on the sender's side. */
const TEXT_X = 89
const VOICE_BUBBLE_HEIGHT = 44
const VOICE_CONTENT_Y = -49
/** A voice bubble has room for three digits. */
const MAX_SHOWN_SECONDS = 999
/** From this VIP level on, players have a decorated bubble. */
const VIP_BUBBLE_LEVEL = 5

/** The picture of a speech bubble. The player's own messages stand on the right, so their tail points to the right. */
interface Bubble {
  frame: string
  /** The column of pixels that is stretched, counted from the picture's left edge. */
  insetX: number
  /** The tail in the picture points to the left, so the picture is mirrored for the player's own messages. */
  isMirrored?: boolean
}
const BUBBLES: Readonly<Record<'text' | 'voice' | 'vip', { own: Bubble; others: Bubble }>> = {
  text: {
    own: { frame: 'board/ui_chatBoard.png', insetX: 10 },
    others: { frame: 'board/ui_chatBoard1.png', insetX: 30 },
  },
  voice: {
    own: { frame: 'board/ui_voiceBoard2.png', insetX: 10 },
    others: { frame: 'board/ui_voiceBoard1.png', insetX: 30 },
  },
  vip: {
    own: { frame: 'board/ui_chatBoard2.png', insetX: 30, isMirrored: true },
    others: { frame: 'board/ui_chatBoard2.png', insetX: 30 },
  },
}
/** The row of pixels that is stretched, counted from the picture's upper edge. */
const INSET_Y = { text: 38, voice: 22 }

/**
 * A chat message with its sender. The origin is the upper left corner; the player's own messages stand on the right.
 */
export class ChatItemView extends QVNode {
  private readonly headView = this.addOwn(new ChatHeadView())
  private chatInfo: ChatItemInfo | null = null
  private isSelf = false
  private voiceBubble: QVImageView | null = null
  private richLabel: RichLabel | null = null
  /** Marks a voice message that is unheard or that failed to upload. */
  private voiceMark: QVSprite | null = null
  /** The player's own voice message failed to upload. */
  private hasUploadFailed = false

  constructor(private readonly itemWidth: number) {
    super()
  }

  /** Shows a chat message. Can only be called once. */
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
    const width = label.getTextWidth() + label.getOverhang()
    this.addBubble('text', width + 24, label.getHeight() + 14)
    label.setPosition(this.isSelf ? this.itemWidth - width - TEXT_X : TEXT_X, -63)
    this.richLabel = this.addOwn(label)
  }

  private createVoiceView({ seconds, isUploaded }: VoiceMessage, isDownLoad: boolean) {
    const bubbleWidth = Math.min(seconds * 10 + 60, this.itemWidth - MIN_FREE_WIDTH) + 24
    const bubbleEnd = BUBBLE_X + bubbleWidth
    this.voiceBubble = this.addBubble('voice', bubbleWidth, VOICE_BUBBLE_HEIGHT)
    this.voiceBubble.addListenerInList(this, this.bgClickHandler)
    const flag = this.addPicture('icon/ui_voiceFlag.png', 100, VOICE_CONTENT_Y)
    if (this.isSelf) flag.scaleX = -1
    this.addDuration(seconds, bubbleEnd - 23)
    this.hasUploadFailed = this.isSelf && !isUploaded
    const isUnheard = !this.isSelf && !isDownLoad
    if (this.hasUploadFailed) {
      this.voiceMark = this.addPicture('icon/ui_messageError.png', bubbleEnd + 16, VOICE_CONTENT_Y)
    } else if (isUnheard) {
      this.voiceMark = this.addPicture('icon/ui_numTipIcon2.png', bubbleEnd + 9, -35)
      this.voiceMark.setScale(0.5)
    }
  }

  private addDuration(seconds: number, x: number) {
    const label = this.addOwn(facade.displayFactory.newQVLabel(20))
    label.text = `${Math.min(seconds, MAX_SHOWN_SECONDS)}"`
    label.color = ColorType.white
    label.setPosition(this.mirrorIfOwn(x), VOICE_CONTENT_Y)
  }

  private bgClickHandler(bubble: QVImageView) {
    if (!this.chatInfo) return
    console.log('dinaji------------', this.hasUploadFailed)
    if (this.hasUploadFailed) {
      bubble.setTouchEnabled(false)
      gameData.chatInfo.updateVoice(this.chatInfo, this.updateVoiceHandler, this)
      return
    }
    gameData.chatInfo.playVoice(this.chatInfo)
    this.removeVoiceMark()
  }

  /** Called after a repeated upload. The row may have been disposed in the meantime. */
  private updateVoiceHandler(result: boolean) {
    if (!this.chatInfo) return
    this.voiceBubble?.setTouchEnabled(true)
    if (!result) return
    this.hasUploadFailed = false
    this.removeVoiceMark()
  }

  private removeVoiceMark() {
    this.voiceMark?.dispose()
    this.voiceMark = null
  }

  /** Measures x from the right edge in the player's own messages, and from the left edge in all others. */
  private mirrorIfOwn(x: number) {
    return this.isSelf ? this.itemWidth - x : x
  }

  private addBubble(kind: 'text' | 'voice', width: number, height: number) {
    const isVip = (this.chatInfo?.playerInfo.vipLevel ?? 0) >= VIP_BUBBLE_LEVEL
    const { own, others } = BUBBLES[isVip ? 'vip' : kind]
    const { frame, insetX, isMirrored } = this.isSelf ? own : others
    const bubble = this.addOwn(makeBoardWithInset(frame, [insetX, INSET_Y[kind]], width, height))
    const growsToLeft = this.isSelf && !isMirrored
    bubble.setAnchorPoint(growsToLeft ? 1 : 0, 1)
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
