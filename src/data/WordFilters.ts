import { EventDispatcher } from '../core/EventDispatcher'
import { facade } from '../core/roots'
import type { ByteArray } from '../net/ByteArray'

const CHAT_LIST_COUNT = 5
/** A name or text with so many numerals could hold an address. */
const TOO_MANY_NUMBERS = 4
const NUMBER_SIGNS = new Set('0123456789零一二三四五六七八九十壹贰叁肆伍陆柒捌玖拾０１２３４５６７８９')
const CARET = 94
/** All that nobody sees in a text. */
const BLANKS = /[\s\p{DI}\u2800]/gu

type CodeRange = readonly [low: number, high: number]

/** Says which names and chat texts may be used, and masks what may not be read. */
export class WordFilters extends EventDispatcher {
  private _nameFilters: string[] = []
  private _chatFilters: string[] = []
  private _charCodeFilters: CodeRange[] = []
  private _vipChatFilters: string[] = []
  private _cantChatFilters: string[] = []
  /** Blocked by the server. */
  private _fenghaoList: string[] = []

  private chatPatterns: RegExp[] = []
  private vipPatterns: RegExp[] = []

  initData(datas: ByteArray) {
    datas.readInt()
    this._nameFilters = toWords(datas.readIntString(), ',')
    this._chatFilters = Array.from({ length: CHAT_LIST_COUNT }, () =>
      toWords(datas.readIntString(), ','),
    ).flat()
    this._charCodeFilters = datas.readIntString().split(',').map(toCodeRange)
    this._vipChatFilters = toWords(datas.readIntString(), ',')
    this._cantChatFilters = toWords(datas.readIntString(), ',')
    this._fenghaoList = []
    this.chatPatterns = this._chatFilters.map(toPattern)
    this.vipPatterns = this._vipChatFilters.map(toPattern)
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

  checkNumber(content: string) {
    return [...content].filter(sign => NUMBER_SIGNS.has(sign)).length < TOO_MANY_NUMBERS
  }

  /** No word hides between blanks or in letters that only look different, and blanks alone are no name. */
  checkName(name: string) {
    const isAllowed = (text: string) =>
      text !== '' && this.checkNumber(text) && !holdsAny(text, this._nameFilters) && this.checkChat(text)
    const spellings = [name, name.normalize('NFKC')]
    return spellings.every(text => isAllowed(text) && isAllowed(text.replace(BLANKS, '')))
  }

  checkChat(chat: string, isVip = false) {
    return (
      !holdsAny(chat, this._chatFilters) &&
      this.checkSigns(chat) &&
      (isVip || !holdsAny(chat, this._vipChatFilters)) &&
      this.checkCanSend(chat)
    )
  }

  /**
   * The text without blanks and with masked words, so that no word hides between blanks. Nothing for a text with a
   * forbidden character.
   */
  filtChat(chat: string, isVip = false) {
    let text = chat.replace(/[\n ]/g, '')
    if (!this.checkSigns(text)) return null
    for (const pattern of this.chatPatterns) text = text.replace(pattern, '*')
    if (isVip) return text
    for (const pattern of this.vipPatterns) text = text.replace(pattern, '*')
    return text
  }

  checkWord(code: number) {
    return !this._charCodeFilters.some(([low, high]) => code >= low && code <= high)
  }

  checkCanSend(content: string) {
    return !holdsAny(content, this._cantChatFilters)
  }

  /** An empty text leaves the earlier words in force. */
  setFenghaoData(str: string) {
    console.log('----------服务器更新数据', str)
    if (str !== '') this._fenghaoList = toWords(str, '|||')
  }

  /** The server is told who tries to say what it has blocked. */
  CanSendWithFenghao(content: string) {
    if (!holdsAny(content, this._fenghaoList)) return true
    facade.accountMessageSender.sendChatFilt()
    return false
  }

  private checkSigns(text: string) {
    for (let i = 0; i < text.length; i++) if (!this.checkWord(text.charCodeAt(i))) return false
    return true
  }
}

/** Every text contains the empty word, so a separator too many must not make one. */
function toWords(text: string, separator: string) {
  return text.split(separator).filter(word => word !== '')
}

function holdsAny(text: string, words: readonly string[]) {
  return words.some(word => text.includes(word))
}

/** One code, or two with "-" between them. What is no number forbids nothing. */
function toCodeRange(entry: string): CodeRange {
  const [low, high = low] = entry.split('-').map(Number)
  return [low!, high!]
}

/** A word that is no valid pattern, or one that matches nothing at all, is taken as it is written. */
function toPattern(word: string) {
  try {
    const pattern = new RegExp(word, 'g')
    if (!''.match(pattern)) return pattern
  } catch {}
  return new RegExp(word.replace(/[$()*+.?[\\\]^{|}]/g, '\\$&'), 'g')
}
