import type { Node } from '../../src/engine/Node'
import { TabButton } from '../../src/ui/common/TabButton'

/** What a finger can press in a view. Of cells that are alike the first speaks for all. */
export function listButtons(view: Node): Node[] {
  const buttons = new Map<string, Node>()
  for (const node of listShown(view)) {
    if (!Reflect.get(Reflect.get(node, 'mouse') ?? {}, 'clickCB')) continue
    const name = `${describe(node)} ${node.parent?.constructor.name}`
    if (!buttons.has(name)) buttons.set(name, node)
  }
  return [...buttons.values()]
}

/** What turns its pages. */
export const listTabs = (view: Node) => listShown(view).filter(node => node instanceof TabButton)

export const describe = (node: Node) => `${node.constructor.name} ${node.name}`

const listShown = (node: Node): Node[] => (node.visible ? [node, ...node.children.flatMap(listShown)] : [])
