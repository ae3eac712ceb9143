import { Path2D } from '@napi-rs/canvas'
import {
  fillShape,
  horizontalGradient,
  mixColors,
  type Pen,
  radialGradient,
  strokeShape,
  withOpacity,
  withSavedState,
} from '../paint'
import { circle, line } from '../shapes'
import type { View } from './landscape'

/** A roof with upturned corners. */
interface Roof {
  /** The middle of the ridge. */
  x: number
  y: number
  halfWidth: number
  height: number
  colors: readonly [light: string, middle: string, dark: string]
}

function drawRoof(pen: Pen, roof: Roof) {
  const { x, halfWidth, colors } = roof
  const surface = roofSurface(roof)
  fillShape(pen, surface, horizontalGradient(pen, x - halfWidth, x + halfWidth, colors))
  withSavedState(pen, () => {
    pen.clip(surface)
    drawTileLines(pen, roof)
  })
  pen.lineCap = 'round'
  strokeShape(pen, ridgeAndEaves(roof), '#f0c468', Math.max(0.8, halfWidth / 26))
}

/** The upturned corners of a roof. */
const cornersOf = ({ x, y, halfWidth, height }: Roof) => ({
  left: x - halfWidth * 1.16,
  right: x + halfWidth * 1.16,
  y: y + height * 0.62,
})

function roofSurface(roof: Roof) {
  const { x, y, halfWidth, height } = roof
  const corners = cornersOf(roof)
  const surface = new Path2D()
  surface.moveTo(x - halfWidth * 0.42, y)
  surface.quadraticCurveTo(x - halfWidth * 0.62, y + height * 0.85, corners.left, corners.y)
  traceEaves(surface, roof)
  surface.quadraticCurveTo(x + halfWidth * 0.62, y + height * 0.85, x + halfWidth * 0.42, y)
  surface.closePath()
  return surface
}

function ridgeAndEaves(roof: Roof) {
  const { x, y, halfWidth } = roof
  const corners = cornersOf(roof)
  const edges = line([x - halfWidth * 0.44, y], [x + halfWidth * 0.44, y])
  edges.moveTo(corners.left, corners.y)
  traceEaves(edges, roof)
  return edges
}

/** Continues a path from the left corner of a roof along the eaves to the right corner. */
function traceEaves(path: Path2D, roof: Roof) {
  const { x, y, halfWidth, height } = roof
  const corners = cornersOf(roof)
  const eavesY = y + height * 1.12
  path.quadraticCurveTo(x - halfWidth * 0.8, y + height * 1.22, x - halfWidth * 0.5, eavesY)
  path.lineTo(x + halfWidth * 0.5, eavesY)
  path.quadraticCurveTo(x + halfWidth * 0.8, y + height * 1.22, corners.right, corners.y)
}

/** The lines between the rows of tiles, which run down from the ridge and spread. */
function drawTileLines(pen: Pen, { x, y, halfWidth, height, colors }: Roof) {
  const [, , dark] = colors
  pen.strokeStyle = withOpacity(dark, 0.6)
  pen.lineWidth = Math.max(0.5, halfWidth / 40)
  const count = Math.max(5, Math.round(halfWidth / 4))
  for (let i = 0; i <= count; i++) {
    // From -1 at the left corner of the roof to 1 at the right corner
    const side = (i / count) * 2 - 1
    const ridgeX = x + side * halfWidth * 0.42
    const bendX = x + side * halfWidth * 0.62
    const eavesX = x + side * halfWidth * 1.1
    pen.beginPath()
    pen.moveTo(ridgeX, y)
    pen.quadraticCurveTo(bendX, y + height * 0.7, eavesX, y + height * 1.2)
    pen.stroke()
  }
}

export interface Pavilion {
  x: number
  /** The height in the picture at which the pavilion stands. */
  floor: number
  halfWidth: number
  tiers: number
  /** How far the colours fade into the mist, from 0 to 1. */
  haze: number
}

