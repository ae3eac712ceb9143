/** What a touch callback is told: down is 'began', a click 'ended', a move or a release elsewhere 'cancelled'. */
export const TouchPhase = {
  began: 0,
  moved: 1,
  ended: 2,
  cancelled: 3,
} as const

export type TouchPhase = (typeof TouchPhase)[keyof typeof TouchPhase]
