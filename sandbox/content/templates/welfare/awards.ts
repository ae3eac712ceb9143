import { awardRows, copperAndStones, IMMORTAL_RANK_COUNT } from '../../awards'
import { items, pills } from '../../ids'
import type { Tables } from '../../rows'

const upTo = (count: number) => Array.from({ length: count }, (_, i) => i + 1)

export default {
  awardTemplateList: awardRows([
    // The daily gift of the month card, by immortal rank
    {
      type: 5,
      conditions: upTo(IMMORTAL_RANK_COUNT),
      award: step => [
        [items.boundDiamond, 50 + 10 * step],
        [items.copper, 20000 * step],
      ],
    },
    // For players who return after a long time, from the second immortal rank on. The condition is the experience that they get
    {
      type: 6,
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
    // For downloading the extension pack
    {
      type: 24,
      conditions: [''],
      award: () => [
        [items.boundDiamond, 100],
        [items.goldenBox, 1],
      ],
    },
  ]),
} satisfies Tables
