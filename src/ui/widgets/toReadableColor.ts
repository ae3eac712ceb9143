import type { Color } from '../../engine/geometry'

/** The brightness, from 0 to 1, from which a text is readable on all dark backgrounds, also on translucent ones. */
const MIN_BRIGHTNESS = 0.33
/** Colours that are darker than the backgrounds themselves are meant for text on bright paper. */
const MAX_INK_BRIGHTNESS = 0.03
const GAMMA = 2.2

/** Makes a text colour light enough for the dark backgrounds of panels. The hue stays the same. */
export function toReadableColor(color: Readonly<Color>): Readonly<Color> {
  // Light can only be added up in linear colours, whose channels go from 0 to 1.
  const linear = mapChannels(color, channel => (channel / 255) ** GAMMA)
  const brightness = getBrightness(linear)
  const isInk = brightness < MAX_INK_BRIGHTNESS
  if (isInk || brightness >= MIN_BRIGHTNESS) return color
  return mapChannels(lighten(linear, brightness), channel => Math.round(255 * channel ** (1 / GAMMA)))
}

/** Raises the brightness of a linear colour to `MIN_BRIGHTNESS`. */
function lighten(color: Readonly<Color>, brightness: number) {
  // Multiplying keeps the hue, but is only possible until the strongest channel reaches 1. The rest is white.
  const factor = Math.min(MIN_BRIGHTNESS / brightness, 1 / Math.max(color.r, color.g, color.b))
  const multiplied = brightness * factor
  const whiteShare = Math.max(0, (MIN_BRIGHTNESS - multiplied) / (1 - multiplied))
  return mapChannels(color, channel => channel * factor * (1 - whiteShare) + whiteShare)
}

/** The perceived brightness of a linear colour. */
function getBrightness({ r, g, b }: Readonly<Color>) {
  return 0.2126 * r + 0.7152 * g + 0.0722 * b
}

function mapChannels({ r, g, b }: Readonly<Color>, convert: (channel: number) => number): Color {
  return { r: convert(r), g: convert(g), b: convert(b) }
}
