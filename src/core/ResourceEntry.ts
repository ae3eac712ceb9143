import { CommonStaticType } from '../data/CommonStaticType'
import { engine } from '../engine/engine'
import { frameListOf, OutOfReach } from '../engine/Files'
import { getText } from '../host/http'
import type { Callback } from './CallbackEntry'
import type { LoadOrder } from './LoadOrder'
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
  remoteText: { load: getText },
  sound: {
    load: path => engine.audio.load(path),
    release: path => engine.audio.unload(path),
  },
}

/** How long a file that nobody holds stays in memory, in milliseconds. */
const IDLE_TIME = 120_000

/** One file that is in memory, or on its way there, with everybody who holds it. */
export class ResourceEntry {
  isLoaded = false
  /** What the loader gave: bytes, a text. */
  data: unknown = null

  /** When the last holder let go, by the server's clock. */
  private releaseTime = 0
  private readonly quoteList = new Map<unknown, Callback | null>()
  /** The line was down at the last try. */
  private isKeptBack = false

  constructor(
    readonly path: string,
    readonly loaderType: LoaderType,
    readonly clearType: number,
    private _order: LoadOrder,
  ) {}

  get isHeld() {
    return this.quoteList.size > 0
  }

  get order() {
    return this._order
  }

  /** Who wants it most decides. */
  hurry(order: LoadOrder) {
    if (order < this._order) this._order = order
  }

  /** A holder counts once, with the callback that it gave first. */
  addCallback(callback: Callback | null, target: unknown) {
    if (!this.quoteList.has(target)) this.quoteList.set(target, callback)
  }

  removeQuote(target: unknown, now: number) {
    if (this.quoteList.delete(target) && !this.isHeld) this.releaseTime = now
  }

  /** A file on its way is waited for, so that it cannot arrive in a cache where nobody looks after it. */
  canRelease(now: number) {
    if (!this.isLoaded || this.isHeld) return false
    if (this.clearType === CommonStaticType.source_neverClear) return false
    if (this.clearType === CommonStaticType.source_clearImmedia) return true
    return now - this.releaseTime > IDLE_TIME
  }

  /** Answers whether that is the end of it, with the file or without; what only the line keeps back may still come. */
  async startLoad() {
    try {
      this.data = await LOADERS[this.loaderType].load(this.path)
      this.isLoaded = true
      return true
    } catch (error) {
      const isOutOfReach = error instanceof Error && error.cause instanceof OutOfReach
      const isText = this.loaderType === 'remoteText' && facade.useTry()
      if (!isOutOfReach || !this.isKeptBack) console.log(isText ? 'getRemoteTxt' : 'ERROR', error)
      this.isKeptBack = isOutOfReach
      return !isOutOfReach
    }
  }

  /** Tells the holders, the last one first. Who lets go meanwhile is left alone; who fails stops nobody. */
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

  /** Also after a failure, which may have left the half of an atlas. */
  dispose() {
    LOADERS[this.loaderType].release?.(this.path)
    this.data = null
  }
}
