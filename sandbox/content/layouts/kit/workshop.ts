import { type Items, imageSlot, list, panel } from './notation'
import { innerBoard } from './parts'
import { moneyCorner } from './sidePage'

/** The area to the right of the list with the eight equipment slots. */
export const WORK_AREA = { x: 284, y: 24, width: 604, height: 530 }
export const WORK_AREA_MIDDLE = WORK_AREA.x + WORK_AREA.width / 2

/** A page for working on one piece of equipment at a time, with a list to select it. */
export const workshop = (...items: Items) =>
  panel(
    960,
    640,
    moneyCorner,
    list('btnListView', 24, 24, 250, 530),
    imageSlot('bg', WORK_AREA_MIDDLE, 289, { scaleX: 604 / 590 }),
    innerBoard(WORK_AREA.x + 12, 36, WORK_AREA.width - 24, 136),
    ...items,
  )
