import type { Point } from '../engine/geometry'

/** Any step costs this, a diagonal one too. */
const STEP_COST = 10
/** What the search expects for each cell across and each cell down that is still missing. */
const ESTIMATED_COST = 10
/** A longer search would be felt in the frame. */
const MOST_EXPANSIONS = 3000

/** A cell's value from which on one can stand there. */
const WALKABLE = 100

const CLOSED = -1

/** Columns and rows to the eight neighbours, counter-clockwise from the right. */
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

/** So far from an axis a direction still counts as that axis, in degrees. */
const AXIS_REACH = 20

/**
 * Finds the way over a map's grid, the same every time: the server is told of it and expects no surprises. Cells are
 * kept in flat arrays with a blocked frame around them, so that nothing has to ask for the edges.
 */
export class AStar {
  private cellSize = 1
  private rowCount = 0
  private colCount = 0
  /** From a cell to the one below it. */
  private stride = 0
  private cells = new Uint8Array()

  // What a search knows of the cells that it has reached. 'search' tells whose knowledge it is.
  private search = 0
  private reachedBy = new Uint32Array()
  private parents = new Int32Array()
  private costs = new Int32Array()
  private totals = new Int32Array()
  /** Its place in the open list. */
  private places = new Int32Array()

  /** A binary heap, the cheapest cell first. */
  private openList = new Int32Array()
  private openCount = 0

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
    this.search = 0
    this.reachedBy = new Uint32Array(size)
    this.parents = new Int32Array(size)
    this.costs = new Int32Array(size)
    this.totals = new Int32Array(size)
    this.places = new Int32Array(size)
    this.openList = new Int32Array(size)
  }

  /** Blocked, as is everything outside of the map. */
  isEmpty(row: number, col: number) {
    return !this.isInside(row, col) || this.cells[this.getCell(row, col)]! < WALKABLE
  }

  /**
   * From where one stands over the corners of the way to its end, in pixels. A blocked goal gives way to the walkable
   * cell next to it. Nothing when there is no way, or too long a one.
   */
  findPath(start: Readonly<Point>, end: Readonly<Point>): Point[] | null {
    const startRow = this.toIndex(start.y)
    const startCol = this.toIndex(start.x)
    if (!this.isInside(startRow, startCol)) return null
    let goal = this.getCell(this.toIndex(end.y), this.toIndex(end.x))
    let target = end
    if (this.isEmpty(this.toIndex(end.y), this.toIndex(end.x))) {
      const around = this.getAroundNotEmpty(end.x, end.y)
      if (!around) return null
      target = around
      goal = this.getCell(this.toIndex(around.y), this.toIndex(around.x))
    }
    const first = this.getCell(startRow, startCol)
    if (!this.reach(first, goal)) return null
    const path = this.optimizePath(this.collectPath(first, goal)).map(cell => this.getCentre(cell))
    path[0] = { x: start.x, y: start.y }
    path[path.length - 1] = { x: target.x, y: target.y }
    return path
  }

  /** The middle of the nearest walkable cell around a point, ring by ring. */
  getAroundNotEmpty(sceneX: number, sceneY: number): Point | null {
    const row = this.toIndex(sceneY)
    const col = this.toIndex(sceneX)
    const lastRow = this.rowCount - 1
    const lastCol = this.colCount - 1
    const lastRing = Math.max(row, lastRow - row, col, lastCol - col)
    for (let ring = 1; ring <= lastRing; ring++) {
      const top = Math.max(row - ring, 0)
      const bottom = Math.min(row + ring, lastRow)
      const left = Math.max(col - ring, 0)
      const right = Math.min(col + ring, lastCol)
      const found =
        this.findWalkable(top, left, 0, 1, right - left) ??
        this.findWalkable(bottom, left, 0, 1, right - left) ??
        this.findWalkable(top, left, 1, 0, bottom - top) ??
        this.findWalkable(top, right, 1, 0, bottom - top)
      if (found !== null) return this.getCentre(found)
    }
    return null
  }

  /**
   * Where the virtual pad leads: so many cells straight ahead, or one step aside when the way is blocked at once.
   * The degrees run counter-clockwise from the right.
   */
  getForeworkCanwalkPoint(selfPos: Readonly<Point>, degrees: number, cellCount: number): Point | null {
    const row = this.toIndex(selfPos.y)
    const col = this.toIndex(selfPos.x)
    if (this.isEmpty(row, col)) return null
    const angle = degrees < 0 ? degrees + 360 : degrees
    const axis = Math.round(angle / 90) * 90
    const middle = Math.abs(angle - axis) <= AXIS_REACH ? axis : Math.floor(angle / 90) * 90 + 45
    const main = middle / 45
    const side = angle > middle || angle === 0 ? 1 : -1

    let steps = 0
    while (steps < cellCount && this.canStep(row, col, main, steps + 1)) steps++
    if (steps > 0) return this.getPosByDirType(row, col, main, steps)
    if (this.canStep(row, col, main + side, 1)) return this.getPosByDirType(row, col, main + side, 1)
    if (this.canStep(row, col, main + 2 * side, 1)) return this.getPosByDirType(row, col, main + 2 * side, 1)
    return null
  }

  // ---- cells

  private toIndex(position: number) {
    return Math.floor(position / this.cellSize)
  }

  private getCell(row: number, col: number) {
    return (row + 1) * this.stride + col + 1
  }

  private isInside(row: number, col: number) {
    return row >= 0 && row < this.rowCount && col >= 0 && col < this.colCount
  }

  private getCentre(cell: number): Point {
    const { stride, cellSize } = this
    return { x: ((cell % stride) - 0.5) * cellSize, y: (Math.floor(cell / stride) - 0.5) * cellSize }
  }

  private findWalkable(row: number, col: number, rowStep: number, colStep: number, steps: number) {
    for (let i = 0; i <= steps; i++) {
      const isBlocked = this.isEmpty(row + i * rowStep, col + i * colStep)
      if (!isBlocked) return this.getCell(row + i * rowStep, col + i * colStep)
    }
    return null
  }

  private canStep(row: number, col: number, direction: number, steps: number) {
    const [x, y] = DIRECTIONS.at(direction % 8)!
    return !this.isEmpty(row + y * steps, col + x * steps)
  }

  private getPosByDirType(row: number, col: number, direction: number, steps: number) {
    const [x, y] = DIRECTIONS.at(direction % 8)!
    return this.getCentre(this.getCell(row + y * steps, col + x * steps))
  }

  // ---- the search

  /** Whether the goal was found; the parents then lead back from it. */
  private reach(start: number, goal: number) {
    const { cells, places, openList, stride } = this
    this.search++
    this.openCount = 0
    this.open(start, start, 0, 0)
    for (let expansions = 0; this.openCount > 0 && expansions < MOST_EXPANSIONS; expansions++) {
      const cell = openList[0]!
      places[cell] = CLOSED
      if (cell === goal) return true
      this.shiftOpenList()
      const up = cells[cell - stride]! >= WALKABLE
      const down = cells[cell + stride]! >= WALKABLE
      const left = cells[cell - 1]! >= WALKABLE
      const right = cells[cell + 1]! >= WALKABLE
      // Row by row, and never around a blocked corner.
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

  private visit(cell: number, from: number, goal: number) {
    if (this.cells[cell]! < WALKABLE) return
    const cost = this.costs[from]! + STEP_COST
    if (this.reachedBy[cell] !== this.search) {
      this.open(cell, from, cost, this.estimate(cell, goal))
      return
    }
    const place = this.places[cell]!
    const saved = this.costs[cell]! - cost
    if (place === CLOSED || saved <= 0) return
    this.parents[cell] = from
    this.costs[cell] = cost
    this.totals[cell]! -= saved
    this.sortOpenList(place)
  }

  private estimate(cell: number, goal: number) {
    const { stride } = this
    const columns = Math.abs((cell % stride) - (goal % stride))
    const rows = Math.abs(Math.floor(cell / stride) - Math.floor(goal / stride))
    return (columns + rows) * ESTIMATED_COST
  }

  private open(cell: number, parent: number, cost: number, estimate: number) {
    this.reachedBy[cell] = this.search
    this.parents[cell] = parent
    this.costs[cell] = cost
    this.totals[cell] = cost + estimate
    const place = this.openCount++
    this.openList[place] = cell
    this.places[cell] = place
    this.sortOpenList(place)
  }

  /** Up from that place, as long as the cell is cheaper than the one above it. */
  private sortOpenList(place: number) {
    const { openList, totals, places } = this
    const cell = openList[place]!
    const total = totals[cell]!
    let at = place
    while (at > 0) {
      const above = (at - 1) >> 1
      const other = openList[above]!
      if (total >= totals[other]!) break
      openList[at] = other
      places[other] = at
      at = above
    }
    openList[at] = cell
    places[cell] = at
  }

  /** The last cell takes the place of the first, and sinks below those that are cheaper. */
  private shiftOpenList() {
    const { openList, totals, places } = this
    const count = --this.openCount
    if (count === 0) return
    const cell = openList[count]!
    const total = totals[cell]!
    let at = 0
    for (let below = 1; below < count; below = 2 * at + 1) {
      const other = below + 1
      if (other < count && totals[openList[other]!]! < totals[openList[below]!]!) below = other
      const cheaper = openList[below]!
      if (total <= totals[cheaper]!) break
      openList[at] = cheaper
      places[cheaper] = at
      at = below
    }
    openList[at] = cell
    places[cell] = at
  }

  private collectPath(start: number, goal: number) {
    const path = [goal]
    for (let cell = goal; cell !== start; ) {
      cell = this.parents[cell]!
      path.push(cell)
    }
    return path.reverse()
  }

  // ---- the shape of the path

  /** Leaves out the cells that a straight line can pass by. */
  private optimizePath(path: readonly number[]) {
    const corners = [path[0]!]
    for (let i = 2; i < path.length; i++) {
      if (!this.isLineFree(corners.at(-1)!, path[i]!)) corners.push(path[i - 1]!)
    }
    if (path.length > 1) corners.push(path.at(-1)!)
    return corners
  }

  /** Whether there is ground under the whole line between two cells. */
  private isLineFree(one: number, other: number) {
    const { cells, stride } = this
    const isForward = one % stride < other % stride
    const from = isForward ? one : other
    const to = isForward ? other : one
    const width = (to % stride) - (from % stride)
    const rows = Math.floor(to / stride) - Math.floor(from / stride)
    const height = Math.abs(rows)
    const rowStep = rows > 0 ? stride : -stride
    if (width === height) return this.isDiagonalFree(from, rowStep + 1, width)

    // Along the longer side; the line leaves a row, or column, where it passes the middle between two.
    const long = Math.max(width, height)
    const slope = Math.min(width, height) / long
    const alongStep = width > height ? 1 : rowStep
    const asideStep = width > height ? rowStep : 1
    if (cells[from] === 0) return false
    let aside = 0
    for (let k = 1; k <= long; k++) {
      const comesIn = Math.abs((k - 0.5) * slope - aside) < 0.5
      const goesOut = Math.abs((k + 0.5) * slope - aside) >= 0.5
      if (!comesIn && goesOut) continue
      if (cells[from + k * alongStep + aside * asideStep] === 0) return false
      if (!goesOut) continue
      aside++
      if (cells[from + k * alongStep + aside * asideStep] === 0) return false
    }
    return true
  }

  /** A diagonal touches the cells on both of its sides. */
  private isDiagonalFree(from: number, step: number, length: number) {
    const { cells } = this
    for (let k = 0; k <= length; k++) {
      const cell = from + k * step
      if (cells[cell] === 0) return false
      if (k > 0 && cells[cell - 1] === 0) return false
      if (k < length && cells[cell + 1] === 0) return false
    }
    return true
  }
}
