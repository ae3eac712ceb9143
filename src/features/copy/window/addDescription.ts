import { facade } from '../../../core/roots'
import type { QVNode } from '../../../ui/widgets/QVNode'

const OFFSET_Y = 46
const WIDTH = 324

/** Adds a text from the table of descriptions below its heading. */
export function addDescription(view: QVNode, heading: string, description: number) {
  const { x, y, parent } = view.find(heading)
  const text = facade.descriptTable.getDescript(description)
  const label = view.own(facade.displayFactory.newRichLabel(WIDTH, text))
  label.setPosition(x, y - OFFSET_Y)
  parent?.addChild(label, 1)
}
