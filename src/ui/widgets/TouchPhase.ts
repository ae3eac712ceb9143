/**
 * The phases that touch callbacks receive: `began` for down, and `ended` for a click. Moves, and releases outside of
 * the widget, are `cancelled`.
 */
export const TouchPhase = {
  began: 0,
  moved: 1,
  ended: 2,
  cancelled: 3,
} as const

export type TouchPhase = (typeof TouchPhase)[keyof typeof TouchPhase]
