import type { Point } from '../engine/geometry'

/** The cost of a step to a neighbouring cell, diagonal steps included. */
const STEP_COST = 10
/** The heuristic's cost for each column and each row between a cell and the goal. */
const ESTIMATED_COST_PER_CELL = 10
/** A search gives up after this many cells, so that it does not delay the frame. */
const MAX_EXPANSIONS = 3000

/** Cells with this grid value or a higher one are walkable. */
const MIN_WALKABLE = 100

/** The heap index of a cell that the search has finished with. */
const CLOSED = -1

/** Column and row offsets of the eight directions, counter-clockwise from the right. */
const DIRECTIONS = [
  [1, 0],
  [1, -1],
  [0, -1],
  [-1, -1],
  [-1, 0],
  [-1, 1],
  [0, 1],
  [1, 1],
] as const
const DEGREES_BETWEEN_DIRECTIONS = 45

/** A pad direction that differs from an axis by no more than this is treated as that axis. */
const AXIS_SNAP_DEGREES = 20

/** The angle of the direction in which the pad leads: an axis if it is near enough, otherwise a diagonal. */
function snapToDirection(angle: number) {
  const nearestAxis = Math.round(angle / 90) * 90
  if (Math.abs(angle - nearestAxis) <= AXIS_SNAP_DEGREES) return nearestAxis
  return Math.floor(angle / 90) * 90 + DEGREES_BETWEEN_DIRECTIONS
}

/**
 * A* path search over a map's walk grid. The search is deterministic because the path is also sent to the server. The
 * grid is a flat array with a border of blocked cells, so the search needs no bounds checks.
 */
export class AStar {
  private cellSize = 1
  private rowCount = 0
  private colCount = 0
  /** The index distance between a cell and the one below it. */
  private stride = 0
  /** The walk grid, row by row. Cells from `MIN_WALKABLE` on are walkable. */
  private cells = new Uint8Array()

  // Search data by cell. An entry is valid only if the cell's `reachedInSearch` is the current `searchId`, so a new
  // search does not have to clear the arrays.
  private searchId = 0
  /** For each cell, the id of the last search that reached it. */
  private reachedInSearch = new Uint32Array()
  private parents = new Int32Array()
  private costs = new Int32Array()
  /** For each cell, the cost of the way to it plus the estimate from there to the goal. */
  private totalCosts = new Int32Array()
  /** The cell's index in `openList`, or `CLOSED`. */
  private heapIndexes = new Int32Array()

  /** A binary heap of cells with the lowest total cost first. */
  private openList = new Int32Array()
  private openListLength = 0

  initFromData(grid: readonly ArrayLike<number>[], cellSize: number) {
    this.cellSize = cellSize
    this.rowCount = grid.length
    this.colCount = grid[0]?.length ?? 0
    this.stride = this.colCount + 2
    const size = this.stride * (this.rowCount + 2)
    this.cells = new Uint8Array(size)
    grid.forEach((row, i) => {
      this.cells.set(row, this.getCell(i, 0))
    })
    this.searchId = 0
    this.reachedInSearch = new Uint32Array(size)
    this.parents = new Int32Array(size)
    this.costs = new Int32Array(size)
    this.totalCosts = new Int32Array(size)
    this.heapIndexes = new Int32Array(size)
    this.openList = new Int32Array(size)
  }

  /** Whether a cell is blocked. Everything outside the map is. */
  isEmpty(row: number, col: number) {
    return !this.isInside(row, col) || this.cells[this.getCell(row, col)]! < MIN_WALKABLE
  }

