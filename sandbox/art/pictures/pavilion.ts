import { Path2D } from '@napi-rs/canvas'
import {
  circle,
  fillShape,
  horizontalGradient,
  mix,
  type Pen,
  radialGradient,
  withOpacity,
  withPen,
} from '../paint'
import type { Mood } from './landscape'

/** A roof with upturned corners. Its ridge is at y. */
function drawRoof(
  pen: Pen,
  x: number,
  y: number,
  half: number,
  height: number,
  colors: readonly [string, string, string],
) {
  const [light, middle, dark] = colors
  const shape = new Path2D()
  const tip = half * 1.16
  shape.moveTo(x - half * 0.42, y)
  shape.quadraticCurveTo(x - half * 0.62, y + height * 0.85, x - tip, y + height * 0.62)
  shape.quadraticCurveTo(x - half * 0.8, y + height * 1.22, x - half * 0.5, y + height * 1.12)
  shape.lineTo(x + half * 0.5, y + height * 1.12)
  shape.quadraticCurveTo(x + half * 0.8, y + height * 1.22, x + tip, y + height * 0.62)
  shape.quadraticCurveTo(x + half * 0.62, y + height * 0.85, x + half * 0.42, y)
  shape.closePath()
  fillShape(pen, shape, horizontalGradient(pen, x - half, x + half, [light, middle, dark]))
  withPen(pen, () => {
    pen.clip(shape)
    pen.strokeStyle = withOpacity(dark, 0.6)
    pen.lineWidth = Math.max(0.5, half / 40)
    const tiles = Math.max(5, Math.round(half / 4))
    for (let i = 0; i <= tiles; i++) {
      const part = (i / tiles) * 2 - 1
      pen.beginPath()
      pen.moveTo(x + part * half * 0.42, y)
      pen.quadraticCurveTo(x + part * half * 0.62, y + height * 0.7, x + part * half * 1.1, y + height * 1.2)
      pen.stroke()
    }
  })
  pen.strokeStyle = '#f0c468'
  pen.lineWidth = Math.max(0.8, half / 26)
  pen.lineCap = 'round'
  pen.beginPath()
  pen.moveTo(x - half * 0.44, y)
  pen.lineTo(x + half * 0.44, y)
  pen.moveTo(x - tip, y + height * 0.62)
  pen.quadraticCurveTo(x - half * 0.8, y + height * 1.22, x - half * 0.5, y + height * 1.12)
  pen.lineTo(x + half * 0.5, y + height * 1.12)
  pen.quadraticCurveTo(x + half * 0.8, y + height * 1.22, x + tip, y + height * 0.62)
  pen.stroke()
}

/** A pavilion, or a pagoda with several tiers, with light behind its windows. */
export function drawPavilion(
  pen: Pen,
  x: number,
  floor: number,
  half: number,
  tiers: number,
  mood: Mood,
  haze = 0,
) {
  const tint = (color: string) => mix(color, mood.mist, haze)
  const roofColors = [tint('#5fb7a0'), tint('#1f5f58'), tint('#0c2a2c')] as const
  let y = floor
  withPen(pen, () => {
    pen.fillStyle = tint('#8d8471')
    pen.fillRect(x - half * 0.98, y - half * 0.12, half * 1.96, half * 0.3)
    pen.fillStyle = tint('#b8ab8d')
    pen.fillRect(x - half * 0.98, y - half * 0.12, half * 1.96, half * 0.08)
    for (let tier = 0; tier < tiers; tier++) {
      const size = half * (1 - tier * 0.17)
      const wall = size * (tier === 0 ? 0.62 : 0.42)
      const top = y - half * 0.12 - wall
      pen.fillStyle = horizontalGradient(pen, x - size, x + size, [
        tint('#a8402c'),
        tint('#7c2a1f'),
        tint('#451713'),
      ])
      pen.fillRect(x - size * 0.74, top, size * 1.48, wall)
      const windows = 3
      for (let i = 0; i < windows; i++) {
        const wx = x + (i - 1) * size * 0.46
        pen.fillStyle = radialGradient(pen, wx, top + wall * 0.6, size * 0.5, [
          '#fff3b8',
          '#ffb84a',
          '#c9701f',
        ])
        pen.fillRect(wx - size * 0.15, top + wall * 0.28, size * 0.3, wall * 0.72)
        pen.strokeStyle = withOpacity('#451713', 0.8)
        pen.lineWidth = Math.max(0.5, size / 50)
        pen.strokeRect(wx - size * 0.15, top + wall * 0.28, size * 0.3, wall * 0.72)
        pen.beginPath()
        pen.moveTo(wx, top + wall * 0.28)
        pen.lineTo(wx, top + wall)
        pen.stroke()
      }
      for (const side of [-0.74, -0.25, 0.25, 0.74]) {
        pen.fillStyle = tint(side < 0 ? '#c65a3a' : '#5d1d17')
        pen.fillRect(x + side * size - size * 0.035, top, size * 0.07, wall)
      }
      const height = size * 0.55
      drawRoof(pen, x, top - height * 0.98, size, height, roofColors)
      y = top - height * 0.86
    }
    fillShape(pen, circle(x, y - half * 0.1, half * 0.07), tint('#f0c468'))
    pen.fillRect(x - half * 0.018, y - half * 0.34, half * 0.036, half * 0.3)
  })
}
