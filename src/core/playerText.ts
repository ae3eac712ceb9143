/** Carriage returns, and a letter's combining marks from the third on: a pile of them covers the lines above. */
const OVERLAPPING_CHARS = /\r|(\p{M}{2})\p{M}+/gu

/** Line breaks and all characters that are invisible but take up room. */
const BLANKS = /[\s\u0085\u115f\u1160\u2800\u3164\uffa0]+/g

/** Puts a player's text into one line. With a line break he could fake a message of somebody else. */
export function joinLines(text: string) {
  return text.replace(BLANKS, ' ')
}

/** Removes the characters with which a text could cover the lines above and below it. */
export function removeOverlappingChars(text: string) {
  return text.replace(OVERLAPPING_CHARS, '$1')
}
