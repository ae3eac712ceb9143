import type { Node } from './Node'

/** Something that happens to a node over time, such as fading. */
export interface Action {
  /** Called once, before the first `advance`. */
  start(node: Node): void
  /** Returns the seconds that are left when the action is over, or a negative number while it goes on. */
  advance(node: Node, seconds: number): number
}

/** Sums of steps are not exact: six times a sixtieth is a little less than a tenth. */
const ROUNDING_ERROR = 1e-9

const runningActionsByNode = new Map<Node, Action[]>()

export function runAction(node: Node, action: Action) {
  action.start(node)
  const actions = runningActionsByNode.get(node)
  if (actions) actions.push(action)
  else runningActionsByNode.set(node, [action])
}

export function stopActions(node: Node) {
  runningActionsByNode.delete(node)
}

/** The number of nodes with running actions. */
export function countActiveNodes() {
  return runningActionsByNode.size
}

/** Advances the actions of all nodes in the scene. Those of other nodes pause. */
export function stepActions(scene: Node, seconds: number) {
  if (runningActionsByNode.size === 0) return
  for (const [node, actions] of [...runningActionsByNode]) {
    if (node.getRoot() !== scene) continue
    for (const action of [...actions]) {
      // An earlier action may have stopped all actions of the node.
      if (runningActionsByNode.get(node) !== actions) break
      if (action.advance(node, seconds) >= 0) actions.splice(actions.indexOf(action), 1)
    }
    if (actions.length === 0 && runningActionsByNode.get(node) === actions) runningActionsByNode.delete(node)
  }
}

/** Lasts for some seconds. Subclasses change the node meanwhile; this class only waits. */
class TimedAction implements Action {
  private elapsed = 0

  constructor(private readonly duration: number) {}

  start(_node: Node) {}

  advance(node: Node, seconds: number) {
    this.elapsed += seconds
    const rest = this.elapsed - this.duration
    const isOver = rest > -ROUNDING_ERROR
    this.update(node, isOver ? 1 : this.elapsed / this.duration)
    return isOver ? Math.max(0, rest) : rest
  }

  /** Called in each step with a progress that grows from 0 to 1. */
  protected update(_node: Node, _progress: number) {}
}

class Fade extends TimedAction {
  private startOpacity = 0

  constructor(
    duration: number,
    private readonly endOpacity: number,
  ) {
    super(duration)
  }

  override start(node: Node) {
    this.startOpacity = node.opacity
  }

  protected override update(node: Node, progress: number) {
    node.opacity = this.startOpacity + (this.endOpacity - this.startOpacity) * progress
  }
}

export function fadeTo(duration: number, opacity: number): Action {
  return new Fade(duration, opacity)
}

export function delay(duration: number): Action {
  return new TimedAction(duration)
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

/** Runs actions one after the other. The time that is left when one of them ends goes to the next. */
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
