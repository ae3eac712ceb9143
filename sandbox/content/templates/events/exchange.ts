import { LieMoTemplateInfo } from '../../../../src/data/templates/LieMoTemplateList'
import { items } from '../../ids'
import { rows, type Tables } from '../../rows'

/** Every exchange is paid with both. */
const souls = (ofDemons: number, ofDevils: number) => [
  [items.demonSoul, ofDemons],
  [items.devilSoul, ofDevils],
]

const lieMoRows = rows(LieMoTemplateInfo, [
  { id: 1, materialList: souls(10, 5), productList: [[items.soulPill, 1]] },
  { id: 2, materialList: souls(30, 15), productList: [[items.godIron, 5]] },
  { id: 3, materialList: souls(50, 25), productList: [[items.goldenBox, 1]] },
])

export default { lieMoTemplateList: lieMoRows } satisfies Tables
