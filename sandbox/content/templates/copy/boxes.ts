import { AwardType } from '../../../../src/data/templates/AwardTemplateList'
import { awardRows, copperAndStones } from '../../awards'
import type { Tables } from '../../rows'

export default {
  awardTemplateList: awardRows([
    // The stars that open the boxes in the cultivation copy (修仙之路)
    {
      type: AwardType.cultivation,
      conditions: [5, 10, 15, 30, 45, 60, 90, 120, 150, 180, 210, 243],
      award: copperAndStones,
    },
    // The levels of the demon tower that open its boxes
    {
      type: AwardType.demonTower,
      conditions: [10, 20, 30, 45, 60, 75, 95, 115, 135],
      award: copperAndStones,
    },
  ]),
} satisfies Tables
