/** The other half of some systems' line ends, and marks piled upon a letter. */
const BEYOND_THE_LINE = /\r|(\p{M}{2})\p{M}+/gu

/** Line ends, and whatever else shows nothing but takes room. */
const GAPS = /[\s\u0085\u115f\u1160\u2800\u3164\uffa0]+/g

/** A player's own words are one paragraph without gaps: in a line of its own anybody could seem to speak. */
export function joinLines(text: string) {
  return text.replace(GAPS, ' ')
}

/** What players write must not reach into the lines above and below. */
export function keepInLine(text: string) {
  return text.replace(BEYOND_THE_LINE, '$1')
}
