import { CommonStaticType } from '../../../../src/data/CommonStaticType'
import { fashion } from '../../fashions'
import { fashions, figurePictures, icons } from '../../ids'
import type { Tables } from '../../rows'

const { style_fashion_cloth: CLOTH } = CommonStaticType

const worn = [
  fashion(fashions.jadeRobe, CLOTH, {
    name: '碧落青衫',
    icon: icons.robe,
    figure: figurePictures.swordsmanJade,
    career: 1,
  }),
  fashion(fashions.crimsonRobe, CLOTH, {
    name: '赤血丹心',
    icon: icons.robe,
    figure: figurePictures.swordsmanCrimson,
    career: 1,
    worth: 2,
  }),
  fashion(fashions.jadeDress, CLOTH, {
    name: '碧落罗裙',
    icon: icons.dress,
    figure: figurePictures.maidenJade,
    career: 2,
  }),
  fashion(fashions.crimsonDress, CLOTH, {
    name: '赤血丹心',
    icon: icons.dress,
    figure: figurePictures.maidenCrimson,
    career: 2,
    worth: 2,
  }),
]

export default { fashionTemplateList: worn } satisfies Tables
