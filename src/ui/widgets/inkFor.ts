import type { Color } from '../../engine/geometry'

/** The light, from 0 to 1, with which a text is read on all dark boards, also on those that are half clear. */
const LEAST_LIGHT = 0.33
/** What is darker than the boards themselves is meant for paper. */
const PAPER_INK = 0.03
const GAMMA = 2.2

/** What letters of a colour are written with: the game's dark colours are the same hue, lighter. */
export function inkFor(color: Readonly<Color>): Readonly<Color> {
  const parts = [color.r, color.g, color.b].map(part => (part / 255) ** GAMMA) as [number, number, number]
  const light = lightOf(parts)
  if (light < PAPER_INK || light >= LEAST_LIGHT) return color
  // Stronger as far as the strongest part goes, and for the rest towards white.
  const growth = Math.min(LEAST_LIGHT / light, 1 / Math.max(...parts))
  const white = Math.max(0, (LEAST_LIGHT - light * growth) / (1 - light * growth))
  const [r, g, b] = parts.map(part =>
    Math.round(255 * (part * growth * (1 - white) + white) ** (1 / GAMMA)),
  ) as typeof parts
  return { r, g, b }
}

/** As the eye weighs it. */
function lightOf([r, g, b]: readonly [number, number, number]) {
  return 0.2126 * r + 0.7152 * g + 0.0722 * b
}
