import { facade } from '../../../core/roots'
import type { QVNode } from '../../../ui/widgets/QVNode'

const BELOW = 46
const WIDTH = 324

/** An explanation below its heading. */
export function addDescription(view: QVNode, heading: string, description: number) {
  const { x, y, parent } = view.find(heading)
  const text = facade.descriptTable.getDescript(description)
  const label = view.own(facade.displayFactory.newRichLabel(WIDTH, text))
  label.setPosition(x, y - BELOW)
  parent?.addChild(label, 1)
}
