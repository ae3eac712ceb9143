import type { Node } from '../../src/engine/Node'

/** Whether a node is `ancestor` itself or one of its descendants. */
export function isWithin(node: Node, ancestor: Node) {
  for (let each: Node | null = node; each; each = each.parent) if (each === ancestor) return true
  return false
}
