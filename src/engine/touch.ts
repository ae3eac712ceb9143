import { areNear, type Point, type Rect } from './geometry'
import type { Node } from './Node'

/** One finger, or the mouse button, from the moment when it is pressed until it is lifted. In scene coordinates. */
export interface Touch {
  readonly id: number
  readonly start: Readonly<Point>
  readonly point: Readonly<Point>
  /** The button that the finger narrowly missed. Null if it hit a button, or if none is near. */
  readonly nearMiss: TouchListener | null
  /** After several quick taps on one spot: the nodes that took the first of them. Null for a single or first tap. */
  readonly firstTapTakers: ReadonlySet<Node> | null
  /** The listening nodes that were visible when the first of several quick taps began, even if others covered them. */
  readonly nodesAtFirstTap: ReadonlySet<Node>
  /** Milliseconds since the previous one of several quick taps on one spot. 0 for a single or first tap. */
  readonly msSinceLastTap: number
}

// Taps within this time and distance of the previous one belong to the same series. Two taps of a thumb are up to 24
// pixels apart on a phone, which is 40 points. Neighbouring buttons are further apart.
const MULTI_TAP_MS = 400
const MULTI_TAP_DISTANCE = 40
/** A finger that moves further than this does not tap. In points. */
const TAP_TOLERANCE = 25
/** A finger that stays down for this many steps does not tap either. */
const MAX_TAP_STEPS = 18

/** The size that a thumb needs to hit something, in points: 40 pixels on a phone. */
const THUMB_SIZE = 66

/**
 * The distance from a finger to a box: 0 inside of it. It is infinity if the finger misses the box by more than `rim`,
 * and would also miss a box of the size of a thumb in the same place.
 */
export function measureMiss({ x, y }: Readonly<Point>, box: Readonly<Rect>, rim = 0) {
  const missX = Math.max(box.x - x, 0, x - box.x - box.width)
  const missY = Math.max(box.y - y, 0, y - box.y - box.height)
  const maxMissX = Math.max(rim, (THUMB_SIZE - box.width) / 2)
  const maxMissY = Math.max(rim, (THUMB_SIZE - box.height) / 2)
  const isNear = missX <= maxMissX && missY <= maxMissY
  return isNear ? Math.hypot(missX, missY) : Number.POSITIVE_INFINITY
}

/** Reacts to the touches on a node. */
export interface TouchListener {
  /** If true, a touch that this listener takes is not offered to the nodes below. */
  swallow: boolean
  /** Whether the node covers the buttons below it at this point. Without this method it covers them everywhere. */
  hitOn?(point: Readonly<Point>): boolean
  /** Only for buttons, which are also pressed by a near miss: how far away the finger is, see `measureMiss`. */
  getMissDistance?(point: Readonly<Point>): number
  /** Returns whether the listener takes the touch. Only then are the following methods called for it. */
  began(touch: Touch): boolean
  moved?(touch: Touch): void
  /** The finger was lifted, inside or outside of the node. */
  ended?(touch: Touch): void
  /** The system ended the touch, or the node was hidden. This is no press. */
  cancelled?(touch: Touch): void
  /** Always the last call for a touch, after `ended` or `cancelled`. */
  finished?(touch: Touch): void
}

/** A listener that has taken a touch, with its node. */
export interface Taker {
  readonly node: Node
  readonly listener: TouchListener
}

/** A touch whose finger is still down. */
interface RunningTouch extends Touch {
  readonly series: TapSeries
  point: Readonly<Point>
  nearMiss: TouchListener | null
  takers: Taker[]
  /** For this many steps a touch that follows a closing tap may still be a stray tap, see `isStray`. 0 for others. */
  straySteps: number
  /** Whether the touch has not been offered to the nodes yet, because it may be a stray tap. */
  isWaiting: boolean
}

/** Quick taps on one spot. */
interface TapSeries {
  /** Where and when the latest tap was. */
  point: Readonly<Point>
  time: number
  msSinceLastTap: number
  /** The listening nodes that were visible at the first tap, and those that took it. */
  readonly firstNodes: ReadonlySet<Node>
  firstTakers: ReadonlySet<Node> | null
  /** When the latest tap that was offered to the nodes was, and which of them took it. */
  pressTime: number
  pressTakers: Set<Node>
}

