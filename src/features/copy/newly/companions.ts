import { facade } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'

const { style_FaBao, style_Foot, style_Horse, style_Pet, style_ShenJian, style_Wind, style_ZhengLing } =
  CommonStaticType

/** The companions that the tutorial copies give, in the order of the copies: first a mount, then a pet, and so on. */
export const tutorialCompanions: readonly number[] = [
  style_Horse,
  style_Pet,
  style_Wind,
  style_Foot,
  style_FaBao,
  style_ZhengLing,
  style_ShenJian,
]

/** Claims the companion of a tutorial copy. The server decides whether the player has won it. */
export function claimCompanion(copyIndex: number) {
  const style = tutorialCompanions[copyIndex]
  if (style === style_Pet) facade.fashionMessageSender.sendJihuoPet()
  else if (style !== undefined) facade.fashionMessageSender.sendJihuo(style)
}
