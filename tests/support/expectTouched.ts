import { engine } from '../../src/engine/engine'
import type { Node } from '../../src/engine/Node'
import type { Taker } from '../../src/engine/touch'
import { QVMouse } from '../../src/ui/widgets/QVMouse'

/** Fails unless the node itself, or the button to which it belongs, took the touch of this finger. */
export function expectTouched(node: Node, finger: number) {
  const takers = engine.touches.takersOf(finger)
  // The text of a button is often its sibling, so a text also counts as touched if a sibling takes the touch.
  const isText = 'text' in node
  const belongsTo = (taker: Node) => isWithin(node, (isText && taker.parent) || taker)
  const hasTaken = (taker: Taker) =>
    isWithin(taker.node, node) || (belongsTo(taker.node) && reactsToTouches(taker))
  if (takers.some(hasTaken)) return
  const others = takers.map(taker => `"${taker.node.name}"`).join(' and ')
  throw new Error(`"${nameOf(node)}" was pressed, and ${others ? `only ${others}` : 'nobody'} took the touch`)
}

/** Whether a node is the other one or one of its descendants. */
function isWithin(node: Node, other: Node) {
  for (let each: Node | null = node; each; each = each.parent) if (each === other) return true
  return false
}

/** False for a node that only keeps touches from those below it, such as the board of a panel. */
function reactsToTouches({ listener }: Taker) {
  if (!(listener instanceof QVMouse)) return true
  return ['clickCB', 'upCB', 'moveCB'].some(name => Reflect.get(listener, name))
}

const nameOf = (node: Node) => ('text' in node && node.text ? node.text : node.name)