  /**
   * The path as pixel points: the start, the corners and the end. If the end is blocked, the path leads to the nearest
   * walkable cell instead. Null if there is no path, or if the search takes too long.
   */
  findPath(start: Readonly<Point>, end: Readonly<Point>): Point[] | null {
    const startRow = this.toRowOrColumn(start.y)
    const startCol = this.toRowOrColumn(start.x)
    if (!this.isInside(startRow, startCol)) return null
    const isEndBlocked = this.isEmpty(this.toRowOrColumn(end.y), this.toRowOrColumn(end.x))
    const target = isEndBlocked ? this.getAroundNotEmpty(end.x, end.y) : end
    if (!target) return null

    const startCell = this.getCell(startRow, startCol)
    const goal = this.getCell(this.toRowOrColumn(target.y), this.toRowOrColumn(target.x))
    if (!this.search(startCell, goal)) return null
    const path = this.optimizePath(this.collectPath(startCell, goal)).map(cell => this.getCenter(cell))
    // The path leads over cell centres, but begins and ends at the exact points.
    path[0] = { x: start.x, y: start.y }
    path[path.length - 1] = { x: target.x, y: target.y }
    return path
  }

  /** The centre of the nearest walkable cell around a point, searched in growing square rings. */
  getAroundNotEmpty(sceneX: number, sceneY: number): Point | null {
    const row = this.toRowOrColumn(sceneY)
    const col = this.toRowOrColumn(sceneX)
    const lastRow = this.rowCount - 1
    const lastCol = this.colCount - 1
    const lastRing = Math.max(row, lastRow - row, col, lastCol - col)
    for (let ring = 1; ring <= lastRing; ring++) {
      const top = Math.max(row - ring, 0)
      const bottom = Math.min(row + ring, lastRow)
      const left = Math.max(col - ring, 0)
      const right = Math.min(col + ring, lastCol)
      const found =
        this.findWalkableInRow(top, left, right) ??
        this.findWalkableInRow(bottom, left, right) ??
        this.findWalkableInColumn(left, top, bottom) ??
        this.findWalkableInColumn(right, top, bottom)
      if (found !== null) return this.getCenter(found)
    }
    return null
  }

  /**
   * The point to which the virtual pad moves the player: up to `cellCount` cells straight ahead. If the first of them
   * is blocked, one cell in a neighbouring direction. Degrees run counter-clockwise from the right.
   */
  getForeworkCanwalkPoint(selfPos: Readonly<Point>, degrees: number, cellCount: number): Point | null {
    const row = this.toRowOrColumn(selfPos.y)
    const col = this.toRowOrColumn(selfPos.x)
    if (this.isEmpty(row, col)) return null
    const angle = degrees < 0 ? degrees + 360 : degrees
    const mainAngle = snapToDirection(angle)
    const mainDirection = mainAngle / DEGREES_BETWEEN_DIRECTIONS

    let steps = 0
    while (steps < cellCount && this.isWalkableAt(row, col, mainDirection, steps + 1)) steps++
    if (steps > 0) return this.getPosByDirType(row, col, mainDirection, steps)

    // Turn to the side to which the pad leans, by 45 degrees and then by 90.
    const leansCounterClockwise = angle > mainAngle || angle === 0
    const turn = leansCounterClockwise ? 1 : -1
    for (const direction of [mainDirection + turn, mainDirection + 2 * turn]) {
      if (this.isWalkableAt(row, col, direction, 1)) return this.getPosByDirType(row, col, direction, 1)
    }
    return null
  }

  // ---- cells

  private toRowOrColumn(position: number) {
    return Math.floor(position / this.cellSize)
  }

  private getCell(row: number, col: number) {
    return (row + 1) * this.stride + col + 1
  }

  private isInside(row: number, col: number) {
    return row >= 0 && row < this.rowCount && col >= 0 && col < this.colCount
  }

  private getCenter(cell: number): Point {
    const { stride, cellSize } = this
    return { x: ((cell % stride) - 0.5) * cellSize, y: (Math.floor(cell / stride) - 0.5) * cellSize }
  }

  private findWalkableInRow(row: number, firstCol: number, lastCol: number) {
    for (let col = firstCol; col <= lastCol; col++) if (!this.isEmpty(row, col)) return this.getCell(row, col)
    return null
  }

