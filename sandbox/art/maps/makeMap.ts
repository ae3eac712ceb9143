import { deflateRawSync } from 'node:zlib'
import { createCanvas } from '@napi-rs/canvas'
import { ByteArray } from '../../../src/net/ByteArray'
import { CELL, closePockets, distanceFromPaths, makeGrid, placeScenery } from '../../content/maps/grid'
import { groundSizes, type MapPlan, type Scenery, type SceneryKind } from '../../content/maps/MapPlan'
import { encode } from '../encode'
import { linearGradient, type Pen, radialGradient, withOpacities, withOpacity, withPen } from '../paint'
import { paintGround, paintMist } from './ground'
import { type Stamp, stampOf } from './sprites'

/** The map is cut into pieces of 358 pixels, which the client shows at 512. */
const [PIECE_SIZE, SHOWN_SIZE] = [358, 512]
const SCALE = PIECE_SIZE / SHOWN_SIZE

/** Lays the thing's picture flat on the ground, away from the sun. */
function castShadow(pen: Pen, thing: Scenery, stamp: Stamp) {
  withPen(pen, () => {
    pen.translate(thing.x * SCALE, thing.y * SCALE)
    pen.transform(1, 0, -0.62, 0.3, 0, 0)
    pen.drawImage(stamp.picture, -stamp.x, -stamp.y)
  })
}

function drawShadows(pen: Pen, all: readonly Scenery[], stamps: readonly Stamp[], strength: number) {
  const { width, height } = pen.canvas
  const canvas = createCanvas(width, height)
  const own = canvas.getContext('2d')
  for (const [index, thing] of all.entries()) castShadow(own, thing, stamps[index]!)
  own.globalCompositeOperation = 'source-in'
  own.fillStyle = '#0d2030'
  own.fillRect(0, 0, width, height)
  withPen(pen, () => {
    pen.globalAlpha = strength
    pen.filter = 'blur(1.5px)'
    pen.drawImage(canvas, 0, 0)
  })
}

/**
 * Lights the whole map: warm from the upper left, cool in the distance. In a cave only crystals and lanterns give
 * light.
 */
function drawLight(pen: Pen, { ground, scenery }: MapPlan) {
  const { width, height } = pen.canvas
  if (ground !== 'cave') {
    pen.globalCompositeOperation = 'soft-light'
    pen.fillStyle = linearGradient(pen, 0, 0, width, height, [
      withOpacity('#fff0b8', 0.5),
      withOpacity('#ffe0a0', 0.12),
      withOpacity('#1a5a78', 0.4),
    ])
    pen.fillRect(0, 0, width, height)
    pen.globalCompositeOperation = 'source-over'
    return
  }
  pen.globalCompositeOperation = 'lighter'
  const colors = ['#2fa8c8', '#7a4fd0', '#2fc890']
  for (const { kind, x, y, variant = 0 } of scenery) {
    if (kind !== 'crystals' && kind !== 'lantern') continue
    const color = kind === 'lantern' ? '#ff9a3a' : colors[variant]!
    const [cx, cy] = [x * SCALE, (y - 30) * SCALE]
    pen.fillStyle = radialGradient(pen, cx, cy, 170, withOpacities(color, 0.42, 0.12, 0))
    pen.fillRect(cx - 170, cy - 170, 340, 340)
  }
  pen.globalCompositeOperation = 'source-over'
}

/**
 * The body of a character, seen from its feet: half its width, its height, and the number of sample points across and
 * up.
 */
const BODY = { half: 20, height: 100, across: 5, up: 8 }
/** A character is drawn half transparent if at least this fraction of its points is hidden. */
const MIN_HIDDEN = 0.36
/** The same for the points on its legs alone: with hidden legs it would seem to stand on a roof. */
const MIN_HIDDEN_LEGS = 0.55
const LEG_POINTS = 3 * BODY.across
/** Values of the grid's cells. */
const HALF_TRANSPARENT = 200
const BLOCKED = 0
/** Things with a roof. Where a character behind them would seem to stand on the ridge, the cell is blocked. */
const ROOFED: readonly SceneryKind[] = [
  'hall',
  'house',
  'shop',
  'pavilion',
  'pagoda',
  'gateTower',
  'forge',
  'stall',
]
/** Things up to this half width, such as poles and lanterns, are too thin to hide a character. */
const MAX_POLE_HALF = 12

function isPole(kind: SceneryKind) {
  const [half] = groundSizes[kind]
  return half > 0 && half <= MAX_POLE_HALF
}

/**
 * Marks the cells in which a character stands behind something, and blocks those in which it would seem to stand on a
 * roof.
 */
