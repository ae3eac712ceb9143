import { AwardType } from '../../../../src/data/templates/AwardTemplateList'
import { awardRows } from '../../awards'
import { items } from '../../ids'
import type { Tables } from '../../rows'

export default {
  awardTemplateList: awardRows([
    // Rewards for stars of the atlas, and for the number of outfits
    {
      type: AwardType.atlas,
      conditions: [5, 15, 30, 50, 80, 120],
      award: step => [[items.godIron, 5 * step]],
    },
    {
      type: AwardType.outfits,
      conditions: [1, 2, 3, 4, 6, 8],
      award: step => [[items.fashionTrim, 10 * step]],
    },
  ]),
} satisfies Tables
