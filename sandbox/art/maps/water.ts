import { Path2D } from '@napi-rs/canvas'
import type { Point } from '../../content/maps/MapPlan'
import type { Random } from '../../seededRandom'
import {
  fillShape,
  type Pen,
  radialGradient,
  strokeShape,
  verticalGradient,
  withOpacity,
  withSavedState,
} from '../paint'
import { ellipse } from '../shapes'

/** A closed curve that rounds all corners of an outline. It passes through the middle of each side. */
function smoothOutline(points: readonly Point[]) {
  const path = new Path2D()
  const last = points.at(-1)!
  const first = points[0]!
  path.moveTo((last.x + first.x) / 2, (last.y + first.y) / 2)
  points.forEach((point, index) => {
    const next = points[(index + 1) % points.length]!
    path.quadraticCurveTo(point.x, point.y, (point.x + next.x) / 2, (point.y + next.y) / 2)
  })
  path.closePath()
  return path
}

interface Bounds {
  left: number
  top: number
  width: number
  height: number
}

function boundsOf(points: readonly Point[]): Bounds {
  const xs = points.map(({ x }) => x)
  const ys = points.map(({ y }) => y)
  const left = Math.min(...xs)
  const top = Math.min(...ys)
  return { left, top, width: Math.max(...xs) - left, height: Math.max(...ys) - top }
}

/** Paints the ponds and rivers of a map. */
export function paintWater(pen: Pen, outlines: readonly (readonly Point[])[], random: Random) {
  for (const points of outlines) {
    const shore = smoothOutline(points)
    const bounds = boundsOf(points)
    const { top, height } = bounds
    pen.lineJoin = 'round'
    // Wet grass, sand and mud, from the outside inwards.
    strokeShape(pen, shore, '#6b7a48', 44)
    strokeShape(pen, shore, '#c9b98a', 30)
    strokeShape(pen, shore, '#8f8560', 14)
    withSavedState(pen, () => {
      fillShape(pen, shore, verticalGradient(pen, top, top + height, ['#2f7f86', '#4fa9a4', '#7fcdbc']))
      pen.clip(shore)
      withSavedState(pen, () => {
        pen.filter = 'blur(9px)'
        strokeShape(pen, shore, withOpacity('#14454c', 0.7), 30)
      })
      paintRipples(pen, bounds, random)
      paintLotuses(pen, bounds, random)
    })
  }
}

function paintRipples(pen: Pen, { left, top, width, height }: Bounds, random: Random) {
  for (let i = 0; i < (width * height) / 2600; i++) {
    const x = left + random() * width
    const y = top + random() * height
    pen.strokeStyle = withOpacity('#e8fff6', 0.18 + random() * 0.35)
    pen.lineWidth = 1.5
    pen.beginPath()
    // The lower part of an ellipse.
    pen.ellipse(x, y, 10 + random() * 30, 2 + random() * 4, 0, 0.3, 2.6)
    pen.stroke()
  }
}

function paintLotuses(pen: Pen, { left, top, width, height }: Bounds, random: Random) {
  for (let i = 0; i < (width * height) / 9000; i++) {
    const x = left + random() * width
    const y = top + random() * height
    const size = 10 + random() * 10
    paintLotusLeaf(pen, x, y, size)
    if (random() < 0.35) paintLotusFlower(pen, x, y, size)
  }
}

/** A round leaf on the water, with its shadow and a notch on the right. */
function paintLotusLeaf(pen: Pen, x: number, y: number, size: number) {
  fillShape(pen, ellipse(x + 2, y + 3, size, size * 0.55), withOpacity('#0e3a3c', 0.35))
  pen.fillStyle = radialGradient(pen, x - size * 0.3, y - size * 0.2, size, ['#9fd07a', '#4f9a58'])
  pen.beginPath()
  pen.ellipse(x, y, size, size * 0.55, 0, 0.25, 6.1)
  pen.lineTo(x, y)
  pen.fill()
}

function paintLotusFlower(pen: Pen, x: number, y: number, size: number) {
  for (let i = -2; i <= 2; i++) {
    const petal = ellipse(x + i * size * 0.18, y - size * 0.45, size * 0.16, size * 0.42, i * 0.35)
    fillShape(pen, petal, i % 2 ? '#ffb9cc' : '#ffe4ea')
  }
}
