import type { Node } from '../../src/engine/Node'
import { TabButton } from '../../src/ui/common/TabButton'
import { TabSheetButton } from '../../src/ui/common/TabSheetButton'

/** Classes of nodes that only draw or group. Nodes of all other classes are a panel, a row or a cell. */
const WIDGET = /^(QV\w*|Node|ImageView|Sprite|Label|ClippingNode)$/

/** All visible nodes of a view that react to a click. */
export const listAllButtons = (view: Node) =>
  listVisible(view).filter(node => Reflect.get(Reflect.get(node, 'mouse') ?? {}, 'clickCB'))

/** The buttons of a view, but only the first of those that repeat in each cell of a list. */
export function listButtons(view: Node): Node[] {
  const buttonByKind = new Map<string, Node>()
  for (const button of listAllButtons(view)) {
    if (!buttonByKind.has(kindOf(button))) buttonByKind.set(kindOf(button), button)
  }
  return [...buttonByKind.values()]
}

/**
 * Describes a button by its class, name and parent, to find it again in a reopened panel. Buttons that repeat in each
 * cell of a list get the same text.
 */
export const kindOf = (button: Node) =>
  `${button.constructor.name} ${button.name} ${button.parent?.constructor.name}`

/** The tabs of a view. */
export const listTabs = (view: Node) =>
  listVisible(view).filter(node => node instanceof TabButton || node instanceof TabSheetButton)

/** Names a button and the class that it belongs to, such as "delBtn of MailPanel", for the report of a fault. */
export function describeButton(button: Node) {
  let owner: Node = button
  while (owner.parent && WIDGET.test(owner.constructor.name)) owner = owner.parent
  return owner === button ? owner.constructor.name : `${button.name} of ${owner.constructor.name}`
}

/** Lists the visible nodes of a view, each before its children. */
export const listVisible = (node: Node): Node[] =>
  node.visible ? [node, ...node.children.flatMap(listVisible)] : []
