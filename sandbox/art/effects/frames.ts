import type { effectSheets } from '../../content/ids'
import type { Pen } from '../paint'
import { FULL_TURN } from './light'

export type Sheet = keyof typeof effectSheets

/** Paints one frame. `progress` runs from 0 to 1 over the effect, `row` is the index of the effect in its sheet. */
export type FramePainter = (pen: Pen, progress: number, row: number) => void

/** A sheet whose effects have little in common. Each has a painter of its own. */
export const inRows =
  (...painters: readonly FramePainter[]): FramePainter =>
  (pen, progress, row) =>
    painters[row]!(pen, progress, row)

/** Rises from 0 to 1 and falls back to 0, for lights that fade in and out. */
export const riseAndFall = (progress: number) => Math.sin(progress * Math.PI)
export const sineWave = (progress: number) => Math.sin(progress * FULL_TURN)

interface Place {
  x: number
  y: number
}

/** A place on a circle or on an ellipse around another place. */
export const placeAround = ({ x, y }: Place, angle: number, radiusX: number, radiusY = radiusX): Place => ({
  x: x + Math.cos(angle) * radiusX,
  y: y + Math.sin(angle) * radiusY,
})
