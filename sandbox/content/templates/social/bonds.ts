import { CommonStaticType } from '../../../../src/data/CommonStaticType'
import { HunPoTemplateInfo } from '../../../../src/data/templates/HunPoTemplateList'
import { MarryOathTemplateInfo } from '../../../../src/data/templates/MarryOathTemplateList'
import { items, ringPictures, tokenPictures } from '../../ids'
import { properties } from '../../properties'
import { rows, type Tables } from '../../rows'

const { sheJiao_marry, sheJiao_oath } = CommonStaticType

/** Each grade lets its levels rise by ten; the numbers are the gain of a level. */
const bondRows = [
  [sheJiao_marry, items.loveKnot],
  [sheJiao_oath, items.brotherScroll],
].flatMap(([type, item]) =>
  rows(
    HunPoTemplateInfo,
    [1, 2, 3].map(grade => ({
      level: 10 * grade,
      type,
      growth: {
        baseFight: 0,
        perFight: 0,
        attList: properties({ attack: 10 * grade, defence: 8 * grade, life: 100 * grade }),
      },
      needStarCount: grade,
      needItem: [item!, grade],
    })),
  ),
)

const BONDS = [
  {
    type: sheJiao_marry,
    names: ['银月之戒', '碧玉之戒', '神之戒'],
    fees: [99, 520, 1314],
    icons: ringPictures,
  },
  {
    type: sheJiao_oath,
    names: ['金兰帖', '桃园玉佩', '神之信物'],
    fees: [99, 399, 999],
    icons: tokenPictures,
  },
]

const marryOathRows = BONDS.flatMap(({ type, names, fees, icons: pictures }) =>
  rows(
    MarryOathTemplateInfo,
    names.map((name, i) => ({
      id: i + 1,
      type,
      name,
      iconPath: pictures[i]!,
      fee: fees[i]!,
      attList: properties({ attack: 200 * 3 ** i, defence: 150 * 3 ** i, life: 2000 * 3 ** i }),
    })),
  ),
)

export default {
  hunPoTemplateList: bondRows,
  marryOathTemplateList: marryOathRows,
} satisfies Tables
