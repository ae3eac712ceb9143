/** The one axis along which a view scrolls, as layouts store it. */
export const ScrollDir = {
  none: -1,
  vertical: 1,
  horizontal: 2,
} as const

export type ScrollDir = (typeof ScrollDir)[keyof typeof ScrollDir]
