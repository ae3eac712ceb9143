import { seededRandom } from '../../seededRandom'
import {
  fillShape,
  type Pen,
  paintAround,
  radialGradient,
  strokeShape,
  withOpacity,
  withSavedState,
} from '../paint'
import { circle, line, type Point, polygon, sparkle, star } from '../shapes'

/** The colours of a light, from its middle to its edge. */
export type Light = readonly [heart: string, body: string, edge: string]

export const lights = {
  gold: ['#fffbe0', '#ffd24a', '#f08a1e'],
  white: ['#ffffff', '#e8f6ff', '#9fc4e8'],
  jade: ['#f0fff6', '#7ff0c4', '#1fa882'],
  blue: ['#f0fbff', '#6fc8ff', '#2a6fe0'],
  purple: ['#fbf0ff', '#c88cff', '#7a2fe0'],
  orange: ['#fff6e0', '#ff9a3c', '#e0401e'],
  petal: ['#fff4f6', '#ffabc4', '#f0568a'],
  frost: ['#ffffff', '#b4ecff', '#3f9ff0'],
  thunder: ['#ffffff', '#d4b4ff', '#7f4cff'],
} as const satisfies Record<string, Light>

export const FULL_TURN = Math.PI * 2

/** The size and the opacity of a layer of light, as factors. */
type Layer = readonly [size: number, opacity: number]

/** Lights are painted in three layers: a wide and weak one first, a narrow and bright one last. */
type Layers = readonly [edge: Layer, body: Layer, heart: Layer]

const RING_LAYERS: Layers = [
  [3.2, 0.22],
  [1.8, 0.5],
  [0.7, 0.95],
]
const STREAK_LAYERS: Layers = [
  [2.6, 0.3],
  [1.5, 0.6],
  [0.6, 1],
]
const FLAME_LAYERS: Layers = [
  [1, 0.75],
  [0.68, 0.9],
  [0.36, 1],
]
const CRESCENT_LAYERS: Layers = [
  [1, 0.35],
  [0.62, 0.65],
  [0.26, 1],
]

/** The size and the colour of each layer of a light. */
function layersOf([heart, body, edge]: Light, strength: number, layers: Layers) {
  return [edge, body, heart].map((color, index) => {
    const [size, opacity] = layers[index]!
    return { size, color: withOpacity(color, opacity * strength) }
  })
}

/** Where a light is, and how strongly it shines, from 0 to 1. */
interface Place {
  x: number
  y: number
  strength?: number
}

/** A ball of light with a soft edge. */
export function drawOrb(
  pen: Pen,
  [heart, body, edge]: Light,
  { x, y, strength = 1, radius }: Place & { radius: number },
) {
  if (radius <= 0 || strength <= 0) return
  const glow = radialGradient(pen, x, y, radius, [
    [0, withOpacity(heart, strength)],
    [0.25, withOpacity(body, strength * 0.85)],
    [0.6, withOpacity(edge, strength * 0.32)],
    [1, withOpacity(edge, 0)],
  ])
  fillShape(pen, circle(x, y, radius), glow)
}

/** A small star of light. */
export function drawSpark(pen: Pen, light: Light, { x, y, strength = 1, size }: Place & { size: number }) {
  if (size <= 0.3 || strength <= 0) return
  const [heart, body] = light
  drawOrb(pen, [heart, body, body], { x, y, radius: size * 1.5, strength: strength * 0.5 })
  fillShape(pen, sparkle(x, y, size), withOpacity(heart, strength))
}

interface Ring extends Place {
  radius: number
  lineWidth: number
  /** The ring's height as a fraction of its width. Below 1 the ring lies on the ground. */
  heightRatio?: number
}

export function drawRing(pen: Pen, light: Light, ring: Ring) {
  const { x, y, strength = 1, radius, lineWidth, heightRatio = 1 } = ring
  if (radius <= 0 || strength <= 0) return
  withSavedState(pen, () => {
    pen.translate(x, y)
    pen.scale(1, heightRatio)
    for (const { size, color } of layersOf(light, strength, RING_LAYERS))
      strokeShape(pen, circle(0, 0, radius), color, lineWidth * size)
  })
}

interface Streak {
  from: Point
  to: Point
  width: number
  strength?: number
}