/** A pavilion, or a pagoda with several tiers, with light behind its windows. */
export function drawPavilion({ pen, mood }: View, { x, floor, halfWidth, tiers, haze }: Pavilion) {
  const tint = (color: string) => mixColors(color, mood.mist, haze)
  const roofColors = [tint('#5fb7a0'), tint('#1f5f58'), tint('#0c2a2c')] as const
  withSavedState(pen, () => {
    drawTerrace(pen, { x, floor, halfWidth }, tint)
    let y = floor
    for (let tier = 0; tier < tiers; tier++) {
      const size = halfWidth * (1 - tier * 0.17)
      const wallHeight = size * (tier === 0 ? 0.62 : 0.42)
      const top = y - halfWidth * 0.12 - wallHeight
      drawWalls(pen, { x, top, size, wallHeight }, tint)
      const height = size * 0.55
      drawRoof(pen, { x, y: top - height * 0.98, halfWidth: size, height, colors: roofColors })
      y = top - height * 0.86
    }
    drawSpire(pen, { x, y, halfWidth }, tint('#f0c468'))
  })
}

/** A golden rod with a ball, on the top of the roof at (x, y). */
function drawSpire(pen: Pen, { x, y, halfWidth }: Pick<Roof, 'x' | 'y' | 'halfWidth'>, gold: string) {
  pen.fillStyle = gold
  pen.fill(circle(x, y - halfWidth * 0.1, halfWidth * 0.07))
  pen.fillRect(x - halfWidth * 0.018, y - halfWidth * 0.34, halfWidth * 0.036, halfWidth * 0.3)
}

type Tint = (color: string) => string

/** The stone base, with a lighter upper edge. */
function drawTerrace(
  pen: Pen,
  { x, floor, halfWidth }: Pick<Pavilion, 'x' | 'floor' | 'halfWidth'>,
  tint: Tint,
) {
  const left = x - halfWidth * 0.98
  const top = floor - halfWidth * 0.12
  pen.fillStyle = tint('#8d8471')
  pen.fillRect(left, top, halfWidth * 1.96, halfWidth * 0.3)
  pen.fillStyle = tint('#b8ab8d')
  pen.fillRect(left, top, halfWidth * 1.96, halfWidth * 0.08)
}

/** One storey of a pavilion. */
interface Storey {
  x: number
  top: number
  size: number
  wallHeight: number
}

/** Red walls with three lit windows between four posts. */
function drawWalls(pen: Pen, storey: Storey, tint: Tint) {
  const { x, top, size, wallHeight } = storey
  const red = [tint('#a8402c'), tint('#7c2a1f'), tint('#451713')]
  pen.fillStyle = horizontalGradient(pen, x - size, x + size, red)
  pen.fillRect(x - size * 0.74, top, size * 1.48, wallHeight)
  for (const place of [-1, 0, 1]) drawLitWindow(pen, storey, x + place * size * 0.46)
  for (const place of [-0.74, -0.25, 0.25, 0.74]) {
    pen.fillStyle = tint(place < 0 ? '#c65a3a' : '#5d1d17')
    pen.fillRect(x + place * size - size * 0.035, top, size * 0.07, wallHeight)
  }
}

function drawLitWindow(pen: Pen, { top, size, wallHeight }: Storey, middle: number) {
  const windowTop = top + wallHeight * 0.28
  const box = [middle - size * 0.15, windowTop, size * 0.3, wallHeight * 0.72] as const
  const light = ['#fff3b8', '#ffb84a', '#c9701f']
  pen.fillStyle = radialGradient(pen, middle, top + wallHeight * 0.6, size * 0.5, light)
  pen.fillRect(...box)
  pen.strokeStyle = withOpacity('#451713', 0.8)
  pen.lineWidth = Math.max(0.5, size / 50)
  pen.strokeRect(...box)
  pen.stroke(line([middle, windowTop], [middle, top + wallHeight]))
}
