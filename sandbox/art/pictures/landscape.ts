import { Path2D } from '@napi-rs/canvas'
import { seededRandom } from '../../seededRandom'
import {
  circle,
  fillShape,
  type GradientStops,
  horizontalGradient,
  mix,
  type Pen,
  paintBlurred,
  radialGradient,
  verticalGradient,
  withOpacity,
  withPen,
} from '../paint'

/** The colours of a landscape at a time of day. */
export interface Mood {
  sky: GradientStops
  far: string
  near: string
  mist: string
  /** The colour of the light that falls on everything from the left. */
  light: string
  moon: { x: number; y: number; radius: number; color: string }
}

export const moods = {
  dusk: {
    sky: [
      [0, '#0c2c3a'],
      [0.32, '#1f5d66'],
      [0.58, '#6fa694'],
      [0.76, '#f0cf92'],
      [1, '#f7e6bd'],
    ],
    far: '#6fa39b',
    near: '#0d2b2e',
    mist: '#f3e3bd',
    light: '#ffe9b0',
    moon: { x: 0.72, y: 0.25, radius: 74, color: '#fff6d8' },
  },
  night: {
    sky: [
      [0, '#071522'],
      [0.4, '#123a4a'],
      [0.75, '#2f6f72'],
      [1, '#8fbfa9'],
    ],
    far: '#3d7a7c',
    near: '#071a1f',
    mist: '#a9d6c4',
    light: '#d8fff0',
    moon: { x: 0.3, y: 0.24, radius: 88, color: '#f4fff6' },
  },
  dawn: {
    sky: [
      [0, '#2d3a5c'],
      [0.35, '#9a6a78'],
      [0.65, '#f0a878'],
      [1, '#fde6b8'],
    ],
    far: '#b98a86',
    near: '#2a2334',
    mist: '#fbdcb4',
    light: '#fff0c8',
    moon: { x: 0.55, y: 0.42, radius: 60, color: '#fff3d0' },
  },
  jade: {
    sky: [
      [0, '#14463f'],
      [0.45, '#3f8f7c'],
      [0.8, '#b9ddb8'],
      [1, '#f0efce'],
    ],
    far: '#7db39c',
    near: '#0e332e',
    mist: '#eef3d2',
    light: '#fdffe0',
    moon: { x: 0.22, y: 0.2, radius: 56, color: '#fffbe0' },
  },
} satisfies Record<string, Mood>

export function drawSky(pen: Pen, width: number, height: number, mood: Mood, seed: number) {
  const random = seededRandom(seed)
  pen.fillStyle = verticalGradient(pen, 0, height, mood.sky)
  pen.fillRect(0, 0, width, height)
  for (let i = 0; i < 90; i++) {
    pen.fillStyle = withOpacity('#ffffff', random() * 0.7)
    pen.fill(circle(random() * width, random() * random() * height * 0.5, random() * 1.2 + 0.2))
  }
  const { x, y, radius, color } = mood.moon
  const [cx, cy] = [x * width, y * height]
  pen.fillStyle = radialGradient(
    pen,
    cx,
    cy,
    radius * 4.5,
    [0.55, 0.3, 0.16, 0.08, 0.035, 0.01, 0].map(part => withOpacity(color, part)),
    radius * 0.8,
  )
  pen.fillRect(0, 0, width, height)
  fillShape(
    pen,
    circle(cx, cy, radius),
    radialGradient(pen, cx - radius * 0.3, cy - radius * 0.3, radius * 1.35, [
      color,
      color,
      mix(color, mood.far, 0.45),
    ]),
  )
  withPen(pen, () => {
    pen.clip(circle(cx, cy, radius))
    pen.filter = `blur(${radius / 9}px)`
    for (let i = 0; i < 9; i++) {
      pen.fillStyle = withOpacity(mood.far, 0.22)
      pen.beginPath()
      const [sx, sy] = [cx + (random() - 0.3) * radius * 1.3, cy + (random() - 0.4) * radius * 1.3]
      pen.ellipse(
        sx,
        sy,
        radius * (0.1 + random() * 0.28),
        radius * (0.08 + random() * 0.16),
        random() * 3,
        0,
        7,
      )
      pen.fill()
    }
  })
  // Long thin clouds across the sky.
  paintBlurred(pen, width, height, 7, own => {
    for (let i = 0; i < 16; i++) {
      const [sx, sy] = [random() * width, height * (0.08 + random() * 0.42)]
      own.fillStyle = withOpacity(mood.mist, 0.05 + random() * 0.13)
      own.beginPath()
      own.ellipse(sx, sy, 120 + random() * 240, 4 + random() * 9, 0, 0, 7)
      own.fill()
    }
  })
}