/** A streak of light that is widest in its middle. */
export function drawStreak(pen: Pen, light: Light, { from, to, width, strength = 1 }: Streak) {
  const [fromX, fromY] = from
  const [toX, toY] = to
  const length = Math.hypot(toX - fromX, toY - fromY) || 1
  // A vector of length 1 from the streak to its side.
  const sideX = -(toY - fromY) / length
  const sideY = (toX - fromX) / length
  const middleX = (fromX + toX) / 2
  const middleY = (fromY + toY) / 2
  for (const { size, color } of layersOf(light, strength, STREAK_LAYERS)) {
    const half = (width * size) / 2
    pen.fillStyle = color
    pen.beginPath()
    pen.moveTo(fromX, fromY)
    pen.quadraticCurveTo(middleX + sideX * half, middleY + sideY * half, toX, toY)
    pen.quadraticCurveTo(middleX - sideX * half, middleY - sideY * half, fromX, fromY)
    pen.fill()
  }
}

interface Burst {
  x: number
  y: number
  /** How far the sparks fly. */
  reach: number
  count: number
  /** How far the burst has come, from 0 to 1. */
  progress: number
  seed?: number
  /** How far the sparks fall, as a fraction of `reach`. A negative number lets them rise. */
  fall?: number
}

/** Sparks that fly out from a point, fall and fade. */
export function drawBurst(pen: Pen, light: Light, burst: Burst) {
  const { x, y, reach, count, progress, seed = 1, fall = 0.2 } = burst
  const random = seededRandom(seed)
  const fallen = fall * reach * progress * progress
  for (let i = 0; i < count; i++) {
    const angle = random() * FULL_TURN
    const speed = 0.45 + random() * 0.55
    const distance = reach * speed * (1 - (1 - progress) ** 2)
    drawSpark(pen, light, {
      x: x + Math.cos(angle) * distance,
      y: y + Math.sin(angle) * distance * 0.8 + fallen,
      size: (2 + random() * 5) * (1 - progress),
      strength: 1 - progress * 0.6,
    })
  }
}

interface Flame extends Place {
  width: number
  height: number
  /** How far the tip of the flame is to the right of its foot, which is at (x, y). */
  lean: number
}

export function drawFlame(pen: Pen, light: Light, { x, y, width, height, lean, strength = 1 }: Flame) {
  for (const { size, color } of layersOf(light, strength, FLAME_LAYERS)) {
    const half = (width * size) / 2
    const tall = height * size
    pen.fillStyle = color
    pen.beginPath()
    pen.moveTo(x - half, y - tall * 0.16)
    pen.quadraticCurveTo(x - half * 1.1, y - tall * 0.5, x + lean * size, y - tall)
    pen.quadraticCurveTo(x + half * 1.2, y - tall * 0.45, x + half, y - tall * 0.16)
    pen.quadraticCurveTo(x, y + tall * 0.1, x - half, y - tall * 0.16)
    pen.fill()
  }
}

interface Fire extends Place {
  width: number
  height: number
  progress: number
}

/** Five flickering flames side by side, the highest in the middle at (x, y). */
export function drawFire(pen: Pen, light: Light, { x, y, width, height, progress, strength }: Fire) {
  for (let i = -2; i <= 2; i++) {
    const flicker = 0.72 + 0.28 * Math.sin(progress * FULL_TURN + i * 1.9)
    drawFlame(pen, light, {
      x: x + i * width * 0.2,
      y,
      width: width * 0.44,
      height: height * (1 - Math.abs(i) * 0.2) * flicker,
      lean: Math.sin(progress * FULL_TURN * 2 + i) * width * 0.12,
      strength,
    })
  }
}

interface Lightning {
  from: Point
  to: Point
  lineWidth: number
  /** Each seed gives another path. */
  seed: number
  strength?: number
}

export function drawLightning(
  pen: Pen,
  light: Light,
  { from, to, lineWidth, seed, strength = 1 }: Lightning,
) {
  const path = line(from, ...jaggedPoints(from, to, seed), to)
  pen.lineJoin = pen.lineCap = 'round'
  for (const { size, color } of layersOf(light, strength, [
    [4.4, 0.24],
    [2.1, 0.6],
    [0.9, 1],
  ]))
    strokeShape(pen, path, color, lineWidth * size)
}

/** Points between two others, each a little off the straight line. */
function jaggedPoints([fromX, fromY]: Point, [toX, toY]: Point, seed: number) {
  const random = seededRandom(seed)
  const length = Math.hypot(toX - fromX, toY - fromY)
  const steps = 7
  return Array.from({ length: steps - 1 }, (_, index): Point => {
    const fraction = (index + 1) / steps
    const aside = (random() - 0.5) * length * 0.24
    return [
      fromX + (toX - fromX) * fraction + (aside * (toY - fromY)) / length,
      fromY + (toY - fromY) * fraction - (aside * (toX - fromX)) / length,
    ]
  })
}

