import { perOwner } from './perOwner'
import type { Role } from './Role'

/** Points for daily activities, of today and of the day before. */
export const activityOf = perOwner((_role: Role) => ({ today: 0, yesterday: 0 }))
