import { AwardType } from '../../../../src/data/templates/AwardTemplateList'
import { awardRows, copperAndStones, immortalRanks } from '../../awards'
import { items, pills } from '../../ids'
import type { Tables } from '../../rows'

export default {
  awardTemplateList: awardRows([
    // One reward for each immortal rank
    {
      type: AwardType.monthCard,
      conditions: immortalRanks,
      award: step => [
        [items.boundDiamond, 50 + 10 * step],
        [items.copper, 20000 * step],
      ],
    },
    // One reward for each immortal rank from the second on. The condition is the experience that the player gets.
    {
      type: AwardType.returnGift,
      conditions: immortalRanks.slice(0, -1).map(rank => rank * 50000),
      award: step => [
        ...copperAndStones(step),
        [items.boundDiamond, 50 * step],
        [pills.advance.universal, 5 * step],
        [items.soulPill, step],
        [items.luckyToken, 1],
        [items.silverBox, 1],
        [items.rerollStone, step],
      ],
    },
    {
      type: AwardType.extensionPack,
      conditions: [''],
      award: () => [
        [items.boundDiamond, 100],
        [items.goldenBox, 1],
      ],
    },
  ]),
} satisfies Tables
