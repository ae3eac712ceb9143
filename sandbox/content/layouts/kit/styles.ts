import type { Color } from '../../../../src/engine/geometry'

export interface TextStyle {
  fontSize: number
  color: Readonly<Color>
}

const cream = { r: 241, g: 230, b: 210 }
const gold = { r: 248, g: 225, b: 160 }
const jade = { r: 127, g: 220, b: 192 }
const ink = { r: 40, g: 30, b: 20 }

/** All texts of the game are one of these. */
export const styles = {
  /** Of a whole window. */
  title: { fontSize: 30, color: gold },
  /** Of a part of it, and what stands out in it. */
  heading: { fontSize: 24, color: gold },
  /** What is read and pressed. */
  text: { fontSize: 22, color: cream },
  /** Names of values, hints, what comes second. */
  note: { fontSize: 20, color: jade },
  /** How much more something gives. */
  gain: { fontSize: 22, color: { r: 127, g: 255, b: 140 } },
  /** On parchment. */
  ink: { fontSize: 22, color: ink },
} as const satisfies Record<string, TextStyle>
