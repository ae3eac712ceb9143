import type { Color } from '../../../../src/engine/geometry'

export interface TextStyle {
  fontSize: number
  color: Readonly<Color>
}

const cream = { r: 241, g: 230, b: 210 }
const gold = { r: 248, g: 225, b: 160 }
const jade = { r: 127, g: 220, b: 192 }
const ink = { r: 40, g: 30, b: 20 }

/** The styles for all texts of the game. */
export const styles = {
  /** The title of a window. */
  title: { fontSize: 30, color: gold },
  /** The title of a part, captions of buttons, important values. */
  heading: { fontSize: 24, color: gold },
  /** Normal text. */
  text: { fontSize: 22, color: cream },
  /** Normal text where there is little space. */
  small: { fontSize: 20, color: cream },
  /** Names of values, hints and secondary text. */
  note: { fontSize: 20, color: jade },
  /** The increase of a value. */
  gain: { fontSize: 22, color: { r: 127, g: 255, b: 140 } },
  /** Text on parchment. */
  ink: { fontSize: 22, color: ink },
} as const satisfies Record<string, TextStyle>
