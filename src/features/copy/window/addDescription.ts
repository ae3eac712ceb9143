import { facade } from '../../../core/roots'
import type { QVNode } from '../../../ui/widgets/QVNode'

/** The distance from a heading down to its text. */
const HEADING_HEIGHT = 46
const TEXT_WIDTH = 324

/** Adds a text from the table of descriptions below its heading. */
export function addDescription(view: QVNode, headingName: string, textId: number) {
  const { x, y, parent } = view.find(headingName)
  const text = facade.descriptTable.getDescript(textId)
  const label = view.own(facade.displayFactory.newRichLabel(TEXT_WIDTH, text))
  label.setPosition(x, y - HEADING_HEIGHT)
  parent?.addChild(label, 1)
}
