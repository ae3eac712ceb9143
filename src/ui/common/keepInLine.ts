/** The other half of some systems' line ends, and marks piled upon a letter. */
const BEYOND_THE_LINE = /\r|(\p{M}{2})\p{M}+/gu

/** What players write must not reach into the lines above and below. */
export function keepInLine(text: string) {
  return text.replace(BEYOND_THE_LINE, '$1')
}
