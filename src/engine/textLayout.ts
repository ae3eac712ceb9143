import type { Typeface } from './Typeface'

export interface TextLine {
  letters: string[]
  width: number
}

/** Belongs to a Latin word or a number. A line must not break between two such characters. */
const WORD_CHARACTER = /[\w'’.,:;!?%()+\-/]/

/** Punctuation with which no line may begin. */
export const CLOSING = /[，。、；：？！）》」』”’…·,.;:?!)]/

/** Accents, emoji parts and the like: one letter may consist of several such characters. */
const MULTI_PART_LETTER = /[\u0300-\u036f\ufe00-\ufe0f\ud800-\udfff]|\u200d/
const segmenter = typeof Intl.Segmenter === 'function' ? new Intl.Segmenter() : null

export function splitLetters(text: string) {
  if (!MULTI_PART_LETTER.test(text) || !segmenter) return Array.from(text)
  return Array.from(segmenter.segment(text), part => part.segment)
}

/** Splits a text into lines: at its line breaks, and before `maxWidth` is exceeded unless that is 0. */
export function breakLines(text: string, face: Typeface, fontSize: number, maxWidth: number): TextLine[] {
  const lines: TextLine[] = []
  for (const paragraph of text.split(/\r\n|\n|\r/)) {
    const letters = splitLetters(paragraph)
    if (maxWidth > 0) wrap(letters, face, fontSize, maxWidth, lines)
    else lines.push(makeLine(letters, face, fontSize))
  }
  return lines
}

function makeLine(letters: string[], face: Typeface, fontSize: number): TextLine {
  let width = 0
  for (const letter of letters) width += face.widthOf(letter) * fontSize
  return { letters, width }
}

function wrap(letters: string[], face: Typeface, fontSize: number, maxWidth: number, into: TextLine[]) {
  let lineStart = 0
  let lineWidth = 0
  /** The last place at which the line may end. */
  let breakAt = 0
  for (let i = 0; i < letters.length; i++) {
    const letter = letters[i]!
    const isInWord = WORD_CHARACTER.test(letter) && WORD_CHARACTER.test(letters[i - 1] ?? ' ')
    if (letter !== ' ' && !isInWord && !CLOSING.test(letter)) breakAt = i
    const letterWidth = face.widthOf(letter) * fontSize
    if (lineWidth + letterWidth > maxWidth && i > lineStart && letter !== ' ') {
      // A word that is longer than a line is split.
      const lineEnd = breakAt > lineStart ? breakAt : i
      into.push(makeLine(trimEnd(letters.slice(lineStart, lineEnd)), face, fontSize))
      lineStart = lineEnd
      lineWidth = makeLine(letters.slice(lineStart, i), face, fontSize).width
    }
    lineWidth += letterWidth
  }
  into.push(makeLine(letters.slice(lineStart), face, fontSize))
}

function trimEnd(letters: string[]) {
  while (letters.at(-1) === ' ') letters.pop()
  return letters
}
