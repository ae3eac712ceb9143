/** Whose turn it is on the line: each file waits until nothing more urgent is left. */
export const LoadOrder = {
  /** The player waits for it, or looks at its place. */
  now: 0,
  /** What he sees next. */
  soon: 1,
  later: 2,
} as const

export type LoadOrder = (typeof LoadOrder)[keyof typeof LoadOrder]
