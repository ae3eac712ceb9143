import { LuckyTreasureTemplateInfo } from '../../../../src/data/templates/LuckyTreasureTemplateList'
import { GemKind, gemId, items } from '../../ids'
import { rows, type Tables } from '../../rows'

/**
 * On average a draw wins fewer diamonds than its token costs, even if bound diamonds and the diamonds in boxes count.
 * Otherwise players could earn diamonds without end.
 */
const luckyTreasureRows = rows(
  LuckyTreasureTemplateInfo,
  [1, 2].map(round => ({
    id: round,
    showItemList: [
      [items.silverBox, 2 * round],
      [items.copper, 50000 * round],
      [items.godIron, 5 * round],
      [items.strengthStone, 10 * round],
      [gemId(GemKind.attack, 2), round],
      [items.boundDiamond, 20 * round],
      [items.soulPill, 2 * round],
      [items.rerollStone, 3 * round],
      [items.fashionTrim, 5 * round],
      [items.diamond, 30],
    ],
    needItemId: items.luckyToken,
    oneFee: 1,
    tenFee: 9,
    itemList: [
      [items.silverBox, 1, 10],
      [items.silverBox, 3, 30],
      [items.goldenBox, 1, 60],
      [items.goldenBox, 3, 100],
    ],
  })),
)

export default { luckyTreasureTemplateList: luckyTreasureRows } satisfies Tables
