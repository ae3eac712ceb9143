import type { Typeface } from './Typeface'

export interface TextLine {
  letters: string[]
  width: number
}

/** Where a line may end between two letters without a space: around everything that is no Latin word. */
const WORD = /[\w'’.,:;!?%()+\-/]/

/** What no line begins with. */
export const CLOSING = /[，。、；：？！）》」』”’…·,.;:?!)]/

/** What may stand on another letter, or be made of several characters. */
const COMPOSED = /[\u0300-\u036f\ufe00-\ufe0f\ud800-\udfff]|\u200d/
const segmenter = typeof Intl.Segmenter === 'function' ? new Intl.Segmenter() : null

export function splitLetters(text: string) {
  if (!COMPOSED.test(text) || !segmenter) return Array.from(text)
  return Array.from(segmenter.segment(text), part => part.segment)
}

/** Breaks a text into lines: at its own line ends, and where a width is given (not 0) at that too. */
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
  let start = 0
  let width = 0
  let breakAt = 0
  for (let i = 0; i < letters.length; i++) {
    const letter = letters[i]!
    const isFree = letter === ' ' || !WORD.test(letter) || !WORD.test(letters[i - 1] ?? ' ')
    if (isFree && letter !== ' ' && !CLOSING.test(letter)) breakAt = i
    const letterWidth = face.widthOf(letter) * fontSize
    if (width + letterWidth > maxWidth && i > start && letter !== ' ') {
      // A word that is longer than a line is broken where the line ends.
      const end = breakAt > start ? breakAt : i
      into.push(makeLine(trimEnd(letters.slice(start, end)), face, fontSize))
      start = end
      width = makeLine(letters.slice(start, i), face, fontSize).width
    }
    width += letterWidth
  }
  into.push(makeLine(letters.slice(start), face, fontSize))
}

function trimEnd(letters: string[]) {
  while (letters.at(-1) === ' ') letters.pop()
  return letters
}
