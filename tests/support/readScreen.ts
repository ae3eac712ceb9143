import type { Node } from '../../src/engine/Node'

/** A visible node; x and y are its centre in design coordinates. */
export interface Seen {
  name: string
  text: string
  x: number
  y: number
}

/**
 * Lists all visible nodes in the order in which they are drawn. The source of this function is also sent to a browser
 * page and runs there, so it may use nothing but its argument.
 */
export function readScreen(scene: Node) {
  const seen: Seen[] = []
  const visit = (node: Node) => {
    if (!node.visible) return
    const { x, y } = node.toScene({ x: node.width / 2, y: node.height / 2 })
    seen.push({ name: node.name, text: 'text' in node ? String(node.text) : '', x, y })
    for (const child of node.children) visit(child)
  }
  visit(scene)
  return seen
}

/** Finds the top-most node with this text, or else the top-most one whose text contains it. */
export function findText(screen: readonly Seen[], text: string) {
  return screen.findLast(seen => seen.text === text) ?? screen.findLast(seen => seen.text.includes(text))
}
