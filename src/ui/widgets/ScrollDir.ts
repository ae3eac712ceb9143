/** The axis along which a view scrolls. The values are those in layouts. */
export const ScrollDir = {
  none: -1,
  vertical: 1,
  horizontal: 2,
} as const

export type ScrollDir = (typeof ScrollDir)[keyof typeof ScrollDir]
