/** The priority of a download. A file waits until no file of a higher priority is left. */
export const LoadOrder = {
  /** The player waits for the file, or already looks at the place where it will appear. */
  now: 0,
  /** The player will see it next. */
  soon: 1,
  later: 2,
} as const

export type LoadOrder = (typeof LoadOrder)[keyof typeof LoadOrder]
