import type { Point, Rect } from './geometry'
import type { Node } from './Node'

/** One finger (or the mouse button) from its going down to its end, in scene coordinates. */
export interface Touch {
  readonly id: number
  readonly start: Readonly<Point>
  readonly point: Readonly<Point>
  /** What the finger came down beside, where nothing that it could mean lies under it. */
  readonly meant: TouchListener | null
  /** Of quick taps on one spot the later ones know who took the first. */
  readonly series: ReadonlySet<Node> | null
}

/** Taps that are no farther apart, in milliseconds and in points, are one series. */
const SERIES_TIME = 400
const SERIES_DISTANCE = 25

/** What a thumb needs to hit something: 40 pixels on a phone. */
const THUMB = 66

/** How far a finger misses a box, 0 on it; Infinity where it cannot mean it. Some have a rim that counts, too. */
export function missBox({ x, y }: Readonly<Point>, box: Readonly<Rect>, rim = 0) {
  const missX = Math.max(box.x - x, 0, x - box.x - box.width)
  const missY = Math.max(box.y - y, 0, y - box.y - box.height)
  const isNear =
    missX <= Math.max(rim, (THUMB - box.width) / 2) && missY <= Math.max(rim, (THUMB - box.height) / 2)
  return isNear ? Math.hypot(missX, missY) : Number.POSITIVE_INFINITY
}

export interface TouchListener {
  /** A touch that this listener takes is offered to nobody below it. */
  swallow: boolean
  /** Whether it covers what lies below; who does not say covers everything. */
  hitOn?(point: Readonly<Point>): boolean
  /** Of a thing that a finger can mean without hitting it, a button for one: how far it misses it (`missBox`). */
  missedBy?(point: Readonly<Point>): number
  /** Answers whether the listener takes the touch; moves and the end go to those who took it. */
  began(touch: Touch): boolean
  moved?(touch: Touch): void
  /** The finger was lifted, wherever it is. */
  ended?(touch: Touch): void
  /** The system took the touch away: like a release outside of everything. */
  cancelled?(touch: Touch): void
  /** Always the last call for a touch that was taken, also when the node has left the scene meanwhile. */
  over?(touch: Touch): void
}

export interface Taker {
  readonly node: Node
  readonly listener: TouchListener
}

interface TakenTouch extends Touch {
  point: Readonly<Point>
  takers: Taker[]
}

/** Offers touches to the nodes on the screen, the top-most drawn first. */
export class TouchDispatcher {
  private readonly listeners = new Map<Node, TouchListener[]>()
  private readonly touches = new Map<number, TakenTouch>()
  /** Where and when the last finger came down, and who took the first tap of its series. */
  private lastTap: { point: Readonly<Point>; time: number; takers: Set<Node> } | null = null

  constructor(
    private readonly getScene: () => Node | null,
    private readonly now: () => number,
  ) {}

  /** The listener is heard while its node stands in the running scene. */
  listen(node: Node, listener: TouchListener) {
    const own = this.listeners.get(node)
    if (own) own.push(listener)
    else this.listeners.set(node, [listener])
  }

  unlisten(node: Node, listener: TouchListener) {
    const own = this.listeners.get(node)
    const index = own?.indexOf(listener) ?? -1
    if (index < 0) return
    own!.splice(index, 1)
    if (own!.length === 0) this.listeners.delete(node)
  }

