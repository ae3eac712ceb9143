import { facade } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'

const { style_FaBao, style_Foot, style_Horse, style_Pet, style_ShenJian, style_Wind, style_ZhengLing } =
  CommonStaticType

/** The companion that each tutorial copy gives, in the order of the copies. */
export const companionStyles: readonly number[] = [
  style_Horse,
  style_Pet,
  style_Wind,
  style_Foot,
  style_FaBao,
  style_ZhengLing,
  style_ShenJian,
]

/** The server decides whether the player has won it. */
export function claimCompanion(copyIndex: number) {
  const style = companionStyles[copyIndex]
  if (style === style_Pet) facade.fashionMessageSender.sendJihuoPet()
  else if (style !== undefined) facade.fashionMessageSender.sendJihuo(style)
}
