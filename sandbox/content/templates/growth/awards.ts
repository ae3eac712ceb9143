import { awardRows } from '../../awards'
import { items } from '../../ids'
import type { Tables } from '../../rows'

/** For stars of the atlas, and for appearances that were collected. */
export default {
  awardTemplateList: awardRows([
    { type: 22, conditions: [5, 15, 30], award: step => [[items.godIron, 5 * step]] },
    { type: 23, conditions: [2, 4, 6], award: step => [[items.fashionTrim, 10 * step]] },
  ]),
} satisfies Tables
