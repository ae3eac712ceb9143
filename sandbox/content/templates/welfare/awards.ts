import { AwardType } from '../../../../src/data/templates/AwardTemplateList'
import { awardRows, copperAndStones, IMMORTAL_RANK_COUNT } from '../../awards'
import { items, pills } from '../../ids'
import type { Tables } from '../../rows'

const upTo = (count: number) => Array.from({ length: count }, (_, i) => i + 1)

export default {
  awardTemplateList: awardRows([
    // One for each immortal rank
    {
      type: AwardType.monthCard,
      conditions: upTo(IMMORTAL_RANK_COUNT),
      award: step => [
        [items.boundDiamond, 50 + 10 * step],
        [items.copper, 20000 * step],
      ],
    },
    // One for each immortal rank from the second on. The condition is the experience that the player gets.
    {
      type: AwardType.returnGift,
      conditions: upTo(IMMORTAL_RANK_COUNT - 1).map(rank => rank * 50000),
      award: step => [
        ...copperAndStones(step),
        [items.boundDiamond, 50 * step],
        [pills.advance.universal, 5 * step],
        [items.soulPill, step],
        [items.luckyToken, 1],
        [items.silverBox, 1],
        [items.washStone, step],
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