interface Peak {
  x: number
  top: number
  half: number
  /** Half the width of the top. A broad one can carry a house. */
  summit?: number
}

/** The outline of a steep peak: the points of its left side and of its right side, from the top down. */
function peakSides({ x, top, half, summit = half * 0.06 }: Peak, bottom: number, random: () => number) {
  const steps = 26
  const sides: [number, number][][] = [[], []]
  let [left, right] = [summit, summit]
  for (let i = 0; i <= steps; i++) {
    const part = i / steps
    const y = top + (bottom - top) * part
    // The rock has ledges: each side goes straight down for a while and then steps out.
    const reach = summit * (1 + part * 0.5) + half * 0.9 * part ** 1.35
    if (random() < 0.5) left += (reach - left) * (0.3 + random() * 0.6)
    if (random() < 0.5) right += (reach - right) * (0.3 + random() * 0.6)
    sides[0]!.push([x - left, y])
    sides[1]!.push([x + right, y + random() * 3])
  }
  return sides
}

/** A steep peak with strokes of an ink brush on its sides. Its foot disappears in mist. */
export function drawPeak(
  pen: Pen,
  peak: Peak,
  bottom: number,
  mood: Mood,
  depth: number,
  random: () => number,
) {
  const body = mix(mood.far, mood.near, depth)
  const [left, right] = peakSides(peak, bottom, random) as [[number, number][], [number, number][]]
  const outline = new Path2D()
  for (const [x, y] of [...left].reverse()) outline.lineTo(x, y)
  for (const [x, y] of right) outline.lineTo(x, y)
  outline.closePath()
  const tone = (at: number, opacity: number) => withOpacity(mix(body, mood.mist, at), opacity)
  fillShape(
    pen,
    outline,
    verticalGradient(pen, peak.top, bottom, [
      [0, tone(0.02, 1)],
      [0.45, tone(0.16, 1)],
      [0.8, tone(0.6, 0.9)],
      [1, tone(0.95, 0)],
    ]),
  )
  withPen(pen, () => {
    pen.clip(outline)
    pen.fillStyle = horizontalGradient(pen, peak.x - peak.half * 0.9, peak.x + peak.half * 0.8, [
      withOpacity(mood.light, 0.4 * (0.4 + depth)),
      withOpacity(mood.light, 0.05),
      withOpacity(mood.near, 0.3),
    ])
    // Light and shade fade out towards the mist.
    const [top, high, band] = [Math.round(peak.top), (bottom - peak.top) * 0.8, 4]
    for (let y = 0; y < high; y += band) {
      pen.globalAlpha = Math.min(1, 2 * (1 - y / high))
      pen.fillRect(peak.x - peak.half * 1.5, top + y, peak.half * 3, band)
    }
    pen.globalAlpha = 1
    pen.lineCap = 'round'
    const strokes = Math.round(60 + peak.half * 0.9)
    for (let i = 0; i < strokes; i++) drawBrushStroke(pen, peak, bottom, mood, depth, random)
  })
  // Trees on the ledges.
  for (let i = 0; i < 20 + depth * 40; i++) {
    const side = random() < 0.5 ? left : right
    const at = Math.floor(random() ** 1.6 * side.length * 0.62)
    const [x, y] = side[at]!
    const size = (1.2 + random() * 2.6) * (0.5 + depth)
    pen.fillStyle = withOpacity(mix(body, mood.near, 0.3 + random() * 0.4), 0.75 * (1 - at / side.length))
    pen.beginPath()
    pen.ellipse(x + (peak.x - x) * random() * 0.3, y - size * 0.4, size * 1.6, size, 0, 0, 7)
    pen.fill()
  }
}

