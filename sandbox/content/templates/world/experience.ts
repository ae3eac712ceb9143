import { ExpTemplateInfo } from '../../../../src/data/templates/ExpTemplateList'
import { filled } from '../../../../src/net/wire'
import type { Tables } from '../../rows'

const MAX_LEVEL = 100

/**
 * The experience for the next level: a few fights at first, a few dozen at level 20, an evening at level 60. The last
 * levels take weeks.
 */
const experienceOf = (level: number) =>
  Math.round((40 + 6 * level ** 2.3 + 250 * Math.max(0, level - 50) ** 2.3) / 10) * 10

let totalExp = 0

export const experienceRows = Array.from({ length: MAX_LEVEL }, (_, i) => {
  const level = i + 1
  const row = filled(ExpTemplateInfo, { level, exp: experienceOf(level), totalExp })
  totalExp += row.exp
  return row
})

export default {
  expTemplateList: experienceRows,
} satisfies Tables
