import { CommonStaticType } from '../../data/CommonStaticType'

// Each companion has skins of one outfit type. The two lists have companions and outfit types in the same order.
const { advanceTypeList, fashionTypeList } = CommonStaticType

/** The companion that wears the skins of an outfit type. Undefined for clothes, which the character wears. */
export function findCompanionType(skinType: number) {
  return advanceTypeList[fashionTypeList.indexOf(skinType)]
}

/** The outfit type of a companion's skins. */
export function findSkinType(companionType: number) {
  return fashionTypeList[advanceTypeList.indexOf(companionType)]
}
