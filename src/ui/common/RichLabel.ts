import { keepInLine } from '../../core/keepInLine'
import { facade, gameData } from '../../core/roots'
import { ChannelType } from '../../data/ChannelType'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import type { Color } from '../../engine/geometry'
import type { Alignment } from '../../engine/Label'
import type { Node } from '../../engine/Node'
import { CLOSING, splitLetters } from '../../engine/textLayout'
import type { ChatItemInfo } from '../../features/social/ChatItemInfo'
import { QVNode } from '../widgets/QVNode'
import { QVSprite } from '../widgets/QVSprite'
import { FaceIcon } from './FaceIcon'
import { quoteName, quoteWords, readMarkup } from './markup'
import { getPlayerTag } from './playerTag'

export const LINE_HEIGHT = 30
const FACE_WIDTH = 30
const FACE_SCALE = 1.2
/** Narrow letters take the room of a digit, so that numbers below each other stand in columns. */
const LEAST_LETTER_WIDTH = 12
/** Signs that no line begins with may stand so far beyond the end of theirs; they fill only a part of their square. */
const HANG = 40

/**
 * A text with colours, faces and pictures, wrapped letter by letter. It gets its text once. Its origin is the lower
 * left corner of the first line; the others lie below.
 */
export class RichLabel extends QVNode {
  private content = ''
  private textColor: Readonly<Color> = ColorType.system
  private textWidth = 0

  // Where the next piece goes.
  private penX = 0
  private penY = 0
  private hasEnded = false
  private lastLine: Node[] = []

  constructor(
    private readonly totalWidth = 100,
    private readonly align: Alignment = 0,
  ) {
    super()
  }

  /** Before the text is set. */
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
    for (const segment of readMarkup(keepInLine(content))) {
      if (segment.kind === 'text') this.addText(segment.text, segment.color ?? this.textColor)
      else if (segment.kind === 'face') this.addFace(segment.sign)
      else if (segment.kind === 'picture') this.addPicture(segment.frame)
      else this.fillLine()
    }
    this.alignLastLine()
  }

  /** Who says it, and what he says. */
  setCharInfo({ playerInfo, channel, message, voice }: ChatItemInfo) {
    if (channel === ChannelType.systemNotice) this.setTextColor(ColorType.red)
    const { userId, career, nick } = playerInfo
    let line = ''
    let words = message
    if (userId !== 0) {
      const tag = getPlayerTag(playerInfo)
      if (career > 0) line += `{9$901$0$icon/ui_careerIcon${career}.png$0$0$0$0}`
      if (tag) line += `[${ColorType.orangeStr}]${tag}[-]`
      line += `[0xFFF100]${quoteName(nick)}[-]: `
      words = quoteWords(message)
    }
    this.setString(line + (voice ? `[${ColorType.lightGreenStr}]发来一条语音消息[-]` : words))
  }

  /** Of the widest line; a text of several lines takes the whole width. */
  getTextWidth() {
    return this.textWidth
  }

  getHeight() {
    return this.content ? LINE_HEIGHT - this.penY : 0
  }

  private addText(text: string, color: Readonly<Color>) {
    const label = facade.testRichText
    let run = ''
    let runWidth = 0
    const finishRun = () => {
      if (run) this.place(this.makeLabel(run, color), runWidth)
      run = ''
      runWidth = 0
    }
    for (const letter of splitLetters(text)) {
      label.text = letter
      const width = Math.max(LEAST_LETTER_WIDTH, label.width)
      const lineEnd = this.totalWidth + (CLOSING.test(letter) ? HANG : 0)
      if (this.hasEnded || this.penX + runWidth + width > lineEnd) {
        finishRun()
        this.startLine()
      }
      run += letter
      runWidth += width
    }
    finishRun()
  }

  private makeLabel(text: string, color: Readonly<Color>) {
    const label = facade.displayFactory.newQVLabel()
    label.text = text
    label.color = color
    label.setAnchorPoint(0, 0)
    return label
  }

  /** A sign that is no face leaves its room empty. */
  private addFace(sign: string) {
    this.makeRoom(FACE_WIDTH)
    const icon = new FaceIcon(FACE_SCALE)
    const frames = gameData.faceInfo.faceList[CommonStaticType.faceSignList.indexOf(sign)]
    if (frames) icon.setFaceData(frames)
    this.place(icon, FACE_WIDTH)
  }

  /** Players can name any picture: none is larger than its line. */
  private addPicture(frame: string) {
    const picture = new QVSprite()
    picture.setFrame(frame)
    picture.setAnchorPoint(0, 0)
    const scale = Math.min(1, LINE_HEIGHT / picture.height, this.totalWidth / picture.width)
    picture.setScale(scale)
    this.makeRoom(picture.width * scale)
    this.place(picture, picture.width * scale)
  }

  /** What comes next begins a new line. */
  private fillLine() {
    this.penX = this.textWidth = this.totalWidth
    this.hasEnded = true
  }

  private makeRoom(width: number) {
    if (this.penX + width > this.totalWidth) this.startLine()
  }

  private startLine() {
    this.penX = 0
    this.penY -= LINE_HEIGHT
    this.hasEnded = false
    this.textWidth = this.totalWidth
    this.lastLine = []
  }

  private place(piece: Node & { dispose(): void }, width: number) {
    this.addOwn(piece).setPosition(this.penX, this.penY)
    this.lastLine.push(piece)
    this.penX += width
    this.textWidth = Math.max(this.textWidth, Math.min(this.penX, this.totalWidth))
  }

  /** A single line is placed by who shows the label. */
  private alignLastLine() {
    if (this.penY === 0) return
    const shift = ((this.totalWidth - this.penX) * this.align) / 2
    for (const piece of this.lastLine) piece.x += shift
  }
}
