/** The priority of a download. A file starts only when all files with a lower number are loaded. */
export const LoadPriority = {
  /** The player waits for the file, or already looks at the place where it will appear. */
  now: 0,
  /** The player will see the file next. */
  soon: 1,
  later: 2,
} as const

export type LoadPriority = (typeof LoadPriority)[keyof typeof LoadPriority]
