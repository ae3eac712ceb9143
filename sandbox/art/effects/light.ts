import { dice } from '../../dice'
import { star } from '../interface/shapes'
import { circle, fade, glow, type Pen, withPen } from '../paint'

/** The colours of one kind of light: its heart, its body and its edge. */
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

export const TURN = Math.PI * 2

/** A ball of light without an edge. */
export function orb(
  pen: Pen,
  x: number,
  y: number,
  radius: number,
  [heart, body, edge]: Light,
  strength = 1,
) {
  if (radius <= 0 || strength <= 0) return
  pen.fillStyle = glow(pen, x, y, radius, [
    [0, fade(heart, strength)],
    [0.25, fade(body, strength * 0.85)],
    [0.6, fade(edge, strength * 0.32)],
    [1, fade(edge, 0)],
  ])
  pen.fill(circle(x, y, radius))
}

export function spark(pen: Pen, x: number, y: number, size: number, [heart, body]: Light, strength = 1) {
  if (size <= 0.3 || strength <= 0) return
  orb(pen, x, y, size * 1.5, [heart, body, body], strength * 0.5)
  pen.fillStyle = fade(heart, strength)
  pen.fill(star(x, y, size, size * 0.2, 4))
}

/** A ring of light; flat ones lie on the ground. */
export function ring(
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
      pen.strokeStyle = fade(color, opacity * strength)
      pen.lineWidth = width * grow
      pen.stroke(circle(0, 0, radius))
    }
  })
}

/** A streak that is brightest in its middle. */
export function streak(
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
    pen.fillStyle = fade(color, opacity * strength)
    pen.beginPath()
    pen.moveTo(x0, y0)
    pen.quadraticCurveTo((x0 + x1) / 2 + nx * half, (y0 + y1) / 2 + ny * half, x1, y1)
    pen.quadraticCurveTo((x0 + x1) / 2 - nx * half, (y0 + y1) / 2 - ny * half, x0, y0)
    pen.fill()
  }
}

/** Sparks that fly out from a point, fall and fade. `part` is the moment, from 0 to 1. */
export function burst(
  pen: Pen,
  x: number,
  y: number,
  reach: number,
  count: number,
  part: number,
  light: Light,
  seed = 1,
  fall = 0.2,
) {
  const random = dice(seed)
  for (let i = 0; i < count; i++) {
    const angle = random() * TURN
    const speed = 0.45 + random() * 0.55
    const out = reach * speed * (1 - (1 - part) ** 2)
    const size = (2 + random() * 5) * (1 - part)
    spark(
      pen,
      x + Math.cos(angle) * out,
      y + Math.sin(angle) * out * 0.8 + fall * reach * part * part,
      size,
      light,
      1 - part * 0.6,
    )
  }
}

/** One tongue of fire, standing on (x, y). */
export function tongue(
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
    pen.fillStyle = fade(color, opacity * strength)
    pen.beginPath()
    pen.moveTo(x - w, y - h * 0.16)
    pen.quadraticCurveTo(x - w * 1.1, y - h * 0.5, x + lean * size, y - h)
    pen.quadraticCurveTo(x + w * 1.2, y - h * 0.45, x + w, y - h * 0.16)
    pen.quadraticCurveTo(x, y + h * 0.1, x - w, y - h * 0.16)
    pen.fill()
  }
}

export function fire(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  light: Light,
  part: number,
  strength = 1,
) {
  for (let i = -2; i <= 2; i++) {
    const flicker = 0.72 + 0.28 * Math.sin(part * TURN + i * 1.9)
    const tall = height * (1 - Math.abs(i) * 0.2) * flicker
    tongue(
      pen,
      x + i * width * 0.2,
      y,
      width * 0.44,
      tall,
      light,
      Math.sin(part * TURN * 2 + i) * width * 0.12,
      strength,
    )
  }
}

/** Lightning between two points; another one for every seed. */
export function bolt(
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
  const random = dice(seed)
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
    pen.strokeStyle = fade(color, opacity * strength)
    pen.lineWidth = width * grow
    pen.beginPath()
    for (const [x, y] of points) pen.lineTo(x, y)
    pen.stroke()
  }
}

/** The edge of a stroke in the air: a crescent from one angle to another. */
export function crescent(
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
    pen.fillStyle = fade(color, opacity * strength)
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

/** A turning circle of signs, flat on the ground. */
export function runes(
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
  ring(pen, x, y, radius, 2, light, strength, flat)
  ring(pen, x, y, radius * 0.78, 1.3, light, strength * 0.85, flat)
  withPen(pen, () => {
    pen.translate(x, y)
    pen.scale(1, flat)
    pen.rotate(turn)
    pen.strokeStyle = fade(light[1], strength)
    pen.lineWidth = 1.8
    pen.stroke(star(0, 0, radius * 0.76, radius * (points > 4 ? 0.44 : 0.3), points))
    pen.fillStyle = fade(light[0], strength)
    pen.strokeStyle = fade(light[0], strength)
    for (let i = 0; i < 8; i++) {
      pen.rotate(TURN / 8)
      // The eight signs of three lines, whole or broken.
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

export function petal(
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
    pen.fillStyle = glow(pen, -size * 0.3, 0, size * 1.3, [
      fade(light[0], strength),
      fade(light[1], strength),
      fade(light[2], strength),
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
