import { fileURLToPath } from 'node:url'
import { type Canvas, createCanvas, GlobalFonts, Path2D, type SKRSContext2D } from '@napi-rs/canvas'
import { type Hue, palette, tones } from './palette'

export type Pen = SKRSContext2D
export type Paint = (pen: Pen) => void

const fontFolder = fileURLToPath(
  new URL('../../node_modules/@fontsource/ma-shan-zheng/files/', import.meta.url),
)
GlobalFonts.registerFromPath(`${fontFolder}ma-shan-zheng-chinese-simplified-400-normal.woff2`, 'Brush')
GlobalFonts.registerFromPath(`${fontFolder}ma-shan-zheng-latin-400-normal.woff2`, 'Brush Latin')

/** The font of all painted characters, the same on every machine. */
export const brushFont = (size: number) => `${size}px "Brush", "Brush Latin"`

/** Creates a canvas and paints on it. */
export function picture(width: number, height: number, paint: Paint): Canvas {
  const canvas = createCanvas(width, height)
  paint(canvas.getContext('2d'))
  return canvas
}

/** Whatever `paint` sets on the pen, such as colours and positions, is undone afterwards. */
export function withPen(pen: Pen, paint: () => void) {
  pen.save()
  paint()
  pen.restore()
}

export function roundRect(x: number, y: number, width: number, height: number, radius: number) {
  const path = new Path2D()
  path.roundRect(x, y, width, height, radius)
  return path
}

export function circle(x: number, y: number, radius: number) {
  const path = new Path2D()
  path.arc(x, y, radius, 0, Math.PI * 2)
  return path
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
  return withColors(pen.createLinearGradient(x0, y0, x1, y1), colors)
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
  return withColors(pen.createRadialGradient(x, y, inner, x, y, radius), colors)
}

function withColors(gradient: CanvasGradient, colors: readonly string[] | GradientStops) {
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

export function mix(from: string, to: string, part: number) {
  const channel = (at: number) => {
    const a = Number.parseInt(from.slice(at, at + 2), 16)
    const b = Number.parseInt(to.slice(at, at + 2), 16)
    return Math.round(a + (b - a) * part)
      .toString(16)
      .padStart(2, '0')
  }
  return `#${channel(1)}${channel(3)}${channel(5)}`
}

/** The gradient of all metal edges: bright at the upper left, dark at the lower right. */
export function metalGradient(pen: Pen, width: number, height: number, hue: Hue = 'gold') {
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
export function carve(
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
  withPen(pen, () => {
    pen.lineJoin = 'round'
    if (shadow > 0) {
      pen.shadowColor = '#000000b0'
      pen.shadowBlur = shadow
      pen.shadowOffsetY = shadow * 0.5
    }
    pen.strokeStyle = rimColor
    pen.lineWidth = rim * 2
    if (rim > 0) pen.stroke(shape)
    pen.shadowColor = '#00000000'
    pen.fillStyle = linearGradient(pen, 0, top, 0, bottom, [
      [0, light],
      [0.45, mix(light, middle, 0.65)],
      [0.55, middle],
      [1, mix(middle, dark, 0.55)],
    ])
    pen.fill(shape)
    pen.clip(shape)
    pen.translate(0.7, 0.9)
    pen.strokeStyle = withOpacity('#ffffff', 0.55)
    pen.lineWidth = 1.1
    pen.stroke(shape)
    pen.translate(-1.5, -1.9)
    pen.strokeStyle = withOpacity(dark, 0.45)
    pen.stroke(shape)
  })
}

/** Writes characters in the brush font around the middle (x, y), as carved gold by default. */
export function write(
  pen: Pen,
  text: string,
  x: number,
  y: number,
  size: number,
  { hue = 'gold' as Hue, rim = 2, rimColor = palette.inkDeep as string, shadow = 3, font = '' } = {},
) {
  const [light, middle, dark] = tones[hue]
  withPen(pen, () => {
    pen.font = font || brushFont(size)
    pen.textAlign = 'center'
    pen.textBaseline = 'alphabetic'
    pen.lineJoin = 'round'
    const baseline = y + size * 0.34
    if (shadow > 0) {
      pen.shadowColor = '#000000b0'
      pen.shadowBlur = shadow
      pen.shadowOffsetY = shadow * 0.4
    }
    pen.strokeStyle = rimColor
    pen.lineWidth = rim * 2
    if (rim > 0) pen.strokeText(text, x, baseline)
    pen.shadowColor = '#00000000'
    pen.fillStyle = linearGradient(pen, 0, y - size * 0.45, 0, y + size * 0.45, [
      [0, light],
      [0.42, mix(light, middle, 0.5)],
      [0.58, middle],
      [1, mix(middle, dark, 0.5)],
    ])
    pen.fillText(text, x, baseline)
  })
}

/** Paints something blurred: small at first, then enlarged. This is far cheaper than a blur filter for each stroke. */
export function paintBlurred(pen: Pen, width: number, height: number, blur: number, paint: Paint) {
  const scale = 2 / Math.max(2, blur)
  const small = picture(Math.ceil(width * scale) + 2, Math.ceil(height * scale) + 2, own => {
    own.scale(scale, scale)
    paint(own)
  })
  withPen(pen, () => {
    pen.imageSmoothingEnabled = true
    pen.imageSmoothingQuality = 'high'
    pen.drawImage(small, 0, 0, small.width / scale, small.height / scale)
  })
}
