import { GLYPH_PROGRAM } from './Drawing'

export const MAX_COLOR_PROGRAMS = 8
/** Smaller ids are taken by `PLAIN_PROGRAM` and `GLYPH_PROGRAM`. */
export const FIRST_COLOR_PROGRAM = GLYPH_PROGRAM + 1

/** All colour programs, in the order of their ids. The shader contains the matrices of all of them. */
export const colorPrograms: ColorProgram[] = []

/** A colour matrix with which a picture can be drawn. A sprite ignores its own colour and opacity then. */
export class ColorProgram {
  readonly id: number

  /** Nine factors: the shares of red, green and blue in the new red, then in the new green, then in the new blue. */
  constructor(readonly matrix: readonly number[]) {
    if (colorPrograms.length === MAX_COLOR_PROGRAMS)
      throw new Error(`There are ${MAX_COLOR_PROGRAMS} colour programs already`)
    this.id = FIRST_COLOR_PROGRAM + colorPrograms.length
    colorPrograms.push(this)
  }
}

/** The factors follow how bright each colour looks to the eye. */
export const grey = new ColorProgram([0.3, 0.6, 0.1, 0.3, 0.6, 0.1, 0.3, 0.6, 0.1])
