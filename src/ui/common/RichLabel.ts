import { removeOverlappingChars } from '../../core/playerText'
import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Color } from '../../engine/geometry'
import type { Alignment } from '../../engine/Label'
import type { Node } from '../../engine/Node'
import { CLOSING_PUNCTUATION, splitLetters } from '../../engine/textLayout'
import type { BasePlayerInfo } from '../../features/player/BasePlayerInfo'
import type { ChatItemInfo } from '../../features/social/ChatItemInfo'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { FaceIcon } from './FaceIcon'
import { colored, pictureLink, quoteName, quoteWords, readMarkup } from './markup'
import { getPlayerTag } from './playerTag'

export const LINE_HEIGHT = 30
const EMOJI_WIDTH = 30
const EMOJI_SCALE = 1.2
const SENDER_COLOR = '0xFFF100'
/** Narrow letters are as wide as a digit, so that numbers in consecutive lines are aligned. */
const MIN_LETTER_WIDTH = 12
/** A closing punctuation mark may stand this far beyond the right edge, since it must not begin a new line. */
const MAX_OVERHANG = 40

/**
 * A text with colours, emojis and pictures, which can wrap between any two letters. The text can only be set once. The
 * origin is the lower left corner of the first line.
 */
export class RichLabel extends QVNode {
  private content = ''
  private textColor: Readonly<Color> = ColorType.system
  private textWidth = 0
  private overhang = 0

  // Position of the next label, emoji or picture
  private penX = 0
  private penY = 0
  private isLineFull = false
  /** The pieces of the current line. */
  private currentLine: Node[] = []

  constructor(
    private readonly totalWidth = 100,
    private readonly align: Alignment = 0,
  ) {
    super()
  }

  /** Must be called before the text is set. */
  setTextColor(color: Readonly<Color>) {
    this.textColor = color
  }

  setString(content: string) {
    if (this.content) {
      console.log('RichLabel暂不支持重设文本，请删掉重新创建')
      return
    }
    if (!content) {
      console.log('RichLabel不支持空文本内容')
      return
    }
    this.content = content
    for (const segment of readMarkup(removeOverlappingChars(content))) {
      if (segment.kind === 'text') this.addText(segment.text, segment.color ?? this.textColor)
      else if (segment.kind === 'face') this.addFace(segment.sign)
      else if (segment.kind === 'picture') this.addPicture(segment.frame)
      else this.endLine()
    }
    this.alignLastLine()
  }

  /** Shows a chat message with its sender. */
  setCharInfo({ playerInfo, channel, message, voice }: ChatItemInfo) {
    if (channel === ChannelType.systemNotice) this.setTextColor(ColorType.red)
    const isFromPlayer = playerInfo.userId !== 0
    const sender = isFromPlayer ? describeSender(playerInfo) : ''
    const words = isFromPlayer ? quoteWords(message) : message
    this.setString(sender + (voice ? colored(ColorType.lightGreenStr, '发来一条语音消息') : words))
  }

  /** The width of a single line. A text of several lines has the full width of the label. */
  getTextWidth() {
    return this.textWidth
  }

  /** How far closing punctuation marks reach beyond the right edge. */
  getOverhang() {
    return this.overhang
  }

  getHeight() {
    return this.content ? LINE_HEIGHT - this.penY : 0
  }

  /** Adds a label for each line of the text. Each letter is measured, to find the line breaks. */
  private addText(text: string, color: Readonly<Color>) {
    const measuringLabel = facade.testRichText
    let lineText = ''
    let lineWidth = 0
    const finishLabel = () => {
      if (lineText) this.placePiece(this.makeLabel(lineText, color), lineWidth)
      lineText = ''
      lineWidth = 0
    }
    for (const letter of splitLetters(text)) {
      measuringLabel.text = letter
      const width = Math.max(MIN_LETTER_WIDTH, measuringLabel.width)
      const lineEnd = this.totalWidth + (CLOSING_PUNCTUATION.test(letter) ? MAX_OVERHANG : 0)
      if (this.isLineFull || this.penX + lineWidth + width > lineEnd) {
        finishLabel()
        this.startLine()
      }
      lineText += letter
      lineWidth += width
    }
    finishLabel()
  }

  private makeLabel(text: string, color: Readonly<Color>) {
    const label = facade.displayFactory.newQVLabel()
    label.text = text
    label.color = color
    label.setAnchorPoint(0, 0)
    return label
  }

  /** An unknown emoji leaves a gap. */
  private addFace(sign: string) {
    this.wrapIfTooWide(EMOJI_WIDTH)
    const icon = new FaceIcon(EMOJI_SCALE)
    const frames = gameData.faceInfo.faceList[CommonStaticType.faceSignList.indexOf(sign)]
    if (frames) icon.setFaceData(frames)
    this.placePiece(icon, EMOJI_WIDTH)
  }

  /** Players can insert any picture by its name, so each is scaled down to the height of a line. */
  private addPicture(frame: string) {
    const picture = new QVSprite()
    picture.setFrame(frame)
    picture.setAnchorPoint(0, 0)
    const scale = Math.min(1, LINE_HEIGHT / picture.height, this.totalWidth / picture.width)
    picture.setScale(scale)
    this.wrapIfTooWide(picture.width * scale)
    this.placePiece(picture, picture.width * scale)
  }

  /** Ends the line. The next one is only started when more text follows. */
  private endLine() {
    this.penX = this.textWidth = this.totalWidth
    this.isLineFull = true
  }

  private wrapIfTooWide(width: number) {
    if (this.penX + width > this.totalWidth) this.startLine()
  }

  private startLine() {
    this.penX = 0
    this.penY -= LINE_HEIGHT
    this.isLineFull = false
    this.textWidth = this.totalWidth
    this.currentLine = []
  }

  private placePiece(piece: Node & { dispose(): void }, width: number) {
    this.addOwn(piece).setPosition(this.penX, this.penY)
    this.currentLine.push(piece)
    this.penX += width
    this.textWidth = Math.max(this.textWidth, Math.min(this.penX, this.totalWidth))
    this.overhang = Math.max(this.overhang, this.penX - this.totalWidth)
  }

  /** A single line is not aligned: its owner centres the label by `getTextWidth`. */
  private alignLastLine() {
    if (this.penY === 0) return
    const shift = ((this.totalWidth - this.penX) * this.align) / 2
    for (const piece of this.currentLine) piece.x += shift
  }
}

/** The start of a chat line: the sender's career icon, tag and name. */
function describeSender(sender: BasePlayerInfo) {
  const { career, nick } = sender
  const icon = career > 0 ? pictureLink(`icon/ui_careerIcon${career}.png`) : ''
  const tag = getPlayerTag(sender)
  const coloredTag = tag ? colored(ColorType.orangeStr, tag) : ''
  return `${icon}${coloredTag}${colored(SENDER_COLOR, quoteName(nick))}: `
}
