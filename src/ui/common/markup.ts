import { joinLines } from '../../core/playerText'
import { facade } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { TriggerInfo } from '../../data/TriggerInfo'
import type { Color } from '../../engine/geometry'

/** A part of a rich text. Text without a colour gets that of the label. */
export type Segment =
  | { kind: 'text'; text: string; color?: Readonly<Color> }
  | { kind: 'face'; sign: string }
  | { kind: 'picture'; frame: string }
  | { kind: 'break' }

/** Links of this type insert a picture. */
const PICTURE_LINK_TYPE = 9

const { triggerPattern, colorPattern, facePattern, enterPattern } = CommonStaticType
const MARKUP = new RegExp(
  [triggerPattern, colorPattern, facePattern, enterPattern].map(({ source }) => source).join('|'),
  'g',
)

export const colored = (color: string, text: string) => `[${color}]${text}[-]`

/** A link that inserts a picture into a rich text. */
export const pictureLink = (frame: string) => `{${PICTURE_LINK_TYPE}$901$0$${frame}$0$0$0$0}`

/** The first character of links, of colours, and of the end of a colour. */
const MARKUP_STARTS = /\{(?=\d+\$)|\[(?=0x\w{6}\]|-\])/g
const EMOJI_STARTS = /#(?=[a-z]{2})/g
/** Full-width characters look almost the same, but have no meaning in markup. */
const FULL_WIDTH_SIGNS: Readonly<Record<string, string>> = { '{': '｛', '[': '［', '#': '＃' }

const toFullWidth = (sign: string) => FULL_WIDTH_SIGNS[sign]!

/**
 * Makes the text of a player safe inside a rich text. Emojis are allowed, but colours, pictures and line breaks are
 * not: with them a player could imitate messages of the game.
 */
export function quoteWords(words: string) {
  return joinLines(words).replace(MARKUP_STARTS, toFullWidth)
}

/** Makes the name of a player, or a name given by players, safe inside a rich text. */
export function quoteName(name: string) {
  return name.replace(MARKUP_STARTS, toFullWidth).replace(EMOJI_STARTS, toFullWidth)
}

const COLOR_CODE_START = '[0x'.length
const COLOR_TAG_LENGTH = '[0xRRGGBB]'.length
const END_TAG_LENGTH = '[-]'.length

/**
 * Parses the markup of rich texts: links "{type$action$group$text$…}", colours "[0xRRGGBB]text[-]", emojis "#aa" and
 * line breaks. Coloured text can contain emojis, links and line breaks. Nothing else can be nested.
 */
export function readMarkup(content: string, color?: Readonly<Color>): Segment[] {
  const segments: Segment[] = []
  let cursor = 0
  for (const { 0: token, index } of content.matchAll(MARKUP)) {
    pushText(content.slice(cursor, index), color, segments)
    cursor = index + token.length
    if (token === '\n') {
      segments.push({ kind: 'break' })
    } else if (token.startsWith('#')) {
      segments.push({ kind: 'face', sign: token.slice(1) })
    } else if (token.startsWith('{')) {
      readLink(token, color, segments)
    } else {
      const coloredContent = token.slice(COLOR_TAG_LENGTH, -END_TAG_LENGTH)
      segments.push(...readMarkup(coloredContent, readColor(token) ?? color))
    }
  }
  pushText(content.slice(cursor), color, segments)
  return segments
}

/** Players can write texts that look like a link but are invalid. These are shown unchanged. */
function readLink(token: string, color: Readonly<Color> | undefined, into: Segment[]) {
  let text = token
  try {
    const { type, descript } = new TriggerInfo().initWithString(token.slice(1, -1))
    if (type === PICTURE_LINK_TYPE) {
      into.push({ kind: 'picture', frame: descript })
      return
    }
    text = descript
  } catch (error) {
    facade.doPrintError(error)
  }
  text.split('\n').forEach((line, i) => {
    if (i > 0) into.push({ kind: 'break' })
    pushText(line, color, into)
  })
}

/** The pattern also matches letters that are no hexadecimal digits; then there is no colour. */
function readColor(token: string) {
  const color = ColorType.stringToColor3b(token.slice(COLOR_CODE_START))
  return Number.isNaN(color.r + color.g + color.b) ? undefined : color
}

function pushText(text: string, color: Readonly<Color> | undefined, into: Segment[]) {
  if (text !== '') into.push({ kind: 'text', text, color })
}