  private findWalkableInColumn(col: number, firstRow: number, lastRow: number) {
    for (let row = firstRow; row <= lastRow; row++) if (!this.isEmpty(row, col)) return this.getCell(row, col)
    return null
  }

  /** Whether the cell `steps` cells away is walkable. `direction` is an index into `DIRECTIONS` and may wrap around. */
  private isWalkableAt(row: number, col: number, direction: number, steps: number) {
    const [x, y] = DIRECTIONS.at(direction % 8)!
    return !this.isEmpty(row + y * steps, col + x * steps)
  }

  /** The centre of the cell that lies this many steps away in a direction (see `isWalkableAt`). */
  private getPosByDirType(row: number, col: number, direction: number, steps: number) {
    const [x, y] = DIRECTIONS.at(direction % 8)!
    return this.getCenter(this.getCell(row + y * steps, col + x * steps))
  }

  // ---- the search

  /** Answers whether the goal was found. `parents` then leads from it back to the start. */
  private search(start: number, goal: number) {
    const { cells, heapIndexes, openList, stride } = this
    this.searchId++
    this.openListLength = 0
    this.addToOpenList(start, start, 0, 0)
    for (let expansions = 0; this.openListLength > 0 && expansions < MAX_EXPANSIONS; expansions++) {
      const cell = openList[0]!
      heapIndexes[cell] = CLOSED
      if (cell === goal) return true
      this.shiftOpenList()
      const up = cells[cell - stride]! >= MIN_WALKABLE
      const down = cells[cell + stride]! >= MIN_WALKABLE
      const left = cells[cell - 1]! >= MIN_WALKABLE
      const right = cells[cell + 1]! >= MIN_WALKABLE
      // A diagonal step needs both cells beside it, so that no path cuts a corner.
      if (up && left) this.visit(cell - stride - 1, cell, goal)
      if (up) this.visit(cell - stride, cell, goal)
      if (up && right) this.visit(cell - stride + 1, cell, goal)
      if (left) this.visit(cell - 1, cell, goal)
      if (right) this.visit(cell + 1, cell, goal)
      if (down && left) this.visit(cell + stride - 1, cell, goal)
      if (down) this.visit(cell + stride, cell, goal)
      if (down && right) this.visit(cell + stride + 1, cell, goal)
    }
    return false
  }

  /** Opens a neighbour of the cell `from`, or updates it if the way over `from` is cheaper. */
  private visit(cell: number, from: number, goal: number) {
    if (this.cells[cell]! < MIN_WALKABLE) return
    const cost = this.costs[from]! + STEP_COST
    if (this.reachedInSearch[cell] !== this.searchId) {
      this.addToOpenList(cell, from, cost, this.estimateCost(cell, goal))
      return
    }
    const heapIndex = this.heapIndexes[cell]!
    const savedCost = this.costs[cell]! - cost
    if (heapIndex === CLOSED || savedCost <= 0) return
    this.parents[cell] = from
    this.costs[cell] = cost
    this.totalCosts[cell]! -= savedCost
    this.sortOpenList(heapIndex)
  }

  private estimateCost(cell: number, goal: number) {
    const { stride } = this
    const columns = Math.abs((cell % stride) - (goal % stride))
    const rows = Math.abs(Math.floor(cell / stride) - Math.floor(goal / stride))
    return (columns + rows) * ESTIMATED_COST_PER_CELL
  }

  private addToOpenList(cell: number, parent: number, cost: number, estimate: number) {
    this.reachedInSearch[cell] = this.searchId
    this.parents[cell] = parent
    this.costs[cell] = cost
    this.totalCosts[cell] = cost + estimate
    const heapIndex = this.openListLength++
    this.openList[heapIndex] = cell
    this.heapIndexes[cell] = heapIndex
    this.sortOpenList(heapIndex)
  }

