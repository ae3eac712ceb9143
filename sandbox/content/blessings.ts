import { firstIds } from './ids'

const first = firstIds.welfare + 1

/** What players collect for the holiday's exchange. */
export const blessings = {
  peace: first,
  plenty: first + 1,
  reunion: first + 2,
  fortune: first + 3,
} as const
