import { awardRows } from '../../awards'
import { items } from '../../ids'
import type { Tables } from '../../rows'

/** The rewards for stars of the atlas (22) and for collected outfits (23). */
export default {
  awardTemplateList: awardRows([
    { type: 22, conditions: [5, 15, 30, 50, 80, 120], award: step => [[items.godIron, 5 * step]] },
    { type: 23, conditions: [1, 2, 3, 4, 6, 8], award: step => [[items.fashionTrim, 10 * step]] },
  ]),
} satisfies Tables