  /** Who took a finger that is still down, the top-most first. */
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
    // A second start without an end between them: the first one's end got lost.
    if (this.touches.has(id)) this.cancelled(id)
    const candidates: Node[] = []
    this.collect(scene, candidates)
    const touch: TakenTouch = {
      id,
      start: point,
      point,
      meant: this.findMeant(candidates, point),
      series: this.findSeries(point),
      takers: [],
    }
    this.touches.set(id, touch)
    for (let i = candidates.length - 1; i >= 0; i--) {
      if (this.offer(candidates[i]!, touch)) return
    }
  }

  /** The player looks before he touches again: the next tap is the first of its series. */
  endSeries() {
    this.lastTap = null
  }

  moved(id: number, point: Readonly<Point>) {
    this.pass(id, point, (listener, touch) => listener.moved?.(touch))
  }

  ended(id: number, point: Readonly<Point>) {
    try {
      this.pass(id, point, (listener, touch) => listener.ended?.(touch))
    } finally {
      this.finish(id)
    }
  }

  cancelled(id: number) {
    const point = this.touches.get(id)?.point
    try {
      if (point) this.pass(id, point, (listener, touch) => listener.cancelled?.(touch))
    } finally {
      this.finish(id)
    }
  }

  /** Once a frame: a node that has left the screen lets go, also of a finger that rests. */
  step() {
    for (const touch of this.touches.values()) {
      for (const taker of [...touch.takers]) this.letGoIfAway(taker, touch)
    }
  }

  /** Every finger at once, as when the page goes to the background. */
  cancelAll() {
    for (const id of [...this.touches.keys()]) this.cancelled(id)
  }

  /** Listening nodes that are visible, in the order in which they are drawn. */
  private collect(node: Node, into: Node[]) {
    if (!node.visible) return
    if (this.listeners.has(node)) into.push(node)
    for (const child of node.children) this.collect(child, into)
  }

  /** The nearest of what lies beside the finger, unless something lies under it or covers it. */
  private findMeant(candidates: readonly Node[], point: Readonly<Point>) {
    let meant: TouchListener | null = null
    let least = Number.POSITIVE_INFINITY
    for (let i = candidates.length - 1; i >= 0; i--) {
      for (const listener of this.listeners.get(candidates[i]!) ?? []) {
        const miss = listener.missedBy?.(point) ?? Number.POSITIVE_INFINITY
        if (miss === 0) return null
        if (listener.swallow && (listener.hitOn?.(point) ?? true)) return meant
        if (miss >= least) continue
        least = miss
        meant = listener
      }
    }
    return meant
  }

  /** Nothing for the first tap. */
  private findSeries(point: Readonly<Point>) {
    const last = this.lastTap
    const time = this.now()
    const isNext =
      last !== null &&
      time - last.time < SERIES_TIME &&
      Math.abs(point.x - last.point.x) <= SERIES_DISTANCE &&
      Math.abs(point.y - last.point.y) <= SERIES_DISTANCE
    const takers = isNext ? last.takers : new Set<Node>()
    this.lastTap = { point, time, takers }
    return isNext ? takers : null
  }

  /** Whether the touch was swallowed. */
  private offer(node: Node, touch: TakenTouch) {
    for (const listener of [...(this.listeners.get(node) ?? [])]) {
      // A listener before this one may have taken the node off the screen.
      if (node.getRoot() !== this.getScene()) return false
      if (!listener.began(touch)) continue
      touch.takers.push({ node, listener })
      if (!touch.series) this.lastTap?.takers.add(node)
      if (listener.swallow) return true
    }
    return false
  }

  private pass(id: number, point: Readonly<Point>, call: (listener: TouchListener, touch: Touch) => void) {
    const touch = this.touches.get(id)
    if (!touch) return
    touch.point = point
    for (const taker of [...touch.takers]) {
      if (!this.letGoIfAway(taker, touch)) call(taker.listener, touch)
    }
  }

  /** Should the node come back, the finger that is still down is no press on it. */
  private letGoIfAway(taker: Taker, touch: TakenTouch) {
    const { node, listener } = taker
    if (node.isShown() && node.getRoot() === this.getScene()) return false
    touch.takers.splice(touch.takers.indexOf(taker), 1)
    try {
      listener.cancelled?.(touch)
    } finally {
      listener.over?.(touch)
    }
    return true
  }

  private finish(id: number) {
    const touch = this.touches.get(id)
    if (!touch) return
    this.touches.delete(id)
    for (const { listener } of touch.takers) listener.over?.(touch)
  }
}
