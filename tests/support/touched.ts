import { engine } from '../../src/engine/engine'
import type { Node } from '../../src/engine/Node'
import type { Taker } from '../../src/engine/touch'
import { QVMouse } from '../../src/ui/widgets/QVMouse'

/** Fails when the finger that came down on a node reached nobody, or somebody else. */
export function expectTouched(node: Node, finger: number) {
  const takers = engine.touches.takersOf(finger)
  // A text often lies over its button, and does not stand in it.
  const around = (taker: Node) => ('text' in node && taker.parent) || taker
  const hasTaken = (taker: Taker) =>
    isOf(taker.node, node) || (isOf(node, around(taker.node)) && hears(taker))
  if (takers.some(hasTaken)) return
  const others = takers.map(taker => `"${taker.node.name}"`).join(' and ')
  throw new Error(`"${nameOf(node)}" was pressed, and ${others ? `only ${others}` : 'nobody'} took the touch`)
}

/** Whether it is the other one or stands in it. */
function isOf(node: Node, other: Node) {
  for (let each: Node | null = node; each; each = each.parent) if (each === other) return true
  return false
}

/** What only keeps touches from those below it, a panel's board for one, answers none. */
function hears({ listener }: Taker) {
  if (!(listener instanceof QVMouse)) return true
  return ['clickCB', 'upCB', 'moveCB'].some(name => Reflect.get(listener, name))
}

const nameOf = (node: Node) => ('text' in node && node.text ? node.text : node.name)
