import type { Point, Rect } from './geometry'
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
}

// Taps within this time and distance of the previous one belong to the same series. Two taps of a thumb are up to 24
// pixels apart on a phone, which is 40 points. Neighbouring buttons are further apart.
const MULTI_TAP_MS = 400
const MULTI_TAP_DISTANCE = 40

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
  point: Readonly<Point>
  takers: Taker[]
}

/** Quick taps on one spot. */
interface TapSeries {
  /** Where and when the latest tap was. */
  point: Readonly<Point>
  time: number
  /** The listening nodes that were visible at the first tap, and those that took it. */
  readonly firstNodes: ReadonlySet<Node>
  readonly firstTakers: Set<Node>
  /** When the latest tap that was offered to the nodes was, and which of them took it. */
  pressTime: number
  pressTakers: Set<Node>
}

/** Offers touches to the listening nodes on the screen, from the topmost one down. */
export class TouchDispatcher {
  private readonly listeners = new Map<Node, TouchListener[]>()
  private readonly touches = new Map<number, RunningTouch>()
  private tapSeries: TapSeries | null = null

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
    const scene = this.getScene()
    if (!scene) return
    // The browser did not report the end of this finger's previous touch.
    if (this.touches.has(id)) this.cancelled(id)
    const candidates: Node[] = []
    this.addListeningNodes(scene, candidates)
    const previousSeries = this.tapSeries
    const series = this.continueTapSeries(point, candidates)
    const isQuickTap = series === previousSeries
    const touch: RunningTouch = {
      id,
      start: point,
      point,
      nearMiss: this.findNearMiss(candidates, point),
      firstTapTakers: isQuickTap ? series.firstTakers : null,
      nodesAtFirstTap: series.firstNodes,
      takers: [],
    }
    this.touches.set(id, touch)
    if (isQuickTap && !this.startPress(series)) return
    // From the topmost node down
    for (let i = candidates.length - 1; i >= 0; i--) {
      const isSwallowed = this.offer(candidates[i]!, touch)
      if (isSwallowed) return
    }
  }

  /** For tests: makes the next tap the first one of a new series, however soon it comes. */
  endTapSeries() {
    this.tapSeries = null
  }

  moved(id: number, point: Readonly<Point>) {
    this.notifyTakers(id, point, (listener, touch) => listener.moved?.(touch))
  }

  ended(id: number, point: Readonly<Point>) {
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

  /** Called in each step, to cancel touches for hidden nodes even if the finger does not move. */
  step() {
    for (const touch of this.touches.values()) {
      for (const taker of [...touch.takers]) this.cancelIfHidden(taker, touch)
    }
  }

  /** Cancels all touches, for example when the page goes to the background. */
  cancelAll() {
    for (const id of [...this.touches.keys()]) this.cancelled(id)
  }

  /** Adds the visible nodes that have listeners to a list, in the order in which they are drawn. */
  private addListeningNodes(node: Node, into: Node[]) {
    if (!node.visible) return
    if (this.listeners.has(node)) into.push(node)
    for (const child of node.children) this.addListeningNodes(child, into)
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

  /** Adds a tap to the running series, or begins a new one if the tap comes too late or lies elsewhere. */
  private continueTapSeries(point: Readonly<Point>, candidates: readonly Node[]) {
    const time = this.now()
    const running = this.tapSeries
    const belongsToRunning =
      running !== null &&
      time - running.time < MULTI_TAP_MS &&
      Math.abs(point.x - running.point.x) <= MULTI_TAP_DISTANCE &&
      Math.abs(point.y - running.point.y) <= MULTI_TAP_DISTANCE
    if (belongsToRunning) return Object.assign(running, { point, time })
    const takers = new Set<Node>()
    const series: TapSeries = {
      point,
      time,
      firstNodes: new Set(candidates),
      firstTakers: takers,
      pressTime: time,
      pressTakers: takers,
    }
    this.tapSeries = series
    return series
  }

  /**
   * Called for a quick tap before it is offered to the nodes. Returns false if it must not be, because it follows closely
   * on a tap that has closed what it hit, such as a window: it was not meant for what lay behind.
   */
  private startPress(series: TapSeries) {
    const { time, pressTime, pressTakers } = series
    const hasClosedTarget = pressTakers.size > 0 && [...pressTakers].every(node => !this.isOnScreen(node))
    if (hasClosedTarget && time - pressTime < MULTI_TAP_MS) return false
    series.pressTime = time
    series.pressTakers = new Set()
    return true
  }

  private isOnScreen(node: Node) {
    return node.isShown() && node.getRoot() === this.getScene()
  }

  /** Offers a touch to the listeners of a node, and returns whether one of them swallowed it. */
  private offer(node: Node, touch: RunningTouch) {
    for (const listener of [...(this.listeners.get(node) ?? [])]) {
      // A previous listener may have removed the node from the scene.
      if (node.getRoot() !== this.getScene()) return false
      if (!listener.began(touch)) continue
      touch.takers.push({ node, listener })
      this.tapSeries?.pressTakers.add(node)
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
