import { readFileSync } from 'node:fs'
import { inflateSync } from 'fflate'
import { CELL_SIZE } from '../../sandbox/content/maps/grid'
import type { Point } from '../../src/engine/geometry'
import { ByteArray } from '../../src/net/ByteArray'
import { needContent } from './needContent'

/** Reads the data file of a map as the client does. */
export function readMap(picture: string) {
  needContent()
  const bytes = new ByteArray()
  bytes.initFromBytes(inflateSync(readFileSync(`public/res/imgs/map/${picture}.txt`)))
  const [id, width, height] = [bytes.readInt(), bytes.readInt(), bytes.readInt()]
  const [across, down] = [bytes.readShort(), bytes.readShort()]
  const readRow = () => Array.from({ length: across }, () => bytes.readUByte())
  return { id, width, height, rows: Array.from({ length: down }, readRow) }
}

/** Returns a map's cells at these points, such as `CommonStaticType.mapBlock_alpha` behind a tree. */
export function readCells(picture: string, points: readonly Readonly<Point>[]) {
  const { rows } = readMap(picture)
  return points.map(({ x, y }) => rows[Math.floor(y / CELL_SIZE)]![Math.floor(x / CELL_SIZE)]!)
}
