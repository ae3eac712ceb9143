import { ColorType } from '../../../data/ColorType'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { Comparison } from './compareFights'

/** How strong the other is in something, and how far the own player is from that. */
function showComparison(view: QVNode, end: string, { name, own, other }: Comparison) {
  const more = own - other
  const text = more >= 0 ? `+${more}` : more
  view.setTexts({
    [`name${end}`]: name,
    [`num1${end}`]: other,
    [`num2${end}`]: [text, more >= 0 ? ColorType.lightGreen : ColorType.red],
  })
}

/** A group, which folds out its rows. */
export class LookCompareItem extends QVNode {
  private isFolded = true

  constructor() {
    super('lookCompareItem.ExportJson')
  }

  show(group: Comparison) {
    showComparison(this, '', group)
  }

  setFold(value: boolean) {
    this.isFolded = value
    this.find('imgIcon').scaleY = value ? 1 : -1
  }

  getFold() {
    return this.isFolded
  }
}

export class LookCompareItem2 extends QVNode {
  constructor() {
    super('lookCompareItem2.ExportJson')
  }

  show(row: Comparison) {
    showComparison(this, '_Copy0', row)
  }
}
