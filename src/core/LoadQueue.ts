import { LoadPriority } from './LoadPriority'
import type { ResourceEntry } from './ResourceEntry'

/** How many files may load at the same time, by the priority of the file that is to start next. */
const MAX_PARALLEL: Readonly<Record<LoadPriority, number>> = {
  [LoadPriority.now]: 4,
  [LoadPriority.soon]: 3,
  [LoadPriority.later]: 1,
}

/** Whether the download is a request to a web service, not a file of the game. */
const isServiceRequest = ({ loaderType }: ResourceEntry) => loaderType === 'remoteText'

/** The downloads that wait and those that are running. Decides which one starts next. */
export class LoadQueue {
  private readonly waiting: ResourceEntry[] = []
  private readonly loading = new Set<ResourceEntry>()

  add(entry: ResourceEntry) {
    this.waiting.push(entry)
  }

  /** Service requests go first and have no limit: a payment, for example, begins with one. */
  takeNext() {
    const next = this.waiting.find(isServiceRequest) ?? this.findNextFile()
    if (next) this.waiting.splice(this.waiting.indexOf(next), 1)
    return next
  }

  /** The waiting file with the highest priority. Undefined while too many files or a more urgent file are loading. */
  private findNextFile() {
    const priority = Math.min(...this.waiting.map(entry => entry.priority)) as LoadPriority
    if (this.loading.size >= MAX_PARALLEL[priority]) return undefined
    for (const other of this.loading) if (other.priority < priority) return undefined
    return this.waiting.find(entry => entry.priority === priority)
  }

  /** Service requests are not counted, because a slow service must not hold up the files. */
  addLoading(entry: ResourceEntry) {
    if (!isServiceRequest(entry)) this.loading.add(entry)
  }

  removeLoading(entry: ResourceEntry) {
    this.loading.delete(entry)
  }
}
