/** The other half of some systems' line ends, and marks piled upon a letter. */
const BEYOND_THE_LINE = /\r|(\p{M}{2})\p{M}+/gu

const LINE_ENDS = /[\r\n\u0085\u2028\u2029]+/g

/** A player's own words are one paragraph: in a line of its own anybody could seem to speak. */
export function joinLines(text: string) {
  return text.replace(LINE_ENDS, ' ')
}

/** What players write must not reach into the lines above and below. */
export function keepInLine(text: string) {
  return text.replace(BEYOND_THE_LINE, '$1')
}