interface Crescent extends Place {
  radius: number
  /** The angles at which the crescent begins and ends, in radians: 0 is on the right, and angles grow clockwise. */
  fromAngle: number
  toAngle: number
  /** How thick the crescent is in its middle. */
  thickness: number
}

/** The trail of a weapon in the air: a crescent from one angle to another. */
export function drawCrescent(pen: Pen, light: Light, crescent: Crescent) {
  const { x, y, radius, fromAngle, toAngle, thickness, strength = 1 } = crescent
  const steps = 26
  const fractions = Array.from({ length: steps + 1 }, (_, i) => i / steps)
  const pointAt = (fraction: number, distance: number): Point => {
    const angle = fromAngle + (toAngle - fromAngle) * fraction
    return [x + Math.cos(angle) * distance, y + Math.sin(angle) * distance]
  }
  const outerEdge = fractions.map(fraction => pointAt(fraction, radius))
  for (const { size, color } of layersOf(light, strength, CRESCENT_LAYERS)) {
    const innerEdge = fractions.map(fraction =>
      pointAt(fraction, radius - thickness * size * Math.sin(fraction * Math.PI) ** 0.7),
    )
    fillShape(pen, polygon([...outerEdge, ...innerEdge.reverse()]), color)
  }
}

interface RuneCircle extends Place {
  radius: number
  /** The angle by which the circle is turned, in radians. */
  turn: number
  /** The circle's height as a fraction of its width. Below 1 the circle lies on the ground. */
  heightRatio: number
  /** The number of points of the star in the middle. */
  points?: number
}

/** A circle of runes: a star, and the eight trigrams between two rings. */
export function drawRuneCircle(pen: Pen, light: Light, circle: RuneCircle) {
  const { x, y, radius, turn, heightRatio, strength = 1, points = 6 } = circle
  const [heart, body] = light
  drawRing(pen, light, { x, y, radius, lineWidth: 2, strength, heightRatio })
  const innerRing = { radius: radius * 0.78, lineWidth: 1.3, strength: strength * 0.85 }
  drawRing(pen, light, { x, y, heightRatio, ...innerRing })
  withSavedState(pen, () => {
    pen.translate(x, y)
    pen.scale(1, heightRatio)
    pen.rotate(turn)
    const innerRadius = radius * (points > 4 ? 0.44 : 0.3)
    strokeShape(pen, star(0, 0, radius * 0.76, innerRadius, points), withOpacity(body, strength), 1.8)
    pen.rotate(FULL_TURN / 8)
    pen.strokeStyle = withOpacity(heart, strength)
    pen.lineWidth = radius * 0.025
    paintAround(pen, 8, index => drawTrigram(pen, index, radius))
  })
}

/** Three lines above each other. The bits of the number say which of them are whole; the others are broken. */
function drawTrigram(pen: Pen, number: number, circleRadius: number) {
  const half = circleRadius * 0.075
  for (let row = 0; row < 3; row++) {
    const y = -circleRadius * (0.83 + row * 0.05)
    const isWhole = (number >> row) & 1
    if (isWhole) pen.stroke(line([-half, y], [half, y]))
    else {
      pen.beginPath()
      pen.moveTo(-half, y)
      pen.lineTo(-half * 0.25, y)
      pen.moveTo(half * 0.25, y)
      pen.lineTo(half, y)
      pen.stroke()
    }
  }
}

interface Petal extends Place {
  size: number
  /** The angle by which the petal is turned, in radians. */
  turn: number
}

export function drawPetal(pen: Pen, light: Light, { x, y, size, turn, strength = 1 }: Petal) {
  const colors = light.map(color => withOpacity(color, strength))
  withSavedState(pen, () => {
    pen.translate(x, y)
    pen.rotate(turn)
    pen.fillStyle = radialGradient(pen, -size * 0.3, 0, size * 1.3, colors)
    pen.beginPath()
    pen.moveTo(-size, 0)
    pen.bezierCurveTo(-size * 0.4, -size * 0.8, size * 0.7, -size * 0.7, size, -size * 0.12)
    pen.lineTo(size * 0.78, 0)
    pen.lineTo(size, size * 0.12)
    pen.bezierCurveTo(size * 0.7, size * 0.7, -size * 0.4, size * 0.8, -size, 0)
    pen.fill()
  })
}
