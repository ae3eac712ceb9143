import { awardRows, steadyAward } from '../../awards'
import type { Tables } from '../../rows'

export default {
  awardTemplateList: awardRows([
    // Star boxes of the cultivation copy, boxes of the demon tower's floors
    { type: 1, conditions: [5, 10, 15, 30, 45, 60, 90, 120, 150, 180, 210, 243], award: steadyAward },
    { type: 2, conditions: [10, 20, 30, 45, 60, 75, 95, 115, 135], award: steadyAward },
  ]),
} satisfies Tables
