import type { Point } from '../engine/geometry'
import { pickOne } from './pickOne'

/** The pad's direction (normally degrees) while the virtual pad is not touched. */
export const NO_DIRECTION = 1000

/**
 * The eight directions in which a character can look or walk. Points are in scene coordinates, where y grows downwards.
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

  /** The direction from one point to another. Always a diagonal one, because characters are drawn only in these. */
  getDir(from: Point, to: Point) {
    const degree = DirType.getDegree(from, to)
    if (degree > 90) return DirType.leftBottom
    if (degree >= 0) return DirType.rightBottom
    return degree >= -90 ? DirType.rightTop : DirType.leftTop
  },

  getRandomDiagonalDir() {
    return pickOne(diagonalDirections)!
  },

  isLeft(dir: number) {
    return dir === DirType.leftTop || dir === DirType.left || dir === DirType.leftBottom
  },

  isTop(dir: number) {
    return dir === DirType.leftTop || dir === DirType.top || dir === DirType.rightTop
  },
} as const

const diagonalDirections = [
  DirType.leftTop,
  DirType.rightTop,
  DirType.leftBottom,
  DirType.rightBottom,
] as const
