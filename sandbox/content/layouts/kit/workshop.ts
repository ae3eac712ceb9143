import { group, type Items, image, list, panel } from './notation'
import { innerBoard } from './parts'
import { moneyCorner } from './sidePage'

/** What the column of the eight places leaves of the window. */
export const BENCH = { x: 284, y: 24, width: 604, height: 530 }
export const BENCH_MIDDLE = BENCH.x + BENCH.width / 2

/** A page of the workshop for one piece of the equipment at a time. */
export const workshop = (...items: Items) =>
  panel(
    960,
    640,
    moneyCorner,
    list('btnListView', 24, 24, 250, 530),
    image('bg', '', BENCH_MIDDLE, 289, { scaleX: 604 / 590 }),
    innerBoard(BENCH.x + 12, 36, BENCH.width - 24, 136),
    ...items,
  )

/** A place for a thing that is put in later. */
export const cell = (name: string, x: number, y: number) => [
  image('', 'cell/ui_cell1', x, y),
  group(name, x - 41, y - 41, 82, 82),
]
