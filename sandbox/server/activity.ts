import { keep } from './keep'
import type { Role } from './Role'

/** The points for what somebody did on a day: today's, and those of the day before. */
export const activityOf = keep((_role: Role) => ({ today: 0, yesterday: 0 }))