function drawBrushStroke(
  pen: Pen,
  peak: Peak,
  bottom: number,
  mood: Mood,
  depth: number,
  random: () => number,
) {
  const part = random() ** 1.3
  const across = (random() * 2 - 1) * (0.2 + part * 0.8)
  let [x, y] = [peak.x + across * peak.half, peak.top + (bottom - peak.top) * part * 0.75]
  const lit = across < -0.05 && random() < 0.6
  pen.strokeStyle = withOpacity(lit ? mood.light : mood.near, (0.1 + random() * 0.22) * (1 - part * 0.9))
  pen.lineWidth = 0.7 + random() * 2.4 * (0.5 + depth)
  pen.beginPath()
  pen.moveTo(x, y)
  for (let s = 0; s < 3; s++) {
    x += (random() - 0.5) * 7 + across * 4
    y += 6 + random() * 16
    pen.lineTo(x, y)
  }
  pen.stroke()
}

interface RangeShape {
  depth: number
  tall: number
  count: number
  seed: number
  /** No peak stands between these two positions. */
  clear?: readonly [from: number, to: number]
}

export function drawMountains(pen: Pen, width: number, bottom: number, mood: Mood, shape: RangeShape) {
  const { depth, tall, count, clear } = shape
  const random = seededRandom(shape.seed)
  for (let i = 0; i < count; i++) {
    const x = ((i + 0.2 + random() * 0.6) / count) * (width + 160) - 80
    const height = tall * (0.45 + random() * 0.55)
    const half = height * (0.2 + random() * 0.22) + 26
    if (clear && x > clear[0] && x < clear[1]) continue
    drawPeak(pen, { x, top: bottom - height, half }, bottom, mood, depth, random)
  }
}

/** A bank of mist, for instance between two mountain ranges. */
export function drawMist(
  pen: Pen,
  width: number,
  y: number,
  thick: number,
  mood: Mood,
  seed: number,
  strength = 0.5,
) {
  const random = seededRandom(seed)
  paintBlurred(pen, width, y + thick * 2, thick / 4, own => {
    for (let i = 0; i < 26; i++) {
      own.fillStyle = withOpacity(mood.mist, strength * (0.25 + random() * 0.5))
      own.beginPath()
      const reach = 90 + random() * 230
      own.ellipse(
        random() * width,
        y + (random() - 0.5) * thick,
        reach,
        thick * (0.14 + random() * 0.2),
        0,
        0,
        7,
      )
      own.fill()
    }
  })
}

/** A pine with flat clouds of needles on a crooked trunk. */
export function drawPine(
  pen: Pen,
  x: number,
  y: number,
  size: number,
  lean: number,
  mood: Mood,
  seed: number,
) {
  const random = seededRandom(seed)
  const bark = mix('#3a2418', mood.near, 0.35)
  pen.lineCap = 'round'
  pen.lineJoin = 'round'
  const knots: [number, number][] = [[x, y]]
  for (let i = 0; i < 7; i++) {
    const [px, py] = knots[i]!
    knots.push([px + lean * size * (0.07 + random() * 0.13), py - size * (0.11 + random() * 0.04)])
  }
  knots.slice(1).forEach(([kx, ky], i) => {
    const [px, py] = knots[i]!
    for (const [color, width, shift] of [
      [bark, 0.062, 0],
      [withOpacity(mood.light, 0.28), 0.014, -0.014],
    ] as const) {
      pen.strokeStyle = color
      pen.lineWidth = size * width * (1 - i / 9)
      pen.beginPath()
      pen.moveTo(px + size * shift, py)
      pen.lineTo(kx + size * shift, ky)
      pen.stroke()
    }
  })
  const pads: [number, number, number][] = []
  knots.slice(3).forEach(([kx, ky], i) => {
    for (const side of [-1, 1]) {
      const reach = size * (0.15 + random() * 0.2) * (1 - i * 0.12)
      const [bx, by] = [kx + side * reach, ky - size * (0.01 + random() * 0.05)]
      pen.strokeStyle = bark
      pen.lineWidth = size * 0.02
      pen.beginPath()
      pen.moveTo(kx, ky)
      pen.quadraticCurveTo(kx + side * reach * 0.5, ky + size * 0.035, bx, by)
      pen.stroke()
      pads.push([bx, by, size * (0.13 + random() * 0.06)])
      pads.push([kx + side * reach * 0.45, ky - size * 0.03, size * 0.1])
    }
  })
  const [tx, ty] = knots.at(-1)!
  pads.push([tx, ty, size * 0.15])
  for (const [px, py, reach] of pads) drawNeedles(pen, px, py, reach, mood, random)
  for (let i = -3; i <= 3; i++)
    drawGrass(pen, x + i * size * 0.016, y + size * 0.035, size * 0.075, mood, random)
}

