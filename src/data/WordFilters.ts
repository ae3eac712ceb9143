import { EventDispatcher } from '../core/EventDispatcher'
import { facade } from '../core/roots'
import type { ByteArray } from '../net/ByteArray'

/** The file has this many lists of words that are forbidden in chat. */
const CHAT_LIST_COUNT = 5
/** Names and chat messages with this many digits or numerals can be refused: they could contain contact data. */
const MIN_REFUSED_NUMERALS = 4
const NUMERALS = new Set('0123456789零一二三四五六七八九十壹贰叁肆伍陆柒捌玖拾０１２３４５６７８９')
const CARET = '^'.charCodeAt(0)
/** Whitespace and characters that show nothing. */
const INVISIBLE_CHARS = /[\s\p{DI}\u2800]/gu

type CodeRange = readonly [low: number, high: number]

/** Checks names and chat messages for forbidden words and characters, and masks forbidden words in chat. */
export class WordFilters extends EventDispatcher {
  private _nameFilters: string[] = []
  private _chatFilters: string[] = []
  private _charCodeFilters: CodeRange[] = []
  /** Forbidden in chat for players who are not VIP. */
  private _vipChatFilters: string[] = []
  /** A chat message with one of these words is not sent. */
  private _cantChatFilters: string[] = []
  private _fenghaoList: string[] = [] // words that the server blocks; empty until it sends them

  private chatPatterns: RegExp[] = []
  private nonVipPatterns: RegExp[] = []

  initData(datas: ByteArray) {
    const _unused = datas.readInt()
    this._nameFilters = toWords(datas.readIntString(), ',')
    this._chatFilters = Array.from({ length: CHAT_LIST_COUNT }, () =>
      toWords(datas.readIntString(), ','),
    ).flat()
    this._charCodeFilters = datas.readIntString().split(',').map(toCodeRange)
    this._vipChatFilters = toWords(datas.readIntString(), ',')
    this._cantChatFilters = toWords(datas.readIntString(), ',')
    this._fenghaoList = []
    this.chatPatterns = this._chatFilters.map(toPattern)
    this.nonVipPatterns = this._vipChatFilters.map(toPattern)
  }

  /** The width of a text: Chinese characters count twice. */
  getStringLen(str: string) {
    let length = str.length
    for (let i = 0; i < str.length; i++) {
      const code = str.charCodeAt(i)
      if (code > 127 || code === CARET) length++
    }
    return length
  }

  /** Whether a text has fewer than `MIN_REFUSED_NUMERALS` digits and numerals. */
  checkNumber(content: string) {
    return [...content].filter(char => NUMERALS.has(char)).length < MIN_REFUSED_NUMERALS
  }

  /**
   * Whether a name is allowed. Also finds forbidden words that are split by blanks or written in full-width letters. A
   * name without visible characters is refused.
   */
  checkName(name: string) {
    const isAllowed = (text: string) =>
      text !== '' && this.checkNumber(text) && !includesAny(text, this._nameFilters) && this.checkChat(text)
    const spellings = [name, name.normalize('NFKC')]
    return spellings.every(text => isAllowed(text) && isAllowed(text.replace(INVISIBLE_CHARS, '')))
  }

  checkChat(chat: string, isVip = false) {
    return (
      !includesAny(chat, this._chatFilters) &&
      this.areCharactersAllowed(chat) &&
      (isVip || !includesAny(chat, this._vipChatFilters)) &&
      this.checkCanSend(chat)
    )
  }

  /**
   * Removes blanks and masks forbidden words with "*". Blanks go first, because they could split a forbidden word.
   * Returns null if the text contains a forbidden character.
   */
  filtChat(chat: string, isVip = false) {
    let text = chat.replace(/[\n ]/g, '')
    if (!this.areCharactersAllowed(text)) return null
    for (const pattern of this.chatPatterns) text = text.replace(pattern, '*')
    if (isVip) return text
    for (const pattern of this.nonVipPatterns) text = text.replace(pattern, '*')
    return text
  }

  /** Whether a character code is allowed. */
  checkWord(code: number) {
    return !this._charCodeFilters.some(([low, high]) => code >= low && code <= high)
  }

  checkCanSend(content: string) {
    return !includesAny(content, this._cantChatFilters)
  }

  /** Sets the words that the server blocks. An empty text changes nothing. */
  setFenghaoData(str: string) {
    console.log('----------服务器更新数据', str)
    if (str !== '') this._fenghaoList = toWords(str, '|||')
  }

  /** Whether a text is free of the words that the server blocks. If not, the attempt is reported to the server. */
  CanSendWithFenghao(content: string) {
    if (!includesAny(content, this._fenghaoList)) return true
    facade.accountMessageSender.sendChatFilt()
    return false
  }

  private areCharactersAllowed(text: string) {
    for (let i = 0; i < text.length; i++) if (!this.checkWord(text.charCodeAt(i))) return false
    return true
  }
}

/** Leaves out empty words, because every text would contain them. */
function toWords(text: string, separator: string) {
  return text.split(separator).filter(word => word !== '')
}

function includesAny(text: string, words: readonly string[]) {
  return words.some(word => text.includes(word))
}

/** Reads a character code ("8238") or a range of codes ("9-11"). An entry that is not a number matches no character. */
function toCodeRange(entry: string): CodeRange {
  const [low, high = low] = entry.split('-').map(Number)
  return [low!, high!]
}

/**
 * Uses a word as a regular expression. If it is not a valid one, or if it also matches an empty text, the word is
 * matched literally.
 */
function toPattern(word: string) {
  try {
    const pattern = new RegExp(word, 'g')
    if (!''.match(pattern)) return pattern
  } catch {}
  return new RegExp(word.replace(/[$()*+.?[\\\]^{|}]/g, '\\$&'), 'g')
}
