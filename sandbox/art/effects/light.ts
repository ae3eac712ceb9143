import { seededRandom } from '../../seededRandom'
import { fillShape, type Pen, radialGradient, strokeShape, withOpacity, withPen } from '../paint'
import { circle, star } from '../shapes'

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

/** A ball of light with a soft edge. */
export function drawOrb(
  pen: Pen,
  x: number,
  y: number,
  radius: number,
  [heart, body, edge]: Light,
  strength = 1,
) {
  if (radius <= 0 || strength <= 0) return
  fillShape(
    pen,
    circle(x, y, radius),
    radialGradient(pen, x, y, radius, [
      [0, withOpacity(heart, strength)],
      [0.25, withOpacity(body, strength * 0.85)],
      [0.6, withOpacity(edge, strength * 0.32)],
      [1, withOpacity(edge, 0)],
    ]),
  )
}

export function drawSpark(pen: Pen, x: number, y: number, size: number, [heart, body]: Light, strength = 1) {
  if (size <= 0.3 || strength <= 0) return
  drawOrb(pen, x, y, size * 1.5, [heart, body, body], strength * 0.5)
  fillShape(pen, star(x, y, size, size * 0.2, 4), withOpacity(heart, strength))
}

/** A ring of light. `flat` is its height as a fraction of its width: below 1 the ring lies on the ground. */
export function drawRing(
  pen: Pen,
  x: number,
  y: number,
  radius: number,
  width: number,
  light: Light,
  strength = 1,
  flat = 1,
) {
  if (radius <= 0 || strength <= 0) return
  const [heart, body, edge] = light
  withPen(pen, () => {
    pen.translate(x, y)
    pen.scale(1, flat)
    for (const [color, grow, opacity] of [
      [edge, 3.2, 0.22],
      [body, 1.8, 0.5],
      [heart, 0.7, 0.95],
    ] as const) {
      strokeShape(pen, circle(0, 0, radius), withOpacity(color, opacity * strength), width * grow)
    }
  })
}

/** A streak of light that is widest in its middle. */
export function drawStreak(
  pen: Pen,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  width: number,
  light: Light,
  strength = 1,
) {
  const [heart, body, edge] = light
  const [dx, dy] = [x1 - x0, y1 - y0]
  const long = Math.hypot(dx, dy) || 1
  const [nx, ny] = [-dy / long, dx / long]
  for (const [color, grow, opacity] of [
    [edge, 2.6, 0.3],
    [body, 1.5, 0.6],
    [heart, 0.6, 1],
  ] as const) {
    const half = (width * grow) / 2
    pen.fillStyle = withOpacity(color, opacity * strength)
    pen.beginPath()
    pen.moveTo(x0, y0)
    pen.quadraticCurveTo((x0 + x1) / 2 + nx * half, (y0 + y1) / 2 + ny * half, x1, y1)
    pen.quadraticCurveTo((x0 + x1) / 2 - nx * half, (y0 + y1) / 2 - ny * half, x0, y0)
    pen.fill()
  }
}

/** Sparks that fly out from a point, fall and fade. `progress` runs from 0 to 1. */
export function drawBurst(
  pen: Pen,
  x: number,
  y: number,
  reach: number,
  count: number,
  progress: number,
  light: Light,
  seed = 1,
  fall = 0.2,
) {
  const random = seededRandom(seed)
  for (let i = 0; i < count; i++) {
    const angle = random() * FULL_TURN
    const speed = 0.45 + random() * 0.55
    const out = reach * speed * (1 - (1 - progress) ** 2)
    const size = (2 + random() * 5) * (1 - progress)
    drawSpark(
      pen,
      x + Math.cos(angle) * out,
      y + Math.sin(angle) * out * 0.8 + fall * reach * progress * progress,
      size,
      light,
      1 - progress * 0.6,
    )
  }
}

/** A single flame with its foot at (x, y). */
export function drawFlame(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  light: Light,
  lean: number,
  strength = 1,
) {
  const [heart, body, edge] = light
  for (const [color, size, opacity] of [
    [edge, 1, 0.75],
    [body, 0.68, 0.9],
    [heart, 0.36, 1],
  ] as const) {
    const [w, h] = [(width * size) / 2, height * size]
    pen.fillStyle = withOpacity(color, opacity * strength)
    pen.beginPath()
    pen.moveTo(x - w, y - h * 0.16)
    pen.quadraticCurveTo(x - w * 1.1, y - h * 0.5, x + lean * size, y - h)
    pen.quadraticCurveTo(x + w * 1.2, y - h * 0.45, x + w, y - h * 0.16)
    pen.quadraticCurveTo(x, y + h * 0.1, x - w, y - h * 0.16)
    pen.fill()
  }
}

export function drawFire(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  light: Light,
  progress: number,
  strength = 1,
) {
  for (let i = -2; i <= 2; i++) {
    const flicker = 0.72 + 0.28 * Math.sin(progress * FULL_TURN + i * 1.9)
    const tall = height * (1 - Math.abs(i) * 0.2) * flicker
    drawFlame(
      pen,
      x + i * width * 0.2,
      y,
      width * 0.44,
      tall,
      light,
      Math.sin(progress * FULL_TURN * 2 + i) * width * 0.12,
      strength,
    )
  }
}

