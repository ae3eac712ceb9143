import { facade } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'

const { style_FaBao, style_Foot, style_Horse, style_Pet, style_ShenJian, style_Wind, style_ZhengLing } =
  CommonStaticType

/** What each of the newcomers' copies wins, in their order. */
export const companions: readonly number[] = [
  style_Horse,
  style_Pet,
  style_Wind,
  style_Foot,
  style_FaBao,
  style_ZhengLing,
  style_ShenJian,
]

/** The server judges whether it was won. */
export function acceptCompanion(index: number) {
  const style = companions[index]
  if (style === style_Pet) facade.fashionMessageSender.sendJihuoPet()
  else if (style !== undefined) facade.fashionMessageSender.sendJihuo(style)
}