  /** Sifts up: moves the cell at that heap index towards the front while it is cheaper than its parent in the heap. */
  private sortOpenList(heapIndex: number) {
    const { openList, totalCosts, heapIndexes } = this
    const cell = openList[heapIndex]!
    const total = totalCosts[cell]!
    let index = heapIndex
    while (index > 0) {
      const parentIndex = (index - 1) >> 1
      const parent = openList[parentIndex]!
      if (total >= totalCosts[parent]!) break
      openList[index] = parent
      heapIndexes[parent] = index
      index = parentIndex
    }
    openList[index] = cell
    heapIndexes[cell] = index
  }

  /** Removes the first cell of the heap: the last one replaces it and sifts down. */
  private shiftOpenList() {
    const { openList, totalCosts, heapIndexes } = this
    const count = --this.openListLength
    if (count === 0) return
    const cell = openList[count]!
    const total = totalCosts[cell]!
    let index = 0
    for (let childIndex = 1; childIndex < count; childIndex = 2 * index + 1) {
      const second = childIndex + 1
      const isSecondCheaper =
        second < count && totalCosts[openList[second]!]! < totalCosts[openList[childIndex]!]!
      if (isSecondCheaper) childIndex = second
      const child = openList[childIndex]!
      if (total <= totalCosts[child]!) break
      openList[index] = child
      heapIndexes[child] = index
      index = childIndex
    }
    openList[index] = cell
    heapIndexes[cell] = index
  }

  private collectPath(start: number, goal: number) {
    const path = [goal]
    for (let cell = goal; cell !== start; ) {
      cell = this.parents[cell]!
      path.push(cell)
    }
    return path.reverse()
  }

  // ---- smoothing the path

  /** Keeps only the cells at which the path has to turn. */
  private optimizePath(path: readonly number[]) {
    const corners = [path[0]!]
    for (let i = 2; i < path.length; i++) {
      if (!this.isLineFree(corners.at(-1)!, path[i]!)) corners.push(path[i - 1]!)
    }
    if (path.length > 1) corners.push(path.at(-1)!)
    return corners
  }

  /** Whether a straight line between the centres of two cells crosses no blocked cell. */
  private isLineFree(start: number, end: number) {
    // From left to right, so that the answer is the same in both directions.
    const isToTheRight = start % this.stride < end % this.stride
    return isToTheRight ? this.isLineFreeToTheRight(start, end) : this.isLineFreeToTheRight(end, start)
  }

  private isLineFreeToTheRight(from: number, to: number) {
    const { cells, stride } = this
    const width = (to % stride) - (from % stride)
    const rows = Math.floor(to / stride) - Math.floor(from / stride)
    const height = Math.abs(rows)
    const rowStep = rows > 0 ? stride : -stride
    if (width === height) return this.isDiagonalFree(from, rowStep + 1, width)

    // The line advances one cell at a time along the longer side of the rectangle between both cells, and now and then
    // one cell along the shorter side.
    const isFlat = width > height
    const longStep = isFlat ? 1 : rowStep
    const shortStep = isFlat ? rowStep : 1
    const length = Math.max(width, height)
    const slope = Math.min(width, height) / length
    let cell = from
    let shortSteps = 0
    for (let longSteps = 0; longSteps <= length; longSteps++) {
      if (cells[cell] === 0) return false
      const leavesSideways = (longSteps + 0.5) * slope >= shortSteps + 0.5
      if (leavesSideways) {
        cell += shortStep
        shortSteps++
        if (cells[cell] === 0) return false
      }
      cell += longStep
    }
    return true
  }

  /**
   * Whether a diagonal line is free of blocked cells. The cells beside it count, too, since it touches their corners.
   */
  private isDiagonalFree(from: number, step: number, length: number) {
    const { cells } = this
    for (let i = 0; i <= length; i++) {
      const cell = from + i * step
      if (cells[cell] === 0) return false
      if (i > 0 && cells[cell - 1] === 0) return false
      if (i < length && cells[cell + 1] === 0) return false
    }
    return true
  }
}
