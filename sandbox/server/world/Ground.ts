import { AStar } from '../../../src/core/AStar'
import type { Point } from '../../../src/engine/geometry'
import { CELL, gridOf, standing } from '../../content/maps/grid'
import { mapPlans } from '../../content/maps/plans'

/** Where one can walk on a map. Whoever lives there finds his way as the players do. */
export class Ground {
  private static readonly known = new Map<string, Ground>()
  private readonly cells = new AStar()

  private constructor(path: string) {
    const plan = mapPlans.find(plan => plan.path === path)
    if (!plan) throw new Error(`There is no map ${path}`)
    this.cells.initFromData(gridOf(plan, standing(plan)), CELL)
  }

  /** By the name of the map's files. */
  static of(path: string) {
    const known = Ground.known.get(path) ?? new Ground(path)
    Ground.known.set(path, known)
    return known
  }

  isOpen({ x, y }: Readonly<Point>) {
    return !this.cells.isEmpty(Math.floor(y / CELL), Math.floor(x / CELL))
  }

  /** From the first point on; nothing where no way leads to. */
  findWay(from: Readonly<Point>, to: Readonly<Point>): Point[] {
    return this.cells.findPath(from, to) ?? []
  }

  /** The point itself when one can stand there. */
  nearestOpen(point: Readonly<Point>): Point {
    const { x, y } = point
    return (this.isOpen(point) ? null : this.cells.getAroundNotEmpty(x, y)) ?? { x, y }
  }
}
