import { firstIds } from './ids'

const firstId = firstIds.welfare + 1

/** The blessings (福) that players collect during a holiday and exchange for rewards. */
export const blessings = {
  peace: firstId,
  plenty: firstId + 1,
  reunion: firstId + 2,
  fortune: firstId + 3,
} as const