/** A flat cushion of needles, dark below and lit at the upper left. */
function drawNeedles(pen: Pen, x: number, y: number, reach: number, mood: Mood, random: () => number) {
  const deep = mix('#12382c', mood.near, 0.35)
  const lit = mix('#74b98a', mood.light, 0.3)
  for (let i = 0; i < 190; i++) {
    const part = i / 190
    const across = random() * 2 - 1
    const bow = Math.sqrt(Math.max(0, 1 - across * across))
    const nx = x + across * reach
    const ny = y - part * reach * 0.55 * bow + reach * 0.06
    const light = part * (0.75 - across * 0.3) + (random() - 0.5) * 0.25
    pen.strokeStyle = mix(deep, lit, Math.min(1, Math.max(0, light)))
    pen.lineWidth = Math.max(0.8, reach * 0.028)
    pen.beginPath()
    pen.moveTo(nx, ny)
    pen.lineTo(
      nx + across * reach * 0.1 + (random() - 0.5) * reach * 0.12,
      ny - reach * (0.08 + random() * 0.08),
    )
    pen.stroke()
  }
}

/** A tuft of grass. */
export function drawGrass(pen: Pen, x: number, y: number, reach: number, mood: Mood, random: () => number) {
  for (let i = 0; i < 9; i++) {
    const lean = (random() - 0.5) * reach
    pen.strokeStyle = mix(mix('#1d4a38', mood.near, 0.4), mix('#8fc79a', mood.light, 0.3), random() * 0.7)
    pen.lineWidth = 0.8 + random() * 1.4
    pen.beginPath()
    pen.moveTo(x + lean * 0.3, y + 4)
    pen.quadraticCurveTo(x + lean * 0.5, y - reach * 0.4, x + lean, y - reach * (0.4 + random() * 0.6))
    pen.stroke()
  }
}

/** A flying crane. */
export function drawCrane(pen: Pen, x: number, y: number, size: number, tilt = 0) {
  withPen(pen, () => {
    pen.translate(x, y)
    pen.rotate(tilt)
    pen.scale(size / 40, size / 40)
    pen.lineCap = 'round'
    pen.fillStyle = '#fdfcf2'
    pen.beginPath()
    pen.moveTo(-9, 1)
    pen.quadraticCurveTo(-14, -15, -30, -21)
    pen.quadraticCurveTo(-9, -19, 3, -3)
    pen.quadraticCurveTo(14, -20, 34, -17)
    pen.quadraticCurveTo(16, -10, 10, 2)
    pen.quadraticCurveTo(0, 6, -9, 1)
    pen.fill()
    pen.strokeStyle = '#1b2a2c'
    pen.lineWidth = 2
    pen.beginPath()
    pen.moveTo(-30, -21)
    pen.lineTo(-21, -17)
    pen.moveTo(34, -17)
    pen.lineTo(25, -14)
    pen.stroke()
    pen.strokeStyle = '#fdfcf2'
    pen.lineWidth = 2.2
    pen.beginPath()
    pen.moveTo(8, 1)
    pen.quadraticCurveTo(17, 4, 24, -2)
    pen.stroke()
    pen.strokeStyle = '#2a2f30'
    pen.lineWidth = 1.3
    pen.beginPath()
    pen.moveTo(24, -2)
    pen.lineTo(31, -3)
    pen.moveTo(-9, 1)
    pen.lineTo(-24, 6)
    pen.stroke()
    fillShape(pen, circle(24, -3, 1.5), '#c8402c')
  })
}

export function drawPetals(pen: Pen, width: number, height: number, count: number, seed: number) {
  const random = seededRandom(seed)
  for (let i = 0; i < count; i++) {
    withPen(pen, () => {
      pen.translate(random() * width, random() * height)
      pen.rotate(random() * 6)
      const size = 2 + random() * 5
      pen.fillStyle = withOpacity(random() < 0.5 ? '#ffd3cf' : '#ff9f98', 0.5 + random() * 0.5)
      pen.beginPath()
      pen.ellipse(0, 0, size, size * 0.5, 0, 0, 7)
      pen.fill()
    })
  }
}
