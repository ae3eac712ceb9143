import { COVERAGE } from './Drawing'

export const MOST_PROGRAMS = 8
/** Smaller numbers are the engine's own ways of drawing. */
const FIRST_ID = COVERAGE + 1

/** In the order of their numbers; the graphics card knows them all. */
export const colorPrograms: ColorProgram[] = []

/** Mixes the red, green and blue of a single picture anew; the picture's own colour and opacity are left out. */
export class ColorProgram {
  /** What the batch calls it by. */
  readonly id: number

  /** Nine parts: what red, green and blue give to the new red, then to the new green, then to the new blue. */
  constructor(readonly matrix: readonly number[]) {
    if (colorPrograms.length === MOST_PROGRAMS)
      throw new Error(`There are ${MOST_PROGRAMS} colour programs already`)
    this.id = FIRST_ID + colorPrograms.push(this) - 1
  }
}

export const grey = new ColorProgram([0.3, 0.6, 0.1, 0.3, 0.6, 0.1, 0.3, 0.6, 0.1])
