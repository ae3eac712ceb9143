import { LoadOrder } from './LoadOrder'
import type { ResourceEntry } from './ResourceEntry'

/** So many files may be on the line when one more of that order begins. */
const PARALLEL: Readonly<Record<LoadOrder, number>> = {
  [LoadOrder.now]: 4,
  [LoadOrder.soon]: 3,
  [LoadOrder.later]: 1,
}

/** The files that wait for the line, and those that are on it. */
export class LoadQueue {
  private readonly waiting: ResourceEntry[] = []
  private readonly underWay = new Set<ResourceEntry>()

  add(entry: ResourceEntry) {
    this.waiting.push(entry)
  }

  /** The most urgent one; none while the line is full, or busy with what is more urgent. */
  takeNext() {
    const order = Math.min(...this.waiting.map(entry => entry.order)) as LoadOrder
    const place = this.waiting.findIndex(entry => entry.order === order)
    if (place < 0 || this.underWay.size >= PARALLEL[order]) return undefined
    for (const other of this.underWay) if (other.order < order) return undefined
    const [next] = this.waiting.splice(place, 1)
    return next
  }

  /** Services answer when they like; nobody waits behind them. */
  begin(entry: ResourceEntry) {
    if (entry.loaderType !== 'remoteText') this.underWay.add(entry)
  }

  end(entry: ResourceEntry) {
    this.underWay.delete(entry)
  }
}
