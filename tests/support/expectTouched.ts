import { engine } from '../../src/engine/engine'
import type { Node } from '../../src/engine/Node'
import type { Taker } from '../../src/engine/touch'
import { QVMouse } from '../../src/ui/widgets/QVMouse'
import { isWithin } from './isWithin'

/** Fails unless the node itself, or the button to which it belongs, took the touch of this finger. */
export function expectTouched(node: Node, finger: number) {
  const takers = engine.touches.takersOf(finger)
  const isTouched = takers.some(
    taker => isWithin(taker.node, node) || (isPartOf(node, taker.node) && reactsToTouches(taker)),
  )
  if (isTouched) return
  const others = takers.map(taker => `"${taker.node.name}"`).join(' and ')
  throw new Error(`"${nameOf(node)}" was pressed, and ${others ? `only ${others}` : 'nobody'} took the touch`)
}

/** Whether a node belongs to a button. The text of a button is often its sibling. */
function isPartOf(node: Node, button: Node) {
  const isText = 'text' in node
  return isWithin(node, (isText && button.parent) || button)
}

/** False for a node that only keeps touches from those below it, such as the board of a panel. */
function reactsToTouches({ listener }: Taker) {
  if (!(listener instanceof QVMouse)) return true
  return ['clickCB', 'upCB', 'moveCB'].some(name => Reflect.get(listener, name))
}

const nameOf = (node: Node) => ('text' in node && node.text ? node.text : node.name)
