import { awardRows, copperAndStones } from '../../awards'
import type { Tables } from '../../rows'

export default {
  awardTemplateList: awardRows([
    // Star boxes of the road of cultivation (修仙之路), and boxes for the floors of the demon tower
    { type: 1, conditions: [5, 10, 15, 30, 45, 60, 90, 120, 150, 180, 210, 243], award: copperAndStones },
    { type: 2, conditions: [10, 20, 30, 45, 60, 75, 95, 115, 135], award: copperAndStones },
  ]),
} satisfies Tables
