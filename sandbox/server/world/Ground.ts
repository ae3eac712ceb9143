import { AStar } from '../../../src/core/AStar'
import type { Point } from '../../../src/engine/geometry'
import { CELL_SIZE, makeGrid, placeScenery } from '../../content/maps/grid'
import { findMapPlan } from '../../content/maps/plans'

/** The walkable cells of a map. Monsters and bots find their paths with the client's own path search. */
export class Ground {
  private static readonly groundByPath = new Map<string, Ground>()
  private readonly cells = new AStar()

  private constructor(path: string) {
    const plan = findMapPlan(path)
    this.cells.initFromData(makeGrid(plan, placeScenery(plan)), CELL_SIZE)
  }

  /** The ground of a map, by the path of its files. Loaded once. */
  static of(path: string) {
    const known = Ground.groundByPath.get(path) ?? new Ground(path)
    Ground.groundByPath.set(path, known)
    return known
  }

  isOpen({ x, y }: Readonly<Point>) {
    return !this.cells.isEmpty(Math.floor(y / CELL_SIZE), Math.floor(x / CELL_SIZE))
  }

  /**
   * Returns a path that always begins with `from`, though the search leaves it out if both are in the same cell.
   * It is empty if the target cannot be reached.
   */
  findPath(from: Readonly<Point>, to: Readonly<Point>): Point[] {
    const path = this.cells.findPath(from, to) ?? []
    return path.length === 1 ? [{ ...from }, ...path] : path
  }

  /** The nearest walkable point: the point itself if it is walkable. */
  nearestOpen(point: Readonly<Point>): Point {
    const { x, y } = point
    return (this.isOpen(point) ? null : this.cells.getAroundNotEmpty(x, y)) ?? { x, y }
  }
}
