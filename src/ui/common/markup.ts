import { joinLines } from '../../core/keepInLine'
import { facade } from '../../core/roots'
import { ColorType } from '../../data/ColorType'
import { CommonStaticType } from '../../data/CommonStaticType'
import { TriggerInfo } from '../../data/TriggerInfo'
import type { Color } from '../../engine/geometry'

/** What a rich text is made of. A text without a colour is shown in the label's. */
export type Segment =
  | { kind: 'text'; text: string; color?: Readonly<Color> }
  | { kind: 'face'; sign: string }
  | { kind: 'picture'; frame: string }
  | { kind: 'break' }

/** The type of a link that is no link but a picture. */
const PICTURE_LINK = 9

const { triggerPattern, colorPattern, facePattern, enterPattern } = CommonStaticType
const TOKENS = new RegExp(
  [triggerPattern, colorPattern, facePattern, enterPattern].map(({ source }) => source).join('|'),
  'g',
)

/** Where a link or a colour begins, and where a colour ends. */
const MARKS = /\{(?=\d+\$)|\[(?=0x\w{6}\]|-\])/g
const FACES = /#(?=[a-z]{2})/g
/** The same signs, which mean nothing. */
const PLAIN_SIGNS: Readonly<Record<string, string>> = { '{': '｛', '[': '［', '#': '＃' }

const makePlain = (sign: string) => PLAIN_SIGNS[sign]!

/** What a player says, to stand in a rich text: faces are his, but in the game's colours anybody could speak for it. */
export function quoteWords(words: string) {
  return joinLines(words).replace(MARKS, makePlain)
}

/** The name of a player or of something that players have named, to stand in a rich text. */
export function quoteName(name: string) {
  return name.replace(MARKS, makePlain).replace(FACES, makePlain)
}

const COLOR_START = '[0x'.length
const SPAN_START = '[0xRRGGBB]'.length
const SPAN_END = '[-]'.length

/**
 * Reads the markup of rich texts: links "{type$action$group$text$…}", colours "[0xRRGGBB]text[-]", faces "#aa" and
 * line ends. A colour may hold faces, links and line ends; nothing else stands in anything.
 */
export function readMarkup(content: string, color?: Readonly<Color>): Segment[] {
  const segments: Segment[] = []
  let cursor = 0
  for (const { 0: token, index } of content.matchAll(TOKENS)) {
    addText(content.slice(cursor, index), color, segments)
    cursor = index + token.length
    if (token === '\n') segments.push({ kind: 'break' })
    else if (token[0] === '#') segments.push({ kind: 'face', sign: token.slice(1) })
    else if (token[0] === '{') readLink(token, color, segments)
    else segments.push(...readMarkup(token.slice(SPAN_START, -SPAN_END), readColor(token) ?? color))
  }
  addText(content.slice(cursor), color, segments)
  return segments
}

/** Players write texts too: what looks like a link and is none is shown as it stands. */
function readLink(token: string, color: Readonly<Color> | undefined, into: Segment[]) {
  let text = token
  try {
    const { type, descript } = new TriggerInfo().initWithString(token.slice(1, -1))
    if (type === PICTURE_LINK) {
      into.push({ kind: 'picture', frame: descript })
      return
    }
    text = descript
  } catch (error) {
    facade.doPrintError(error)
  }
  text.split('\n').forEach((line, i) => {
    if (i > 0) into.push({ kind: 'break' })
    addText(line, color, into)
  })
}

/** The pattern also lets letters through that are no digits of a colour. */
function readColor(token: string) {
  const color = ColorType.stringToColor3b(token.slice(COLOR_START))
  return Number.isNaN(color.r + color.g + color.b) ? undefined : color
}

function addText(text: string, color: Readonly<Color> | undefined, into: Segment[]) {
  if (text !== '') into.push({ kind: 'text', text, color })
}
