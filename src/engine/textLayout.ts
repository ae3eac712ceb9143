import type { Typeface } from './Typeface'

export interface TextLine {
  letters: string[]
  width: number
}

/** Returns the width of a letter at the font size of the text. */
type LetterWidth = (letter: string) => number

/** Belongs to a Latin word or a number. A line must not break between two such characters. */
const WORD_CHARACTER = /[\w'’.,:;!?%()+\-/]/

/** Punctuation with which no line may begin. */
export const CLOSING_PUNCTUATION = /[，。、；：？！）》」』”’…·,.;:?!)]/

/** Accents, emoji parts and the like: one letter may consist of several such characters. */
const MULTI_PART_LETTER = /[\u0300-\u036f\ufe00-\ufe0f\ud800-\udfff]|\u200d/
const segmenter = typeof Intl.Segmenter === 'function' ? new Intl.Segmenter() : null

export function splitLetters(text: string) {
  if (!MULTI_PART_LETTER.test(text) || !segmenter) return Array.from(text)
  return Array.from(segmenter.segment(text), part => part.segment)
}

/** Splits a text into lines: at its line breaks, and before `maxWidth` is exceeded unless that is 0. */
export function breakLines(text: string, face: Typeface, fontSize: number, maxWidth: number): TextLine[] {
  const getWidth: LetterWidth = letter => face.widthOf(letter) * fontSize
  return text.split(/\r\n|\n|\r/).flatMap(paragraph => {
    const letters = splitLetters(paragraph)
    return maxWidth > 0 ? wrap(letters, getWidth, maxWidth) : makeLine(letters, getWidth)
  })
}

function makeLine(letters: string[], getWidth: LetterWidth): TextLine {
  let width = 0
  for (const letter of letters) width += getWidth(letter)
  return { letters, width }
}

function wrap(letters: string[], getWidth: LetterWidth, maxWidth: number) {
  const lines: TextLine[] = []
  let lineStart = 0
  let lineWidth = 0
  /** The last place at which the line may end. */
  let breakAt = 0
  for (let i = 0; i < letters.length; i++) {
    const letter = letters[i]!
    if (canBreakBefore(letter, letters[i - 1])) breakAt = i
    // A space may stick out at the end of a line, where nobody sees it.
    const isTooLong = lineWidth + getWidth(letter) > maxWidth && letter !== ' '
    if (isTooLong && i > lineStart) {
      // A word that is longer than a line is split.
      const lineEnd = breakAt > lineStart ? breakAt : i
      lines.push(makeLine(trimEnd(letters.slice(lineStart, lineEnd)), getWidth))
      lineStart = lineEnd
      lineWidth = makeLine(letters.slice(lineStart, i), getWidth).width
    }
    lineWidth += getWidth(letter)
  }
  lines.push(makeLine(letters.slice(lineStart), getWidth))
  return lines
}

function canBreakBefore(letter: string, previous = ' ') {
  const isInWord = WORD_CHARACTER.test(letter) && WORD_CHARACTER.test(previous)
  return letter !== ' ' && !isInWord && !CLOSING_PUNCTUATION.test(letter)
}

function trimEnd(letters: string[]) {
  while (letters.at(-1) === ' ') letters.pop()
  return letters
}
