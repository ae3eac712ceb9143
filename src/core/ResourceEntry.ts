import { CommonStaticType } from '../data/CommonStaticType'
import { engine } from '../engine/engine'
import { ConnectionError, frameListOf } from '../engine/Files'
import { fetchText } from '../host/http'
import type { Callback } from './CallbackEntry'
import type { LoadPriority } from './LoadPriority'
import { facade } from './roots'

export type LoaderType = 'picture' | 'atlas' | 'binary' | 'remoteText' | 'sound'

interface Loader {
  load(path: string): Promise<unknown>
  release?(path: string): void
}

const LOADERS: Readonly<Record<LoaderType, Loader>> = {
  picture: {
    load: path => engine.files.loadPicture(path),
    release: path => facade.displayFactory.releaseTexture(path),
  },
  atlas: {
    load: path => engine.files.loadAtlas(path),
    release(path) {
      facade.displayFactory.releaseTexture(path)
      facade.displayFactory.releasePlist(frameListOf(path))
    },
  },
  binary: { load: path => engine.files.loadBytes(path) },
  remoteText: { load: fetchText },
  sound: {
    load: path => engine.audio.load(path),
    release: path => engine.audio.unload(path),
  },
}

/** How long an unused file stays in memory. */
const IDLE_TIME_MS = 120_000

/** A file that is loaded or loading, with the objects that use it (its holders). */
export class ResourceEntry {
  isLoaded = false
  /** The result of the loader, such as bytes or a text. */
  data: unknown = null

  /** When the last holder released the file, in milliseconds. */
  private releaseTime = 0
  /** The holders, each with its callback. */
  private readonly quoteList = new Map<unknown, Callback | null>()
  /** Whether the last attempt failed because of the connection. */
  private wasUnreachable = false

  constructor(
    readonly path: string,
    readonly loaderType: LoaderType,
    readonly clearType: number,
    private _priority: LoadPriority,
  ) {}

  get hasHolders() {
    return this.quoteList.size > 0
  }

  get priority() {
    return this._priority
  }

  /** Raises the priority of the download; never lowers it. */
  raisePriority(priority: LoadPriority) {
    if (priority < this._priority) this._priority = priority
  }

  /** Adds a holder with its callback. If it already holds the file, its first callback stays. */
  addCallback(callback: Callback | null, target: unknown) {
    if (!this.quoteList.has(target)) this.quoteList.set(target, callback)
  }

  removeQuote(target: unknown, now: number) {
    if (this.quoteList.delete(target) && !this.hasHolders) this.releaseTime = now
  }

  /**
   * Whether the file can leave the memory. While it is loading it cannot: it would arrive later and never be released.
   */
  canRelease(now: number) {
    if (!this.isLoaded || this.hasHolders) return false
    if (this.clearType === CommonStaticType.source_neverClear) return false
    if (this.clearType === CommonStaticType.source_clearImmedia) return true
    return now - this.releaseTime > IDLE_TIME_MS
  }

  /** Returns true when the load is finished, also if it failed for good. After a connection error it can be retried. */
  async startLoad() {
    try {
      this.data = await LOADERS[this.loaderType].load(this.path)
      this.isLoaded = true
      return true
    } catch (error) {
      const isUnreachable = error instanceof Error && error.cause instanceof ConnectionError
      // Of several connection errors in a row only the first one is logged.
      const isRepeated = isUnreachable && this.wasUnreachable
      if (!isRepeated) this.logError(error)
      this.wasUnreachable = isUnreachable
      const isFinished = !isUnreachable
      return isFinished
    }
  }

  private logError(error: unknown) {
    const isDesktop = facade.useTry()
    const label = isDesktop && this.loaderType === 'remoteText' ? 'getRemoteTxt' : 'ERROR'
    console.log(label, error)
  }

  /** Calls the holders back, the last one first. Skips holders that release the file meanwhile. */
  loadComplete() {
    for (const [target, callback] of [...this.quoteList].reverse()) {
      if (!callback || !this.quoteList.has(target)) continue
      try {
        callback.call(target, this)
      } catch (error) {
        facade.doPrintError(error)
      }
    }
  }

  /** Frees the file. Also needed after a failed load, which may have left the picture or the frame list of an atlas. */
  dispose() {
    LOADERS[this.loaderType].release?.(this.path)
    this.data = null
  }
}
