import type { effectSheets } from '../../content/ids'
import type { Pen } from '../paint'
import { FULL_TURN } from './light'

export type Sheet = keyof typeof effectSheets

/** Paints one frame of an effect. `progress` runs from 0 to 1 over the effect, `index` is its place in its sheet. */
export type FramePainter = (pen: Pen, progress: number, index: number) => void

/** Joins the painters of a sheet's effects, in their order, to one painter for the whole sheet. */
export const onePainterPerEffect =
  (...painters: readonly FramePainter[]): FramePainter =>
  (pen, progress, index) =>
    painters[index]!(pen, progress, index)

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
