import { LieMoTemplateInfo } from '../../../../src/data/templates/LieMoTemplateList'
import { items } from '../../ids'
import { rows, type Tables } from '../../rows'

/** Every exchange costs both kinds of souls. */
const soulPrice = (ofDemons: number, ofDevils: number) => [
  [items.demonSoul, ofDemons],
  [items.devilSoul, ofDevils],
]

const exchangeRows = rows(LieMoTemplateInfo, [
  { id: 1, materialList: soulPrice(10, 5), productList: [[items.soulPill, 1]] },
  { id: 2, materialList: soulPrice(30, 15), productList: [[items.godIron, 5]] },
  { id: 3, materialList: soulPrice(50, 25), productList: [[items.goldenBox, 1]] },
  { id: 4, materialList: soulPrice(3, 2), productList: [[items.strengthStone, 5]] },
  { id: 5, materialList: soulPrice(6, 6), productList: [[items.silverBox, 1]] },
  { id: 6, materialList: soulPrice(15, 20), productList: [[items.rerollStone, 5]] },
])

export default { lieMoTemplateList: exchangeRows } satisfies Tables
