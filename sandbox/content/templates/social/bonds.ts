import { CommonStaticType } from '../../../../src/data/CommonStaticType'
import { HunPoTemplateInfo } from '../../../../src/data/templates/HunPoTemplateList'
import { MarryOathTemplateInfo } from '../../../../src/data/templates/MarryOathTemplateList'
import { items, oathTokenPictures, ringPictures } from '../../ids'
import { properties } from '../../properties'
import { rows, type Tables } from '../../rows'

const { sheJiao_marry, sheJiao_oath } = CommonStaticType

/**
 * Marriage rings and tokens of sworn brotherhood, each in two grades. All four ids differ, because they also select the
 * mark beside a player's name.
 */
const BONDS = [
  {
    type: sheJiao_marry,
    material: items.loveKnot,
    ids: [1, 2],
    names: ['银月之戒', '神之戒'],
    fees: [520, 1314],
    icons: ringPictures,
  },
  {
    type: sheJiao_oath,
    material: items.brotherScroll,
    ids: [3, 4],
    names: ['桃园玉佩', '神之信物'],
    fees: [399, 999],
    icons: oathTokenPictures,
  },
]

/** The levels of rings and tokens. Each grade allows ten more levels. `attList` is what each level adds. */
const bondRows = BONDS.flatMap(({ type, material, ids }) =>
  rows(
    HunPoTemplateInfo,
    ids.map((id, i) => ({
      level: 10 * (i + 1),
      type,
      growth: {
        baseFight: 0,
        perFight: 0,
        attList: properties({ attack: 10 * (i + 1), defence: 8 * (i + 1), life: 100 * (i + 1) }),
      },
      needStarCount: id,
      needItem: [material, i + 1],
    })),
  ),
)

const marryOathRows = BONDS.flatMap(({ type, ids, names, fees, icons }) =>
  rows(
    MarryOathTemplateInfo,
    ids.map((id, i) => ({
      id,
      type,
      name: names[i]!,
      iconPath: icons[i]!,
      fee: fees[i]!,
      attList: properties({ attack: 300 * 3 ** i, defence: 200 * 3 ** i, life: 3000 * 3 ** i }),
    })),
  ),
)

export default {
  hunPoTemplateList: bondRows,
  marryOathTemplateList: marryOathRows,
} satisfies Tables
