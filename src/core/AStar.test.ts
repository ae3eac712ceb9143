import { describe, expect, test } from 'vitest'
import type { Point } from '../engine/geometry'
import { AStar } from './AStar'

const CELL_SIZE = 40
const VALUES: Record<string, number> = { '#': 0, '~': 200 }

/** A map drawn as a text: '#' is blocked, digits mark places on walkable cells. */
class Ground {
  readonly astar = new AStar()
  private readonly rows: string[]

  constructor(text: string) {
    this.rows = text.trim().split(/\s+/)
    this.astar.initFromData(
      this.rows.map(row => [...row].map(sign => VALUES[sign] ?? 100)),
      CELL_SIZE,
    )
  }

  /** The centre of the cell with that digit. */
  place(digit: number): Point {
    const row = this.rows.findIndex(text => text.includes(`${digit}`))
    return { x: (this.rows[row]!.indexOf(`${digit}`) + 0.5) * CELL_SIZE, y: (row + 0.5) * CELL_SIZE }
  }

  places() {
    const count = this.rows.join('').replace(/\D/g, '').length
    return Array.from({ length: count }, (_, i) => this.place(i + 1))
  }
}

describe('findPath', () => {
  test.each([
    [
      'straight over open ground',
      `.....
       1...2
       .....`,
    ],
    [
      'around a wall without cutting its corner',
      `.........
       .1....#..
       ......#..
       ......#4.
       ......23.`,
    ],
    [
      'through gaps in straight lines',
      `1........
       ....2#...
       .###.#...
       ...#.#...
       ....3....
       ...#.....
       .......4.`,
    ],
    [
      'over cells on which characters are drawn translucent',
      `....~~..
       .1..##..
       ..####..
       ..#.....
       .2.~..3.`,
    ],
  ])('leads %s', (_name, map) => {
    const ground = new Ground(map)
    const corners = ground.places()
    const search = () => ground.astar.findPath(corners[0]!, corners.at(-1)!)
    expect(search()).toEqual(corners)
    expect(search()).toEqual(corners)
  })

  test('begins and ends at the exact points, not at cell centres', () => {
    const { astar } = new Ground('..........')
    expect(astar.findPath({ x: 3, y: 39 }, { x: 399, y: 1 })).toEqual([
      { x: 3, y: 39 },
      { x: 399, y: 1 },
    ])
    expect(astar.findPath({ x: 3, y: 39 }, { x: 30, y: 5 })).toEqual([{ x: 30, y: 5 }])
  })

  test('ends beside a blocked goal, preferably in the row above it', () => {
    const ground = new Ground(`1..2.3
                               ...##.
                               ...##.`)
    const lastOf = (to: Point) => ground.astar.findPath(ground.place(1), to)?.at(-1)
    expect(lastOf({ x: 4 * CELL_SIZE + 1, y: CELL_SIZE + 1 })).toEqual(ground.place(2))
    expect(lastOf({ x: 9999, y: 20 })).toEqual(ground.place(3))
  })

  test.each([
    ['between two blocked cells that touch at their corners', '1# #2'],
    ['out of a closed area', '1.#.. ..#.. ###.. ....2'],
  ])('finds no path %s', (_name, map) => {
    const ground = new Ground(map)
    expect(ground.astar.findPath(ground.place(1), ground.place(2))).toBeNull()
  })

  test.each(['1. #2', '1# .2', '.1 2#', '#1 2.'])(
    'goes around the corner in "%s" in both directions',
    map => {
      const ground = new Ground(map)
      const [one, other] = [ground.place(1), ground.place(2)]
      expect([ground.astar.findPath(one, other), ground.astar.findPath(other, one)]).toMatchObject([
        { length: 3 },
        { length: 3 },
      ])
    },
  )

  test('gives up after searching 3000 cells', () => {
    const open = '.'.repeat(79)
    const wall = '#'.repeat(79)
    const turns = `${open}. ${wall}. ${open}. .${wall} `
    const ground = new Ground(
      `1${open} ${wall}. ${turns.repeat(17)}2${open} .${wall} ${turns.repeat(3)}3${open}`,
    )
    expect(ground.astar.findPath(ground.place(1), ground.place(2))).not.toBeNull()
    expect(ground.astar.findPath(ground.place(1), ground.place(3))).toBeNull()
  })

  test('finds no path on a map without walkable cells', () => {
    const { astar } = new Ground('### ###')
    expect(astar.findPath({ x: 60, y: 60 }, { x: 20, y: 20 })).toBeNull()
    expect(astar.getAroundNotEmpty(60, 60)).toBeNull()
    expect(new AStar().findPath({ x: 0, y: 0 }, { x: 1, y: 1 })).toBeNull()
  })
})

describe('the virtual pad', () => {
  // The player stands at 9.
  const open = `.......
                .......
                .4.3.2.
                .......
                .5.9.1.
                .......
                .6.7.8.
                .......`

  test.each([
    [0, 1],
    [20, 1],
    [21, 2],
    [69, 2],
    [70, 3],
    [110, 3],
    [135, 4],
    [180, 5],
    [225, 6],
    [270, 7],
    [-90, 7],
    [339, 8],
    [340, 1],
    [-1, 1],
  ])('at %i degrees leads two cells towards the digit %i', (degrees, place) => {
    const ground = new Ground(open)
    expect(ground.astar.getForeworkCanwalkPoint(ground.place(9), degrees, 2)).toEqual(ground.place(place))
  })

  test.each([
    ['stops in front of a wall', '91#', 0],
    ['leads past a blocked cell on the left if it leans to the left', '.1. 9#. ...', 5],
    ['leads past a blocked cell on the right if it leans to the right', '... 9#. .1.', 355],
    ['turns by 90 degrees if the diagonal is blocked, too', '1#. 9#. ...', 0],
  ])('%s', (_name, map, degrees) => {
    const ground = new Ground(map)
    expect(ground.astar.getForeworkCanwalkPoint(ground.place(9), degrees, 2)).toEqual(ground.place(1))
  })

  test('leads nowhere if the player is walled in or stands in a wall', () => {
    const { astar } = new Ground('### #.# ###')
    expect(
      [0, 45, 90, 200].map(degrees => astar.getForeworkCanwalkPoint({ x: 60, y: 60 }, degrees, 2)),
    ).toEqual([null, null, null, null])
    expect(astar.getForeworkCanwalkPoint({ x: 20, y: 60 }, 0, 2)).toBeNull()
  })
})
