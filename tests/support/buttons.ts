import type { Node } from '../../src/engine/Node'
import { TabButton } from '../../src/ui/common/TabButton'
import { TabSheetButton } from '../../src/ui/common/TabSheetButton'

/** All that a finger can press in a view. */
export const listAllButtons = (view: Node) =>
  listShown(view).filter(node => Reflect.get(Reflect.get(node, 'mouse') ?? {}, 'clickCB'))

/** Of cells that are alike the first speaks for all. */
export function listButtons(view: Node): Node[] {
  const buttons = new Map<string, Node>()
  for (const node of listAllButtons(view)) {
    const name = `${describe(node)} ${node.parent?.constructor.name}`
    if (!buttons.has(name)) buttons.set(name, node)
  }
  return [...buttons.values()]
}

/** What turns its pages. */
export const listTabs = (view: Node) =>
  listShown(view).filter(node => node instanceof TabButton || node instanceof TabSheetButton)

export const describe = (node: Node) => `${node.constructor.name} ${node.name}`

const listShown = (node: Node): Node[] => (node.visible ? [node, ...node.children.flatMap(listShown)] : [])
