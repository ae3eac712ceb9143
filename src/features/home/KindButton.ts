import { onClick } from '../../ui/common/onClick'
import { QVImageView } from '../../ui/widgets/QVImageView'
import { QVNode } from '../../ui/widgets/QVNode'

/** A button of a column of which one is chosen. */
export class KindButton extends QVNode {
  constructor(layoutName: string, select: () => unknown) {
    super(layoutName)
    this.setSelect(false)
    onClick(this, select, this, true)
  }

  setSelect(isSelected: boolean) {
    this.find('btnImg', QVImageView).setFrame(`btn/ui_btn1_${isSelected ? 2 : 1}.png`)
  }
}
