import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** Privileges up to this number are percentages. */
const LAST_PERCENTAGE = 3

/** A privilege, with its values for a VIP level and for the next one. */
export class VipItemView extends QVNode {
  constructor(current: readonly number[] | undefined, next: readonly number[]) {
    super('vipInfoItem.ExportJson')
    const [kind = 0, nextValue = 0] = next
    const value = current?.[1] ?? 0
    const name = getText(`VipItemView.text${kind}`)
    const unit = kind <= LAST_PERCENTAGE ? '%' : ''
    this.find('iconImg', QVSprite).setFrame(`icon/ui_vipPlusIcon${kind}.png`)
    this.setTexts({
      propName1: name,
      propName2: name,
      propValue1: value > 0 ? [`+${value}${unit}`, ColorType.smoke] : `+0${unit}`,
      propValue2: `+${nextValue}${unit}`,
    })
  }
}
