import { deflateRawSync } from 'node:zlib'
import { createCanvas } from '@napi-rs/canvas'
import { ByteArray } from '../../../src/net/ByteArray'
import { CELL, closePockets, gridOf, outside, standing } from '../../content/maps/grid'
import { type MapPlan, type Thing, type ThingKind, things } from '../../content/maps/MapPlan'
import { encode } from '../encode'
import { fade, glow, type Pen, ramp, withPen } from '../paint'
import { paintGround, paintMist } from './ground'
import { type Stamp, stampOf } from './sprites'

/** A piece is a picture of 358, shown at 512. */
const [PIECE, SHOWN] = [358, 512]
const SCALE = PIECE / SHOWN

/** Lying on the ground, away from the sun. */
function castShadow(pen: Pen, thing: Thing, stamp: Stamp) {
  withPen(pen, () => {
    pen.translate(thing.x * SCALE, thing.y * SCALE)
    pen.transform(1, 0, -0.62, 0.3, 0, 0)
    pen.drawImage(stamp.picture, -stamp.x, -stamp.y)
  })
}

function drawShadows(pen: Pen, all: readonly Thing[], stamps: readonly Stamp[], strength: number) {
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

/** The light of the whole: warm from the upper left, cool in the distance. */
function drawLight(pen: Pen, { ground, things }: MapPlan) {
  const { width, height } = pen.canvas
  if (ground !== 'cave') {
    pen.globalCompositeOperation = 'soft-light'
    pen.fillStyle = ramp(pen, 0, 0, width, height, [
      fade('#fff0b8', 0.5),
      fade('#ffe0a0', 0.12),
      fade('#1a5a78', 0.4),
    ])
    pen.fillRect(0, 0, width, height)
    pen.globalCompositeOperation = 'source-over'
    return
  }
  pen.globalCompositeOperation = 'lighter'
  const colors = ['#2fa8c8', '#7a4fd0', '#2fc890']
  for (const { kind, x, y, form = 0 } of things) {
    if (kind !== 'crystals' && kind !== 'lantern') continue
    const color = kind === 'lantern' ? '#ff9a3a' : colors[form]!
    const [cx, cy] = [x * SCALE, (y - 30) * SCALE]
    pen.fillStyle = glow(pen, cx, cy, 170, [fade(color, 0.42), fade(color, 0.12), fade(color, 0)])
    pen.fillRect(cx - 170, cy - 170, 340, 340)
  }
  pen.globalCompositeOperation = 'source-over'
}

/** Where a figure is looked at, from its feet: half its width, its height, and how many points across and up. */
const BODY = { half: 20, height: 100, across: 5, up: 8 }
/** Who is covered by so much shines through what covers him; or whose legs are, since he would stand on a roof. */
const COVERED = 0.36
const LEGS = { points: 3 * BODY.across, covered: 0.55 }
const HALF_CLEAR = 200
const BLOCKED = 0
/** Whose feet are on the ridge of one of them would seem to stand up there, and nobody may. */
const ROOFED: readonly ThingKind[] = [
  'hall',
  'house',
  'shop',
  'pavilion',
  'pagoda',
  'gateTower',
  'forge',
  'stall',
]
const FEET_ON_RIDGE = BODY.across / 2
/** Half the width on the ground of what hides nobody: poles and lanterns. */
const POLE = 12

/** Marks the cells in which a figure stands behind a house or a tree, or on a ridge. Beside a pole it stays whole. */
function markCovered(rows: number[][], all: readonly Thing[], stamps: readonly Stamp[]) {
  const { half, height, across, up } = BODY
  const hidden = rows.map(row => row.map(() => new Set<number>()))
  const onRoof = rows.map(row => row.map(() => new Set<number>()))
  all.forEach(({ kind, x, y }, index) => {
    if (things[kind][0] <= POLE && things[kind][0] > 0) return
    const { picture, x: footX, y: footY } = stamps[index]!
    const { width } = picture
    const alpha = picture.getContext('2d').getImageData(0, 0, width, picture.height).data
    const [left, top] = [x * SCALE - footX, y * SCALE - footY]
    const first = Math.max(0, Math.floor((left / SCALE - half) / CELL))
    const last = Math.floor(((left + width) / SCALE + half) / CELL)
    for (let row = Math.max(0, Math.floor(top / SCALE / CELL)); (row + 0.5) * CELL < y - 10; row++) {
      for (let column = first; column <= last; column++) {
        if (!rows[row]?.[column]) continue
        for (let point = 0; point < across * up; point++) {
          const bodyX = (column + 0.5) * CELL + half * ((2 * (point % across)) / (across - 1) - 1)
          const bodyY = (row + 0.5) * CELL - (height * (Math.floor(point / across) + 0.5)) / up
          const px = Math.round(bodyX * SCALE - left)
          const py = Math.round(bodyY * SCALE - top)
          if (px < 0 || py < 0 || px >= width || py >= picture.height) continue
          if (alpha[(py * width + px) * 4 + 3]! <= 128) continue
          hidden[row]![column]!.add(point)
          if (point < across && ROOFED.includes(kind)) onRoof[row]![column]!.add(point)
        }
      }
    }
  })
  for (const [row, cells] of hidden.entries()) {
    for (const [column, points] of cells.entries()) {
      const legs = [...points].filter(point => point < LEGS.points).length
      const isBehind = points.size >= COVERED * across * up || legs >= LEGS.covered * LEGS.points
      if (isBehind) rows[row]![column] = HALF_CLEAR
      else if (onRoof[row]![column]!.size > FEET_ON_RIDGE) rows[row]![column] = BLOCKED
    }
  }
}

function dataFile(plan: MapPlan, rows: readonly (readonly number[])[]) {
  const across = rows[0]!.length
  const bytes = new ByteArray(16 + across * rows.length)
  bytes.writeInt(Number(plan.path))
  bytes.writeInt(plan.width)
  bytes.writeInt(plan.height)
  bytes.writeShort(across)
  bytes.writeShort(rows.length)
  for (const row of rows) for (const value of row) bytes.writeByte(value)
  return deflateRawSync(bytes.getBuffer())
}

export function paintMap(plan: MapPlan) {
  const all = standing(plan)
  const rows = gridOf(plan, all)
  const canvas = createCanvas(Math.ceil(plan.width / SHOWN) * PIECE, Math.ceil(plan.height / SHOWN) * PIECE)
  const pen = canvas.getContext('2d')
  withPen(pen, () => {
    pen.scale(SCALE, SCALE)
    paintGround(pen, plan, SCALE)
  })
  const stamps = all.map(({ kind, form = 0 }) => stampOf(kind, form, SCALE))
  drawShadows(pen, all, stamps, plan.ground === 'cave' ? 0.5 : 0.36)
  all.forEach(({ x, y }, index) => {
    const { picture, x: footX, y: footY } = stamps[index]!
    pen.drawImage(picture, Math.round(x * SCALE - footX), Math.round(y * SCALE - footY))
  })
  if (plan.open === 'ways') {
    withPen(pen, () => {
      pen.scale(SCALE, SCALE)
      paintMist(pen, plan, place => outside(plan, place))
    })
  }
  drawLight(pen, plan)
  markCovered(rows, all, stamps)
  closePockets(plan, rows)
  return { canvas, rows }
}

/** The pieces of a map and the grid of where one can walk on it. */
export async function makeMap(path: string) {
  // Loaded here, so that a change of one plan does not count for the others.
  const { mapPlans } = await import('../../content/maps/plans')
  const plan = mapPlans.find(one => one.path === path)
  if (!plan) throw new Error(`There is no plan of the map ${path}`)
  const { canvas, rows } = paintMap(plan)
  const files = new Map<string, Uint8Array>([[`imgs/map/${path}.txt`, dataFile(plan, rows)]])
  for (let row = 0; row * PIECE < canvas.height; row++) {
    for (let column = 0; column * PIECE < canvas.width; column++) {
      const piece = createCanvas(PIECE, PIECE)
      piece.getContext('2d').drawImage(canvas, -column * PIECE, -row * PIECE)
      files.set(`imgs/map/${path}/${row}_${column}.jpg`, await encode(piece, 'painting'))
    }
  }
  return files
}
