import { LoadOrder } from './LoadOrder'
import type { ResourceEntry } from './ResourceEntry'

/** So many files may be on the line when one more of that order begins. */
const PARALLEL: Readonly<Record<LoadOrder, number>> = {
  [LoadOrder.now]: 4,
  [LoadOrder.soon]: 3,
  [LoadOrder.later]: 1,
}

const isService = ({ loaderType }: ResourceEntry) => loaderType === 'remoteText'

/** The files that wait for the line, and those that are on it. */
export class LoadQueue {
  private readonly waiting: ResourceEntry[] = []
  private readonly underWay = new Set<ResourceEntry>()

  add(entry: ResourceEntry) {
    this.waiting.push(entry)
  }

  /** Services are asked at once: the platform takes no payment before it has heard of it. */
  takeNext() {
    const next = this.waiting.find(isService) ?? this.findNextFile()
    if (next) this.waiting.splice(this.waiting.indexOf(next), 1)
    return next
  }

  /** The most urgent one; none while the line is full, or busy with what is more urgent. */
  private findNextFile() {
    const order = Math.min(...this.waiting.map(entry => entry.order)) as LoadOrder
    if (this.underWay.size >= PARALLEL[order]) return undefined
    for (const other of this.underWay) if (other.order < order) return undefined
    return this.waiting.find(entry => entry.order === order)
  }

  /** Services answer when they like; nobody waits behind them. */
  begin(entry: ResourceEntry) {
    if (!isService(entry)) this.underWay.add(entry)
  }

  end(entry: ResourceEntry) {
    this.underWay.delete(entry)
  }
}
