import type { Node } from './Node'

/** Something that happens to a node over a time; 'advance' answers whether it is over. */
export interface Action {
  /** Called once, when the action's turn comes. */
  start(node: Node): void
  /** Gives back the seconds that it did not need, or less than 0 while it goes on. */
  advance(node: Node, seconds: number): number
}

/** Six steps of a sixtieth make a little less than a tenth of a second. */
const ROUNDING = 1e-9

const running = new Map<Node, Action[]>()

export function runAction(node: Node, action: Action) {
  action.start(node)
  const actions = running.get(node)
  if (actions) actions.push(action)
  else running.set(node, [action])
}

export function stopActions(node: Node) {
  running.delete(node)
}

/** How many nodes have actions under way. */
export function countActiveNodes() {
  return running.size
}

/** One step of every action whose node stands in the scene; the others wait. */
export function stepActions(scene: Node, seconds: number) {
  if (running.size === 0) return
  for (const [node, actions] of [...running]) {
    if (node.getRoot() !== scene) continue
    for (const action of [...actions]) {
      // An earlier action may have stopped them all.
      if (running.get(node) !== actions) break
      if (action.advance(node, seconds) >= 0) actions.splice(actions.indexOf(action), 1)
    }
    if (actions.length === 0 && running.get(node) === actions) running.delete(node)
  }
}

function over(duration: number, begin: (node: Node) => (part: number) => void): Action {
  let elapsed = 0
  let apply: (part: number) => void
  return {
    start(node) {
      apply = begin(node)
    },
    advance(_node, seconds) {
      elapsed += seconds
      const rest = elapsed - duration
      const isOver = rest > -ROUNDING
      apply(isOver ? 1 : elapsed / duration)
      return isOver ? Math.max(0, rest) : rest
    },
  }
}

export function fadeTo(duration: number, opacity: number) {
  return over(duration, node => {
    const from = node.opacity
    return part => {
      node.opacity = from + (opacity - from) * part
    }
  })
}

export function delay(duration: number) {
  return over(duration, () => () => {})
}

export function call(callback: () => void): Action {
  return {
    start() {},
    advance(_node, seconds) {
      callback()
      return seconds
    },
  }
}

/** One after the other; what one leaves of a step goes to the next. */
export function sequence(...actions: Action[]): Action {
  let index = 0
  return {
    start(node) {
      actions[0]?.start(node)
    },
    advance(node, seconds) {
      let rest = seconds
      while (index < actions.length) {
        rest = actions[index]!.advance(node, rest)
        if (rest < 0) return rest
        actions[++index]?.start(node)
      }
      return rest
    },
  }
}
