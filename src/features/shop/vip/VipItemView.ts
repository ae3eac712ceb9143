import { ColorType } from '../../../data/ColorType'
import { getText } from '../../../data/getText'
import { QVNode } from '../../../ui/widgets/QVNode'
import { QVSprite } from '../../../ui/widgets/QVSprite'

/** The values of privileges up to this id are percentages. */
const LAST_PERCENTAGE_PRIVILEGE = 3

/** A privilege, with its values for a VIP level and for the next one. */
export class VipItemView extends QVNode {
  /** Each privilege contains its kind and its value. */
  constructor(current: readonly number[] | undefined, next: readonly number[]) {
    super('vipInfoItem.ExportJson')
    const [kind = 0, nextValue = 0] = next
    const currentValue = current?.[1] ?? 0
    const name = getText(`VipItemView.text${kind}`)
    const unit = kind <= LAST_PERCENTAGE_PRIVILEGE ? '%' : ''
    const currentText = `+${currentValue}${unit}`
    this.find('iconImg', QVSprite).setFrame(`icon/ui_vipPlusIcon${kind}.png`)
    this.setTexts({
      propName1: name,
      propName2: name,
      propValue1: currentValue > 0 ? [currentText, ColorType.smoke] : currentText,
      propValue2: `+${nextValue}${unit}`,
    })
  }
}
