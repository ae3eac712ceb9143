import type { Point } from '../engine/geometry'
import { pickOne } from './pickOne'

/** In place of degrees while nobody pushes the virtual pad. */
export const NO_DIRECTION = 1000

/**
 * The eight directions, row by row around a figure. Points are the scene model's, whose y grows downwards.
 */
export const DirType = {
  leftTop: 1,
  top: 2,
  rightTop: 3,
  left: 4,
  right: 5,
  leftBottom: 6,
  bottom: 7,
  rightBottom: 8,

  getRadian(from: Point, to: Point) {
    return Math.atan2(to.y - from.y, to.x - from.x)
  },

  getDegree(from: Point, to: Point) {
    return (DirType.getRadian(from, to) * 180) / Math.PI
  },

  /** Figures are drawn only diagonally: always one of the four corners. */
  getDir(from: Point, to: Point) {
    const degree = DirType.getDegree(from, to)
    if (degree > 90) return DirType.leftBottom
    if (degree >= 0) return DirType.rightBottom
    return degree >= -90 ? DirType.rightTop : DirType.leftTop
  },

  getRandomDiagonalDir() {
    return pickOne(diagonals)!
  },

  isLeft(dir: number) {
    return dir === DirType.leftTop || dir === DirType.left || dir === DirType.leftBottom
  },

  isTop(dir: number) {
    return dir === DirType.leftTop || dir === DirType.top || dir === DirType.rightTop
  },
} as const

const diagonals = [DirType.leftTop, DirType.rightTop, DirType.leftBottom, DirType.rightBottom] as const
