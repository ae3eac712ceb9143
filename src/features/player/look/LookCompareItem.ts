import { ColorType } from '../../../data/ColorType'
import { QVNode } from '../../../ui/widgets/QVNode'
import type { Comparison } from './compareCombatPower'

/** Shows the combat power of the other player, and how much more or less the local player has. */
function showComparison(view: QVNode, labelSuffix: string, { name, own, other }: Comparison) {
  const difference = own - other
  const isStronger = difference >= 0
  view.setTexts({
    [`name${labelSuffix}`]: name,
    [`num1${labelSuffix}`]: other,
    [`num2${labelSuffix}`]: isStronger
      ? [`+${difference}`, ColorType.lightGreen]
      : [difference, ColorType.red],
  })
}

/** The heading of a group in the comparison. Its rows fold out below. */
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

/** A row in an open group of the comparison. */
export class LookCompareItem2 extends QVNode {
  constructor() {
    super('lookCompareItem2.ExportJson')
  }

  show(row: Comparison) {
    showComparison(this, '_Copy0', row)
  }
}