function markCovered(rows: number[][], all: readonly Scenery[], stamps: readonly Stamp[]) {
  const hidden = rows.map(row => row.map(() => new Set<number>()))
  const feetOnRoof = rows.map(row => row.map(() => new Set<number>()))
  for (const [index, thing] of all.entries()) {
    if (isPole(thing.kind)) continue
    const hasRoof = ROOFED.includes(thing.kind)
    for (const { row, column, point } of hiddenPoints(rows, thing, stamps[index]!)) {
      hidden[row]![column]!.add(point)
      const isFoot = point < BODY.across
      if (isFoot && hasRoof) feetOnRoof[row]![column]!.add(point)
    }
  }
  for (const [row, cells] of hidden.entries()) {
    for (const [column, points] of cells.entries()) {
      const hiddenLegs = [...points].filter(point => point < LEG_POINTS).length
      const isBehind =
        points.size >= MIN_HIDDEN * BODY.across * BODY.up || hiddenLegs >= MIN_HIDDEN_LEGS * LEG_POINTS
      const isOnRoof = feetOnRoof[row]![column]!.size > BODY.across / 2
      if (isBehind) rows[row]![column] = HALF_TRANSPARENT
      else if (isOnRoof) rows[row]![column] = BLOCKED
    }
  }
}

/**
 * For every walkable cell behind a thing: the sample points of a character there that the thing's picture hides. They
 * are numbered from the feet up, row by row.
 */
function* hiddenPoints(rows: readonly (readonly number[])[], { x, y }: Scenery, stamp: Stamp) {
  const { half, height, across, up } = BODY
  const { width, height: pictureHeight } = stamp.picture
  const pixels = stamp.picture.getContext('2d').getImageData(0, 0, width, pictureHeight).data
  const left = x * SCALE - stamp.x
  const top = y * SCALE - stamp.y
  const firstRow = Math.max(0, Math.floor(top / SCALE / CELL))
  const firstColumn = Math.max(0, Math.floor((left / SCALE - half) / CELL))
  const lastColumn = Math.floor(((left + width) / SCALE + half) / CELL)
  for (let row = firstRow; (row + 0.5) * CELL < y - 10; row++) {
    for (let column = firstColumn; column <= lastColumn; column++) {
      if (!rows[row]?.[column]) continue
      for (let point = 0; point < across * up; point++) {
        const bodyX = (column + 0.5) * CELL + half * ((2 * (point % across)) / (across - 1) - 1)
        const bodyY = (row + 0.5) * CELL - (height * (Math.floor(point / across) + 0.5)) / up
        const pixelX = Math.round(bodyX * SCALE - left)
        const pixelY = Math.round(bodyY * SCALE - top)
        if (pixelX < 0 || pixelY < 0 || pixelX >= width || pixelY >= pictureHeight) continue
        const opacity = pixels[(pixelY * width + pixelX) * 4 + 3]!
        if (opacity > 128) yield { row, column, point }
      }
    }
  }
}

function gridFile(plan: MapPlan, rows: readonly (readonly number[])[]) {
  const across = rows[0]!.length
  const bytes = new ByteArray(16 + across * rows.length)
  bytes.writeInt(Number(plan.fileName))
  bytes.writeInt(plan.width)
  bytes.writeInt(plan.height)
  bytes.writeShort(across)
  bytes.writeShort(rows.length)
  for (const row of rows) for (const value of row) bytes.writeByte(value)
  return deflateRawSync(bytes.getBuffer())
}

export function paintMap(plan: MapPlan) {
  const all = placeScenery(plan)
  const rows = makeGrid(plan, all)
  const canvas = createCanvas(
    Math.ceil(plan.width / SHOWN_SIZE) * PIECE_SIZE,
    Math.ceil(plan.height / SHOWN_SIZE) * PIECE_SIZE,
  )
  const pen = canvas.getContext('2d')
  withPen(pen, () => {
    pen.scale(SCALE, SCALE)
    paintGround(pen, plan, SCALE)
  })
  const stamps = all.map(({ kind, variant = 0 }) => stampOf(kind, variant, SCALE))
  drawShadows(pen, all, stamps, plan.ground === 'cave' ? 0.5 : 0.36)
  all.forEach(({ x, y }, index) => {
    const { picture, x: footX, y: footY } = stamps[index]!
    pen.drawImage(picture, Math.round(x * SCALE - footX), Math.round(y * SCALE - footY))
  })
  if (plan.walkable === 'paths') {
    withPen(pen, () => {
      pen.scale(SCALE, SCALE)
      paintMist(pen, plan, place => distanceFromPaths(plan, place))
    })
  }
  drawLight(pen, plan)
  markCovered(rows, all, stamps)
  closePockets(plan, rows)
  return { canvas, rows }
}

/** Draws the pieces of a map and writes its grid of walkable cells. */
export async function makeMap(path: string) {
  // Not imported at the top: there a change of one plan would draw all maps again.
  const { mapPlans } = await import('../../content/maps/plans')
  const plan = mapPlans.find(one => one.fileName === path)
  if (!plan) throw new Error(`There is no plan of the map ${path}`)
  const { canvas, rows } = paintMap(plan)
  const files = new Map<string, Uint8Array>([[`imgs/map/${path}.txt`, gridFile(plan, rows)]])
  for (let row = 0; row * PIECE_SIZE < canvas.height; row++) {
    for (let column = 0; column * PIECE_SIZE < canvas.width; column++) {
      const piece = createCanvas(PIECE_SIZE, PIECE_SIZE)
      piece.getContext('2d').drawImage(canvas, -column * PIECE_SIZE, -row * PIECE_SIZE)
      files.set(`imgs/map/${path}/${row}_${column}.jpg`, await encode(piece, 'painting'))
    }
  }
  return files
}
