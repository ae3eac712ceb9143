import { awardRows, IMMORTAL_RANKS, steadyAward } from '../../awards'
import { items, pills } from '../../ids'
import type { Tables } from '../../rows'

const upTo = (count: number) => Array.from({ length: count }, (_, i) => i + 1)

export default {
  awardTemplateList: awardRows([
    // The month card's gift of each day, by immortal rank
    {
      type: 5,
      conditions: upTo(IMMORTAL_RANKS),
      award: step => [
        [items.boundDiamond, 50 + 10 * step],
        [items.copper, 20000 * step],
      ],
    },
    // For those who come back, from the second rank on: experience, and what lies beside it
    {
      type: 6,
      conditions: upTo(IMMORTAL_RANKS - 1).map(rank => rank * 50000),
      award: step => [
        ...steadyAward(step),
        [items.boundDiamond, 50 * step],
        [pills.advance[7], 5 * step],
        [items.soulPill, step],
        [items.luckyToken, 1],
        [items.silverBox, 1],
        [items.washStone, step],
      ],
    },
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
