/** Mixes the red, green and blue of a single picture anew; the picture's own colour and opacity are left out. */
export class ColorProgram {
  /** Nine parts: what red, green and blue give to the new red, then to the new green, then to the new blue. */
  constructor(readonly matrix: readonly number[]) {}
}

export const grey = new ColorProgram([0.3, 0.6, 0.1, 0.3, 0.6, 0.1, 0.3, 0.6, 0.1])
