import type { Color } from '../../engine/geometry'

/** The brightness, from 0 to 1, from which a text is readable on all dark backgrounds, also on translucent ones. */
const MIN_LIGHT = 0.33
/** Colours that are darker than the backgrounds themselves are meant for text on bright paper. */
const MAX_INK_LIGHT = 0.03
const GAMMA = 2.2

/** Makes a text colour light enough for the dark backgrounds of panels. The hue stays the same. */
export function toReadableColor(color: Readonly<Color>): Readonly<Color> {
  const parts = [color.r, color.g, color.b].map(part => (part / 255) ** GAMMA) as [number, number, number]
  const light = getLight(parts)
  if (light < MAX_INK_LIGHT || light >= MIN_LIGHT) return color
  // Multiplying keeps the hue, but is only possible until the strongest part reaches 1. The rest is mixed with white.
  const factor = Math.min(MIN_LIGHT / light, 1 / Math.max(...parts))
  const whiteShare = Math.max(0, (MIN_LIGHT - light * factor) / (1 - light * factor))
  const [r, g, b] = parts.map(part =>
    Math.round(255 * (part * factor * (1 - whiteShare) + whiteShare) ** (1 / GAMMA)),
  ) as typeof parts
  return { r, g, b }
}

/** The perceived brightness of a linear colour. */
function getLight([r, g, b]: readonly [number, number, number]) {
  return 0.2126 * r + 0.7152 * g + 0.0722 * b
}
