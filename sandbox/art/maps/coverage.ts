import { CELL_SIZE } from '../../content/maps/grid'
import { groundSizes, type Scenery, type SceneryKind } from '../../content/maps/MapPlan'
import type { Stamp } from './sprites'

/** The cells of a map, row by row. 0 is blocked. */
type Rows = readonly (readonly number[])[]

/** Values of the grid's cells, besides 100 for a walkable one. */
const HALF_TRANSPARENT = 200
const BLOCKED = 0

/** The body of a character, in map pixels, and the number of sample points across and up. */
const BODY = { half: 20, height: 100, across: 5, up: 8 }

interface BodyPoint {
  /** How far the point lies to the right of the character's feet, and above them, in map pixels. */
  x: number
  y: number
  isFoot: boolean
  isLeg: boolean
}

const bodyPoints = Array.from({ length: BODY.up * BODY.across }, (_, index): BodyPoint => {
  const row = Math.floor(index / BODY.across)
  const column = index % BODY.across
  return {
    x: BODY.half * ((2 * column) / (BODY.across - 1) - 1),
    y: (BODY.height * (row + 0.5)) / BODY.up,
    isFoot: row === 0,
    isLeg: row < 3,
  }
})
const legPointCount = bodyPoints.filter(({ isLeg }) => isLeg).length

/** A character is drawn half transparent if at least this fraction of its points is hidden. */
const MIN_HIDDEN_FRACTION = 0.36
/**
 * A character is also half transparent if at least this fraction of its leg points is hidden. Otherwise it would seem
 * to stand on a roof.
 */
const MIN_HIDDEN_LEG_FRACTION = 0.55

/** Scenery with a roof. Where a character behind it would seem to stand on the ridge, the cell is blocked. */
const ROOFED_SCENERY: readonly SceneryKind[] = [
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
const MAX_POLE_HALF_WIDTH = 12

function isPole(kind: SceneryKind) {
  const [half] = groundSizes[kind]
  return half > 0 && half <= MAX_POLE_HALF_WIDTH
}

/**
 * Marks the cells in which a character stands behind something, and blocks those in which it would seem to stand on a
 * roof. `scale` is the scale at which the stamps are drawn.
 */
export function markCoveredCells(
  rows: number[][],
  scenery: readonly Scenery[],
  stamps: readonly Stamp[],
  scale: number,
) {
  const hiddenPoints = rows.map(row => row.map(() => new Set<BodyPoint>()))
  const feetOnRoof = rows.map(row => row.map(() => new Set<BodyPoint>()))
  for (const [index, thing] of scenery.entries()) {
    if (isPole(thing.kind)) continue
    const hasRoof = ROOFED_SCENERY.includes(thing.kind)
    for (const { row, column, point } of findHiddenPoints(rows, thing, stamps[index]!, scale)) {
      hiddenPoints[row]![column]!.add(point)
      if (point.isFoot && hasRoof) feetOnRoof[row]![column]!.add(point)
    }
  }
  for (const [row, cells] of hiddenPoints.entries()) {
    for (const [column, hidden] of cells.entries()) {
      const isOnRoof = feetOnRoof[row]![column]!.size > BODY.across / 2
      if (hidesCharacter(hidden)) rows[row]![column] = HALF_TRANSPARENT
      else if (isOnRoof) rows[row]![column] = BLOCKED
    }
  }
}

function hidesCharacter(hidden: ReadonlySet<BodyPoint>) {
  const hiddenLegs = [...hidden].filter(({ isLeg }) => isLeg).length
  return (
    hidden.size >= MIN_HIDDEN_FRACTION * bodyPoints.length ||
    hiddenLegs >= MIN_HIDDEN_LEG_FRACTION * legPointCount
  )
}

/** For every walkable cell behind a thing: the points of a character there that the thing's picture hides. */
function* findHiddenPoints(rows: Rows, thing: Scenery, stamp: Stamp, scale: number) {
  const left = thing.x * scale - stamp.x
  const top = thing.y * scale - stamp.y
  const isOpaque = opacityTest(stamp)
  const firstRow = Math.max(0, Math.floor(top / scale / CELL_SIZE))
  const firstColumn = Math.max(0, Math.floor((left / scale - BODY.half) / CELL_SIZE))
  const lastColumn = Math.floor(((left + stamp.picture.width) / scale + BODY.half) / CELL_SIZE)
  for (let row = firstRow; (row + 0.5) * CELL_SIZE < thing.y - 10; row++) {
    for (let column = firstColumn; column <= lastColumn; column++) {
      if (!rows[row]?.[column]) continue
      for (const point of bodyPoints) {
        const x = (column + 0.5) * CELL_SIZE + point.x
        const y = (row + 0.5) * CELL_SIZE - point.y
        if (isOpaque(Math.round(x * scale - left), Math.round(y * scale - top))) yield { row, column, point }
      }
    }
  }
}

/** Tells whether a pixel of a stamp is opaque. Pixels outside of the picture are not. */
function opacityTest({ picture }: Stamp) {
  const { width, height } = picture
  const { data } = picture.getContext('2d').getImageData(0, 0, width, height)
  return (x: number, y: number) =>
    x >= 0 && y >= 0 && x < width && y < height && data[(y * width + x) * 4 + 3]! > 128
}
