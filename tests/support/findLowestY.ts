import type { Node } from '../../src/engine/Node'
import { Sprite } from '../../src/engine/Sprite'

/** Where the lowest picture of the node and its children ends, in points above the lower edge of the screen. */
export function findLowestY(node: Node): number {
  const frame = node instanceof Sprite ? node.getSpriteFrame() : null
  const own = frame ? node.toScene({ x: 0, y: frame.bottom }).y : Number.POSITIVE_INFINITY
  return Math.min(own, ...node.children.map(findLowestY))
}
