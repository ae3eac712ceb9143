import { CommonStaticType } from '../../../../src/data/CommonStaticType'
import { fashionRow } from '../../fashions'
import { fashions, figurePictures, firstIds, icons } from '../../ids'
import type { Tables } from '../../rows'

const { style_fashion_cloth: CLOTH, style_fashion_horse: MOUNT } = CommonStaticType

const clothes = [
  fashionRow(fashions.jadeRobe, CLOTH, {
    name: '碧落青衫',
    icon: icons.robe,
    figure: figurePictures.swordsmanJade,
    career: 1,
  }),
  fashionRow(fashions.crimsonRobe, CLOTH, {
    name: '赤血丹心',
    icon: icons.robe,
    figure: figurePictures.swordsmanCrimson,
    career: 1,
    propertyFactor: 2,
  }),
  // Players can activate this outfit, but not upgrade it.
  fashionRow(firstIds.player + 1, CLOTH, {
    name: '明月素衣',
    icon: icons.robe,
    figure: figurePictures.swordsmanPlain,
    career: 1,
    maxStar: 1,
  }),
  fashionRow(fashions.jadeDress, CLOTH, {
    name: '碧落罗裙',
    icon: icons.dress,
    figure: figurePictures.maidenJade,
    career: 2,
  }),
  fashionRow(fashions.crimsonDress, CLOTH, {
    name: '赤血丹心',
    icon: icons.dress,
    figure: figurePictures.maidenCrimson,
    career: 2,
    propertyFactor: 2,
  }),
]

const { jadeDeer, rainbowDeer, cloudTiger, flameTiger, goldenDeer } = figurePictures

/**
 * Outfits of mounts. With the two in `growth/fashions.ts` they are enough to make the list in the outfit window scroll.
 */
const mounts = (
  [
    ['逐月灵鹿', jadeDeer],
    ['焚天赤虎', flameTiger],
    ['九霄云鹿', rainbowDeer],
    ['玄冰魄虎', cloudTiger],
    ['流金神鹿', goldenDeer],
  ] as const
).map(([name, figure], i) =>
  fashionRow(firstIds.player + 11 + i, MOUNT, {
    name,
    icon: i % 2 ? icons.tigerSkin : icons.deerSkin,
    figure,
    propertyFactor: 3 + i,
  }),
)

export default { fashionTemplateList: [...clothes, ...mounts] } satisfies Tables
