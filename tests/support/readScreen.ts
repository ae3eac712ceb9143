import type { Node } from '../../src/engine/Node'

/** One thing on the screen; x and y are its centre in design coordinates. */
export interface Seen {
  name: string
  text: string
  x: number
  y: number
}

/** All that is visible, bottom-most first. It uses nothing but its argument, so that it also runs inside a page. */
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

/** The top-most thing with this text. A part of it is enough, unless something has exactly this text. */
export function findText(screen: readonly Seen[], text: string) {
  return screen.findLast(seen => seen.text === text) ?? screen.findLast(seen => seen.text.includes(text))
}
