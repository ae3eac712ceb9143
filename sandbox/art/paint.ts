import { fileURLToPath } from 'node:url'
import { type Canvas, createCanvas, GlobalFonts, type Path2D, type SKRSContext2D } from '@napi-rs/canvas'
import { type Hue, palette, tones } from './palette'

export type Pen = SKRSContext2D
export type Paint = (pen: Pen) => void
type Size = Readonly<Record<'width' | 'height', number>>

const fontFolder = fileURLToPath(
  new URL('../../node_modules/@fontsource/ma-shan-zheng/files/', import.meta.url),
)
GlobalFonts.registerFromPath(`${fontFolder}ma-shan-zheng-chinese-simplified-400-normal.woff2`, 'Brush')
GlobalFonts.registerFromPath(`${fontFolder}ma-shan-zheng-latin-400-normal.woff2`, 'Brush Latin')

/** The font of all painted characters, the same on every machine. */
export const brushFont = (size: number) => `${size}px "Brush", "Brush Latin"`

/** Creates a canvas and paints on it. */
export function paintPicture(width: number, height: number, paint: Paint): Canvas {
  const canvas = createCanvas(width, height)
  paint(canvas.getContext('2d'))
  return canvas
}

/** Whatever `paint` sets on the pen, such as colours and positions, is undone afterwards. */
export function withSavedState(pen: Pen, paint: () => void) {
  pen.save()
  paint()
  pen.restore()
}

/** Paints something several times in a circle around the origin, each time turned a little further. */
export function paintAround(pen: Pen, count: number, paint: (index: number) => void) {
  for (let index = 0; index < count; index++) {
    paint(index)
    pen.rotate((Math.PI * 2) / count)
  }
}

/** Draws the inside of a shape. */
export function fillShape(pen: Pen, shape: Path2D, color: string | CanvasGradient) {
  pen.fillStyle = color
  pen.fill(shape)
}

/** Draws the outline of a shape. */
export function strokeShape(pen: Pen, shape: Path2D, color: string | CanvasGradient, lineWidth: number) {
  pen.strokeStyle = color
  pen.lineWidth = lineWidth
  pen.stroke(shape)
}

/** Fills the whole picture. */
export function fillPicture(pen: Pen, color: string | CanvasGradient) {
  pen.fillStyle = color
  pen.fillRect(0, 0, pen.canvas.width, pen.canvas.height)
}

/** Draws a wide dark line along the edge of a shape, and a narrower metal line on top of it. */
export function drawMetalEdge(
  pen: Pen,
  shape: Path2D,
  { rimWidth, metalWidth, hue }: { rimWidth: number; metalWidth: number; hue?: Hue },
) {
  strokeShape(pen, shape, palette.inkDeep, rimWidth)
  strokeShape(pen, shape, metalGradient(pen, hue), metalWidth)
}

export type GradientStops = readonly (readonly [at: number, color: string])[]

/** A gradient along a line. Colours without a position are spread evenly. */
export function linearGradient(
  pen: Pen,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  colors: readonly string[] | GradientStops,
) {
  return addColors(pen.createLinearGradient(x0, y0, x1, y1), colors)
}

/** A gradient from top to bottom. */
export const verticalGradient = (
  pen: Pen,
  top: number,
  bottom: number,
  colors: readonly string[] | GradientStops,
) => linearGradient(pen, 0, top, 0, bottom, colors)

/** A gradient from left to right. */
export const horizontalGradient = (
  pen: Pen,
  left: number,
  right: number,
  colors: readonly string[] | GradientStops,
) => linearGradient(pen, left, 0, right, 0, colors)

/** A gradient from the middle (x, y) outwards. It begins at the radius `inner`. */
export function radialGradient(
  pen: Pen,
  x: number,
  y: number,
  radius: number,
  colors: readonly string[] | GradientStops,
  inner = 0,
) {
  return addColors(pen.createRadialGradient(x, y, inner, x, y, radius), colors)
}

function addColors(gradient: CanvasGradient, colors: readonly string[] | GradientStops) {
  colors.forEach((entry, index) => {
    if (typeof entry === 'string') gradient.addColorStop(index / Math.max(1, colors.length - 1), entry)
    else gradient.addColorStop(entry[0], entry[1])
  })
  return gradient
}

/** The same colour with another opacity, from 0 to 1. */
export function withOpacity(color: string, opacity: number) {
  const alpha = Math.round(opacity * 255)
  return color.slice(0, 7) + alpha.toString(16).padStart(2, '0')
}

/** The same colour with several opacities, for gradients that fade. */
export const withOpacities = (color: string, ...opacities: readonly number[]) =>
  opacities.map(opacity => withOpacity(color, opacity))