/** Lightning between two points. Each seed gives another path. */
export function drawLightning(
  pen: Pen,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  width: number,
  light: Light,
  seed: number,
  strength = 1,
) {
  const random = seededRandom(seed)
  const points: [number, number][] = [[x0, y0]]
  const steps = 7
  const reach = Math.hypot(x1 - x0, y1 - y0)
  for (let i = 1; i < steps; i++) {
    const wander = (random() - 0.5) * reach * 0.24
    const part = i / steps
    points.push([
      x0 + (x1 - x0) * part + (wander * (y1 - y0)) / reach,
      y0 + (y1 - y0) * part - (wander * (x1 - x0)) / reach,
    ])
  }
  points.push([x1, y1])
  pen.lineJoin = pen.lineCap = 'round'
  for (const [color, grow, opacity] of [
    [light[2], 4.4, 0.24],
    [light[1], 2.1, 0.6],
    [light[0], 0.9, 1],
  ] as const) {
    pen.strokeStyle = withOpacity(color, opacity * strength)
    pen.lineWidth = width * grow
    pen.beginPath()
    for (const [x, y] of points) pen.lineTo(x, y)
    pen.stroke()
  }
}

/** The trail of a weapon in the air: a crescent from one angle to another. */
export function drawCrescent(
  pen: Pen,
  x: number,
  y: number,
  radius: number,
  from: number,
  to: number,
  thick: number,
  light: Light,
  strength = 1,
) {
  const [heart, body, edge] = light
  for (const [color, size, opacity] of [
    [edge, 1, 0.35],
    [body, 0.62, 0.65],
    [heart, 0.26, 1],
  ] as const) {
    pen.fillStyle = withOpacity(color, opacity * strength)
    pen.beginPath()
    const steps = 26
    for (let i = 0; i <= steps; i++) {
      const angle = from + ((to - from) * i) / steps
      pen.lineTo(x + Math.cos(angle) * radius, y + Math.sin(angle) * radius)
    }
    for (let i = steps; i >= 0; i--) {
      const part = i / steps
      const angle = from + (to - from) * part
      const inner = radius - thick * size * Math.sin(part * Math.PI) ** 0.7
      pen.lineTo(x + Math.cos(angle) * inner, y + Math.sin(angle) * inner)
    }
    pen.fill()
  }
}

/** A turning circle with a star and eight trigrams, flat on the ground. */
export function drawRuneCircle(
  pen: Pen,
  x: number,
  y: number,
  radius: number,
  turn: number,
  light: Light,
  flat: number,
  strength = 1,
  points = 6,
) {
  drawRing(pen, x, y, radius, 2, light, strength, flat)
  drawRing(pen, x, y, radius * 0.78, 1.3, light, strength * 0.85, flat)
  withPen(pen, () => {
    pen.translate(x, y)
    pen.scale(1, flat)
    pen.rotate(turn)
    strokeShape(
      pen,
      star(0, 0, radius * 0.76, radius * (points > 4 ? 0.44 : 0.3), points),
      withOpacity(light[1], strength),
      1.8,
    )
    pen.fillStyle = withOpacity(light[0], strength)
    pen.strokeStyle = withOpacity(light[0], strength)
    for (let i = 0; i < 8; i++) {
      pen.rotate(FULL_TURN / 8)
      // The eight trigrams: three lines each, whole or broken.
      for (let row = 0; row < 3; row++) {
        const [at, half] = [radius * (0.83 + row * 0.05), radius * 0.075]
        pen.lineWidth = radius * 0.025
        pen.beginPath()
        if ((i >> row) & 1) {
          pen.moveTo(-half, -at)
          pen.lineTo(half, -at)
        } else {
          pen.moveTo(-half, -at)
          pen.lineTo(-half * 0.25, -at)
          pen.moveTo(half * 0.25, -at)
          pen.lineTo(half, -at)
        }
        pen.stroke()
      }
    }
  })
}

export function drawPetal(
  pen: Pen,
  x: number,
  y: number,
  size: number,
  turn: number,
  light: Light,
  strength = 1,
) {
  withPen(pen, () => {
    pen.translate(x, y)
    pen.rotate(turn)
    pen.fillStyle = radialGradient(pen, -size * 0.3, 0, size * 1.3, [
      withOpacity(light[0], strength),
      withOpacity(light[1], strength),
      withOpacity(light[2], strength),
    ])
    pen.beginPath()
    pen.moveTo(-size, 0)
    pen.bezierCurveTo(-size * 0.4, -size * 0.8, size * 0.7, -size * 0.7, size, -size * 0.12)
    pen.lineTo(size * 0.78, 0)
    pen.lineTo(size, size * 0.12)
    pen.bezierCurveTo(size * 0.7, size * 0.7, -size * 0.4, size * 0.8, -size, 0)
    pen.fill()
  })
}
