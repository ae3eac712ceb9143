import type { Node } from '../../src/engine/Node'
import { TabButton } from '../../src/ui/common/TabButton'
import { TabSheetButton } from '../../src/ui/common/TabSheetButton'

/** All visible nodes of a view that react to a click. */
export const listAllButtons = (view: Node) =>
  listVisible(view).filter(node => Reflect.get(Reflect.get(node, 'mouse') ?? {}, 'clickCB'))

/** The buttons of a view, but only the first of those that repeat in each cell of a list. */
export function listButtons(view: Node): Node[] {
  const buttons = new Map<string, Node>()
  for (const node of listAllButtons(view)) {
    const kind = `${describe(node)} ${node.parent?.constructor.name}`
    if (!buttons.has(kind)) buttons.set(kind, node)
  }
  return [...buttons.values()]
}

/** The tabs of a view. */
export const listTabs = (view: Node) =>
  listVisible(view).filter(node => node instanceof TabButton || node instanceof TabSheetButton)

export const describe = (node: Node) => `${node.constructor.name} ${node.name}`

const listVisible = (node: Node): Node[] =>
  node.visible ? [node, ...node.children.flatMap(listVisible)] : []