/** Whether the finger has moved too far for a tap: it pushes the joystick or drags a list. */
export function isDrag({ start, point }: Pick<Touch, 'start' | 'point'>) {
  return !areNear(start, point, TAP_TOLERANCE)
}

/** Offers touches to the listening nodes on the screen, from the topmost one down. */
export class TouchDispatcher {
  private readonly listeners = new Map<Node, TouchListener[]>()
  private readonly touches = new Map<number, RunningTouch>()
  /** The latest series of taps. Both thumbs can tap at once. */
  private tapSeries: TapSeries[] = []

  constructor(
    private readonly getScene: () => Node | null,
    private readonly now: () => number,
  ) {}

  /** The listener gets touches while its node is visible in the running scene. */
  listen(node: Node, listener: TouchListener) {
    const own = this.listeners.get(node)
    if (own) own.push(listener)
    else this.listeners.set(node, [listener])
  }

  unlisten(node: Node, listener: TouchListener) {
    const own = this.listeners.get(node)
    if (!own?.includes(listener)) return
    own.splice(own.indexOf(listener), 1)
    if (own.length === 0) this.listeners.delete(node)
  }

  /** The listeners that took the touch of a finger that is still down, the topmost first. */
  takersOf(id: number): readonly Taker[] {
    return this.touches.get(id)?.takers ?? []
  }

  countListeners() {
    let count = 0
    for (const own of this.listeners.values()) count += own.length
    return count
  }

  began(id: number, point: Readonly<Point>) {
    if (!this.getScene()) return
    // The browser did not report the end of this finger's previous touch.
    if (this.touches.has(id)) this.cancelled(id)
    const nodes = this.listListeningNodes()
    const series = this.continueTapSeries(point, nodes)
    const isStray = this.isStray(series)
    const touch: RunningTouch = {
      id,
      series,
      start: point,
      point,
      nearMiss: null,
      firstTapTakers: series.firstTakers,
      nodesAtFirstTap: series.firstNodes,
      msSinceLastTap: series.msSinceLastTap,
      takers: [],
      straySteps: isStray ? MAX_TAP_STEPS : 0,
      isWaiting: isStray,
    }
    this.touches.set(id, touch)
    if (!isStray) this.offerToAll(nodes, touch)
  }

  /** For tests: makes the next tap the first one of a new series, however soon it comes. */
  endTapSeries() {
    this.tapSeries = []
  }

  moved(id: number, point: Readonly<Point>) {
    const touch = this.touches.get(id)
    if (touch?.isWaiting) {
      const mayBeTap = touch.straySteps > 0 && !isDrag({ start: touch.start, point })
      if (!mayBeTap) this.offerLate(touch)
    }
    this.notifyTakers(id, point, (listener, touch) => listener.moved?.(touch))
  }

  ended(id: number, point: Readonly<Point>) {
    const touch = this.touches.get(id)
    // A finger that slips during a stray tap may move a list, but presses nothing.
    if (touch && touch.straySteps > 0) {
      this.cancelled(id)
      return
    }
    try {
      this.notifyTakers(id, point, (listener, touch) => listener.ended?.(touch))
    } finally {
      this.endTouch(id)
    }
  }

  cancelled(id: number) {
    const point = this.touches.get(id)?.point
    try {
      if (point) this.notifyTakers(id, point, (listener, touch) => listener.cancelled?.(touch))
    } finally {
      this.endTouch(id)
    }
  }

  /** Called in each step, since touches can be offered late or cancelled for hidden nodes even if no finger moves. */
  step() {
    for (const touch of this.touches.values()) {
      if (touch.straySteps > 0 && --touch.straySteps === 0) this.moved(touch.id, touch.point)
      for (const taker of [...touch.takers]) this.cancelIfHidden(taker, touch)
    }
  }

  /** Cancels all touches, for example when the page goes to the background. */
  cancelAll() {
    for (const id of [...this.touches.keys()]) this.cancelled(id)
  }

  /** Lists the visible nodes that have listeners, in the order in which they are drawn. */
  private listListeningNodes(node = this.getScene(), list: Node[] = []) {
    if (!node?.visible) return list
    if (this.listeners.has(node)) list.push(node)
    for (const child of node.children) this.listListeningNodes(child, list)
    return list
  }

