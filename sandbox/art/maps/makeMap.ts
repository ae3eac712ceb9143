import { deflateRawSync } from 'node:zlib'
import { createCanvas } from '@napi-rs/canvas'
import { ByteArray } from '../../../src/net/ByteArray'
import { blockUnreachableCells, distanceFromPaths, makeGrid, placeScenery } from '../../content/maps/grid'
import type { MapPlan, Scenery } from '../../content/maps/MapPlan'
import { encode } from '../encode'
import {
  drawGlow,
  fillPicture,
  linearGradient,
  type Pen,
  paintPicture,
  withOpacities,
  withOpacity,
  withSavedState,
} from '../paint'
import { markCoveredCells } from './coverage'
import { paintGround, paintMist } from './ground'
import { type Stamp, stampOf } from './sprites'

/** The map is cut into pieces of 358 pixels, which the client shows at 512. */
const PIECE_SIZE = 358
const SHOWN_PIECE_SIZE = 512
/** Pixels of the picture per map pixel. */
const PICTURE_SCALE = PIECE_SIZE / SHOWN_PIECE_SIZE

/** Paints with a pen that works in map pixels. */
function paintScaled(pen: Pen, paint: () => void) {
  withSavedState(pen, () => {
    pen.scale(PICTURE_SCALE, PICTURE_SCALE)
    paint()
  })
}

/** Lays an upright picture on the ground: flattened, and leaning to the right, away from the sun. */
const SHADOW_TRANSFORM = [1, 0, -0.62, 0.3, 0, 0] as const

/** Fills the shapes of all scenery with shade, and lays them on the ground. */
function drawShadows(pen: Pen, scenery: readonly Scenery[], stamps: readonly Stamp[], strength: number) {
  const shadows = paintPicture(pen.canvas.width, pen.canvas.height, shadowPen => {
    for (const [index, { x, y }] of scenery.entries()) {
      const stamp = stamps[index]!
      withSavedState(shadowPen, () => {
        shadowPen.translate(x * PICTURE_SCALE, y * PICTURE_SCALE)
        shadowPen.transform(...SHADOW_TRANSFORM)
        shadowPen.drawImage(stamp.picture, -stamp.x, -stamp.y)
      })
    }
    shadowPen.globalCompositeOperation = 'source-in'
    fillPicture(shadowPen, '#0d2030')
  })
  withSavedState(pen, () => {
    pen.globalAlpha = strength
    pen.filter = 'blur(1.5px)'
    pen.drawImage(shadows, 0, 0)
  })
}

function drawScenery(pen: Pen, scenery: readonly Scenery[], stamps: readonly Stamp[]) {
  scenery.forEach(({ x, y }, index) => {
    const stamp = stamps[index]!
    pen.drawImage(
      stamp.picture,
      Math.round(x * PICTURE_SCALE - stamp.x),
      Math.round(y * PICTURE_SCALE - stamp.y),
    )
  })
}

/** Lights the whole map: warm from the upper left, cool in the distance. */
function drawDaylight(pen: Pen) {
  const { width, height } = pen.canvas
  withSavedState(pen, () => {
    pen.globalCompositeOperation = 'soft-light'
    const light = [withOpacity('#fff0b8', 0.5), withOpacity('#ffe0a0', 0.12), withOpacity('#1a5a78', 0.4)]
    fillPicture(pen, linearGradient(pen, 0, 0, width, height, light))
  })
}

/** The colours of the light of crystals, by their variant. */
const crystalLights = ['#2fa8c8', '#7a4fd0', '#2fc890']

/** Darkens everything and makes it blue. */
function drawNight(pen: Pen) {
  withSavedState(pen, () => {
    pen.globalCompositeOperation = 'multiply'
    fillPicture(pen, '#7888c4')
  })
}

function recolor(pen: Pen, filter: string) {
  withSavedState(pen, () => {
    pen.filter = filter
    pen.drawImage(pen.canvas, 0, 0)
  })
}

/** In caves and at night only crystals and lanterns give light. */
function drawLights(pen: Pen, { scenery }: MapPlan) {
  withSavedState(pen, () => {
    pen.globalCompositeOperation = 'lighter'
    for (const { kind, x, y, variant = 0 } of scenery) {
      if (kind !== 'crystals' && kind !== 'lantern') continue
      const color = kind === 'lantern' ? '#ff9a3a' : crystalLights[variant]!
      drawGlow(pen, x * PICTURE_SCALE, (y - 30) * PICTURE_SCALE, 170, withOpacities(color, 0.42, 0.12, 0))
    }
  })
}

/** The grid of walkable cells as the client reads it. */
function gridFile(plan: MapPlan, rows: readonly (readonly number[])[]) {
  const columnCount = rows[0]!.length
  const bytes = new ByteArray(16 + columnCount * rows.length)
  bytes.writeInt(Number(plan.fileName))
  bytes.writeInt(plan.width)
  bytes.writeInt(plan.height)
  bytes.writeShort(columnCount)
  bytes.writeShort(rows.length)
  for (const row of rows) for (const value of row) bytes.writeByte(value)
  return deflateRawSync(bytes.getBuffer())
}

/** Paints a whole map, and makes its grid of walkable cells. */
export function paintMap(plan: MapPlan) {
  const scenery = placeScenery(plan)
  const rows = makeGrid(plan, scenery)
  const stamps = scenery.map(({ kind, variant = 0 }) => stampOf(kind, variant, PICTURE_SCALE))
  const isCave = plan.ground === 'cave'
  const width = Math.ceil(plan.width / SHOWN_PIECE_SIZE) * PIECE_SIZE
  const height = Math.ceil(plan.height / SHOWN_PIECE_SIZE) * PIECE_SIZE
  const canvas = paintPicture(width, height, pen => {
    paintScaled(pen, () => paintGround(pen, plan, PICTURE_SCALE))
    drawShadows(pen, scenery, stamps, isCave ? 0.5 : 0.36)
    drawScenery(pen, scenery, stamps)
    if (plan.walkable === 'paths')
      paintScaled(pen, () => paintMist(pen, plan, place => distanceFromPaths(plan, place)))
    if (!isCave) drawDaylight(pen)
    if (plan.isNight) drawNight(pen)
    if (isCave || plan.isNight) drawLights(pen, plan)
    if (plan.colorFilter) recolor(pen, plan.colorFilter)
  })
  markCoveredCells(rows, scenery, stamps, PICTURE_SCALE)
  blockUnreachableCells(plan, rows)
  return { canvas, rows }
}

/** Draws the pieces of a map and writes its grid of walkable cells. */
export async function makeMap(fileName: string) {
  // Imported here and not at the top of the file: otherwise a change of one plan would draw all maps again.
  const { findMapPlan } = await import('../../content/maps/plans')
  const plan = findMapPlan(fileName)
  const { canvas, rows } = paintMap(plan)
  const files = new Map<string, Uint8Array>([[`imgs/map/${fileName}.txt`, gridFile(plan, rows)]])
  for (let row = 0; row * PIECE_SIZE < canvas.height; row++) {
    for (let column = 0; column * PIECE_SIZE < canvas.width; column++) {
      const piece = createCanvas(PIECE_SIZE, PIECE_SIZE)
      piece.getContext('2d').drawImage(canvas, -column * PIECE_SIZE, -row * PIECE_SIZE)
      files.set(`imgs/map/${fileName}/${row}_${column}.jpg`, await encode(piece, 'painting'))
    }
  }
  return files
}