export function mixColors(from: string, to: string, fraction: number) {
  const channel = (at: number) => {
    const a = Number.parseInt(from.slice(at, at + 2), 16)
    const b = Number.parseInt(to.slice(at, at + 2), 16)
    return Math.round(a + (b - a) * fraction)
      .toString(16)
      .padStart(2, '0')
  }
  return `#${channel(1)}${channel(3)}${channel(5)}`
}

/** The gradient of all metal edges: bright at the upper left, dark at the lower right. */
export function metalGradient(pen: Pen, hue: Hue = 'gold', { width, height } = pen.canvas as Size) {
  const [light, middle, dark] = tones[hue]
  return linearGradient(pen, 0, 0, width * 0.35, height, [
    [0, light],
    [0.3, middle],
    [0.55, light],
    [0.75, middle],
    [1, dark],
  ])
}

/** Draws a shape as a piece of carved metal or stone: dark rim, lit face, highlight, soft shadow. */
export function drawCarved(
  pen: Pen,
  shape: Path2D,
  {
    hue = 'gold' as Hue,
    top = 0,
    bottom = 40,
    rim = 2.4,
    shadow = 3,
    rimColor = palette.inkDeep as string,
  } = {},
) {
  const [light, middle, dark] = tones[hue]
  withSavedState(pen, () => {
    pen.lineJoin = 'round'
    if (shadow > 0) setShadow(pen, '#000000b0', shadow, shadow * 0.5)
    pen.strokeStyle = rimColor
    pen.lineWidth = rim * 2
    if (rim > 0) pen.stroke(shape)
    clearShadow(pen)
    const face = verticalGradient(pen, top, bottom, [
      [0, light],
      [0.45, mixColors(light, middle, 0.65)],
      [0.55, middle],
      [1, mixColors(middle, dark, 0.55)],
    ])
    fillShape(pen, shape, face)
    // The same outline, shifted and clipped, gives a light edge at the upper left and a dark one at the lower right.
    pen.clip(shape)
    pen.translate(0.7, 0.9)
    strokeShape(pen, shape, withOpacity('#ffffff', 0.55), 1.1)
    pen.translate(-1.5, -1.9)
    strokeShape(pen, shape, withOpacity(dark, 0.45), 1.1)
  })
}

/** Everything that is drawn afterwards casts a shadow, or glows if the colour is light. */
export function setShadow(pen: Pen, color: string, blur: number, offsetY = 0) {
  pen.shadowColor = color
  pen.shadowBlur = blur
  pen.shadowOffsetY = offsetY
}

export function clearShadow(pen: Pen) {
  pen.shadowColor = '#00000000'
}

/**
 * Writes characters in the brush font, as carved gold by default. (x, y) is the middle of the text. By default it is
 * the middle of the picture.
 */
export function writeText(
  pen: Pen,
  text: string,
  size: number,
  {
    x = pen.canvas.width / 2,
    y = pen.canvas.height / 2,
    hue = 'gold' as Hue,
    rim = 2,
    rimColor = palette.inkDeep as string,
    shadow = 3,
  } = {},
) {
  const [light, middle, dark] = tones[hue]
  withSavedState(pen, () => {
    pen.font = brushFont(size)
    pen.textAlign = 'center'
    pen.textBaseline = 'alphabetic'
    pen.lineJoin = 'round'
    const baseline = y + size * 0.34
    if (shadow > 0) setShadow(pen, '#000000b0', shadow, shadow * 0.4)
    pen.strokeStyle = rimColor
    pen.lineWidth = rim * 2
    if (rim > 0) pen.strokeText(text, x, baseline)
    clearShadow(pen)
    pen.fillStyle = verticalGradient(pen, y - size * 0.45, y + size * 0.45, [
      [0, light],
      [0.42, mixColors(light, middle, 0.5)],
      [0.58, middle],
      [1, mixColors(middle, dark, 0.5)],
    ])
    pen.fillText(text, x, baseline)
  })
}

/** A soft light around (x, y) that covers the whole picture. The last of its colours should be transparent. */
export function drawGlow(pen: Pen, x: number, y: number, radius: number, colors: readonly string[]) {
  fillPicture(pen, radialGradient(pen, x, y, radius, colors))
}

/** Paints something blurred: small at first, then enlarged. This is far cheaper than a blur filter for each stroke. */
export function paintBlurred(pen: Pen, width: number, height: number, blur: number, paint: Paint) {
  const scale = 2 / Math.max(2, blur)
  const small = paintPicture(Math.ceil(width * scale) + 2, Math.ceil(height * scale) + 2, smallPen => {
    smallPen.scale(scale, scale)
    paint(smallPen)
  })
  withSavedState(pen, () => {
    pen.imageSmoothingEnabled = true
    pen.imageSmoothingQuality = 'high'
    pen.drawImage(small, 0, 0, small.width / scale, small.height / scale)
  })
}