  /** Finds the button that the finger missed by the least. Null if it hit a button. Covered buttons do not count. */
  private findNearMiss(candidates: readonly Node[], point: Readonly<Point>) {
    let nearest: TouchListener | null = null
    let shortestDistance = Number.POSITIVE_INFINITY
    for (let i = candidates.length - 1; i >= 0; i--) {
      for (const listener of this.listeners.get(candidates[i]!) ?? []) {
        const distance = listener.getMissDistance?.(point) ?? Number.POSITIVE_INFINITY
        const isHit = distance === 0
        if (isHit) return null
        const coversOthers = listener.swallow && (listener.hitOn?.(point) ?? true)
        if (coversOthers) return nearest
        if (distance >= shortestDistance) continue
        shortestDistance = distance
        nearest = listener
      }
    }
    return nearest
  }

  /** Adds a tap to the running series on its spot, or begins a new one. */
  private continueTapSeries(point: Readonly<Point>, nodes: readonly Node[]) {
    const time = this.now()
    this.tapSeries = this.tapSeries.filter(series => time - series.time < MULTI_TAP_MS)
    const running = this.tapSeries.find(series => areNear(series.point, point, MULTI_TAP_DISTANCE))
    if (running) return Object.assign(running, { point, time, msSinceLastTap: time - running.time })
    const series: TapSeries = {
      point,
      time,
      msSinceLastTap: 0,
      firstNodes: new Set(nodes),
      firstTakers: null,
      pressTime: time,
      pressTakers: new Set(),
    }
    this.tapSeries.push(series)
    return series
  }

  /**
   * Whether the latest tap follows closely on one that has closed what it hit, such as a window. It was not meant for
   * what lay behind.
   */
  private isStray({ time, pressTime, pressTakers }: TapSeries) {
    const hasClosedTarget = pressTakers.size > 0 && [...pressTakers].every(node => !this.isOnScreen(node))
    return hasClosedTarget && time - pressTime < MULTI_TAP_MS
  }

  private isOnScreen(node: Node) {
    return node.isShown() && node.getRoot() === this.getScene()
  }

  /** Offers a touch to the nodes from the topmost one down, until one of them swallows it. */
  private offerToAll(nodes: readonly Node[], touch: RunningTouch) {
    const { series, start } = touch
    series.pressTime = series.time
    series.pressTakers = new Set()
    series.firstTakers ??= series.pressTakers
    touch.nearMiss = this.findNearMiss(nodes, start)
    for (let i = nodes.length - 1; i >= 0; i--) {
      const isSwallowed = this.offer(nodes[i]!, touch)
      if (isSwallowed) return
    }
  }

  /** Offers a touch that has waited. It begins where the finger went down, which may already have left the joystick. */
  private offerLate(touch: RunningTouch) {
    touch.isWaiting = false
    touch.point = touch.start
    this.offerToAll(this.listListeningNodes(), touch)
  }

  /** Offers a touch to the listeners of a node, and returns whether one of them swallowed it. */
  private offer(node: Node, touch: RunningTouch) {
    for (const listener of [...(this.listeners.get(node) ?? [])]) {
      // A previous listener may have removed the node from the scene.
      if (node.getRoot() !== this.getScene()) return false
      if (!listener.began(touch)) continue
      touch.takers.push({ node, listener })
      touch.series.pressTakers.add(node)
      if (listener.swallow) return true
    }
    return false
  }

  private notifyTakers(
    id: number,
    point: Readonly<Point>,
    call: (listener: TouchListener, touch: Touch) => void,
  ) {
    const touch = this.touches.get(id)
    if (!touch) return
    touch.point = point
    for (const taker of [...touch.takers]) {
      if (!this.cancelIfHidden(taker, touch)) call(taker.listener, touch)
    }
  }

  /**
   * Cancels the touch if the node was hidden or removed, so that it is not pressed even if it returns. Returns whether it
   * was cancelled.
   */
  private cancelIfHidden(taker: Taker, touch: RunningTouch) {
    const { node, listener } = taker
    if (this.isOnScreen(node)) return false
    touch.takers.splice(touch.takers.indexOf(taker), 1)
    try {
      listener.cancelled?.(touch)
    } finally {
      listener.finished?.(touch)
    }
    return true
  }

  private endTouch(id: number) {
    const touch = this.touches.get(id)
    if (!touch) return
    this.touches.delete(id)
    for (const { listener } of touch.takers) listener.finished?.(touch)
  }
}
