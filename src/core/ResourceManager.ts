import { CommonStaticType } from '../data/CommonStaticType'
import { engine } from '../engine/engine'
import { postForm } from '../host/http'
import type { Callback } from './CallbackEntry'
import { LoadPriority } from './LoadPriority'
import { LoadQueue } from './LoadQueue'
import { type LoaderType, ResourceEntry } from './ResourceEntry'
import { facade } from './roots'

/** The argument of a callback. `data` is null if the load failed; the next request for the file tries again. */
export interface LoadedFile<Data = unknown> {
  readonly path: string
  readonly isLoaded: boolean
  readonly data: Data | null
}

type FileCallback<Data = unknown> = ((file: LoadedFile<Data>) => unknown) | null

/** A node that can show a picture file: a sprite, an image view, a button. */
export interface PictureHolder {
  setTexture(path: string): void
}

/** Called with an error text, or with null and the answer. */
type PostCallback = (error: string | null, answer?: string) => unknown

/** Frames between a connection error and the next attempt: five seconds. */
const RETRY_DELAY_FRAMES = 300

/**
 * Loads and caches all files of the game. Every second frame one download starts, by priority.
 *
 * A caller requests a file for a holder (`target`) and releases it with `removeQuote` when the holder is gone; a quote
 * is a holder's reference to a file. A file without holders leaves the memory according to its clear type (`source_` in
 * `CommonStaticType`). After a connection error a file is requested again as long as it has a holder, and the callbacks
 * wait for the final result.
 */
export class ResourceManager {
  private readonly resourceTable = new Map<string, ResourceEntry>()
  private readonly loadQueue = new LoadQueue()
  /** The picture that each node was last asked to show. An older one that arrives later must not replace it. */
  private readonly wantedPictures = new WeakMap<PictureHolder, string>()
  /** Downloads that wait after a connection error: the function that resumes each one, and the frame when it is due. */
  private readonly retryFrames = new Map<() => void, number>()
  /** Frames since the start. */
  private tickCount = 0

  /** Asks the player before a retry. Only set until the login screen is loaded; later, retries start by themselves. */
  offerAnotherTry: (() => Promise<unknown>) | null = null

  constructor() {
    facade.ticker.addTick(this.tick, this)
  }

  // ---- requesting files

  loadImage(
    path: string,
    callback: FileCallback,
    target: object,
    clearType?: number,
    priority?: LoadPriority,
  ) {
    this.requestLoad('picture', path, callback, target, clearType, priority)
  }

  /** Loads an atlas: the picture at `path` and the frame list beside it. */
  loadPlist(
    path: string,
    callback: FileCallback,
    target: object,
    clearType?: number,
    priority?: LoadPriority,
  ) {
    this.requestLoad('atlas', path, callback, target, clearType, priority)
  }

  loadBinary(
    path: string,
    callback: FileCallback<Uint8Array>,
    target: object,
    clearType?: number,
    priority?: LoadPriority,
  ) {
    this.requestLoad('binary', path, callback, target, clearType, priority)
  }

  loadMusic(
    path: string,
    callback: FileCallback,
    target: object,
    clearType?: number,
    priority?: LoadPriority,
  ) {
    this.requestLoad('sound', path, callback, target, clearType, priority)
  }

  /** Without a target the text is not cached: each call requests it again. */
  loadRemoteTxt(url: string, callback: FileCallback<string>, target?: object) {
    if (target) {
      this.requestLoad('remoteText', url, callback, target)
      return
    }
    const entry = new ResourceEntry(url, 'remoteText', CommonStaticType.source_clearImmedia, LoadPriority.now)
    entry.addCallback(callback, undefined)
    this.loadQueue.add(entry)
  }

  /**
   * Loads a picture and shows it in a node. If that fails, the node keeps its old picture; the callback runs anyway.
   */
  loadImageTo(
    image: PictureHolder | null | undefined,
    path: string,
    callback?: FileCallback,
    clearType?: number,
    priority: LoadPriority = LoadPriority.now,
  ) {
    if (!image) return
    this.wantedPictures.set(image, path)
    const show = (file: LoadedFile) => {
      if (file.isLoaded && this.wantedPictures.get(image) === path) image.setTexture(path)
      callback?.(file)
    }
    this.requestLoad('picture', path, show, image, clearType, priority)
  }

  /** Raises the priority of a file that was already requested. */
  raisePriority(path: string, priority: LoadPriority) {
    this.resourceTable.get(path)?.raisePriority(priority)
  }

  // ---- releasing files

  removeQuote(path: string, target: object) {
    if (!target) throw new Error('removeQuote没有引用对象')
    this.resourceTable.get(path)?.removeQuote(target, engine.now())
  }

  removeImageQuote(path: string, image: PictureHolder) {
    this.removeQuote(path, image)
  }

  removeBinaryQuote(path: string, target: object) {
    this.removeQuote(path, target)
  }

  removePlistQuote(path: string, target: object) {
    this.removeQuote(path, target)
  }

  // ---- sending forms

  /** Appends a random number to the address, so that no cache answers. */
  post(url: string, callback: PostCallback, data?: string | Record<string, unknown>) {
    const separator = url.indexOf('?') > 0 ? '&' : '?'
    // An error in the callback is reported, but does not count as a failed request.
    postForm(`${url}${separator}${Math.random()}`, this.formatPostData(data))
      .then(
        answer => callback(null, answer),
        () => callback(`load ${url} failed!`),
      )
      .catch(error => facade.doPrintError(error))
  }

  formatPostData(data?: string | Record<string, unknown>) {
    if (!data) return ''
    if (typeof data === 'string') return data
    return Object.entries(data)
      .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
      .join('&')
  }

  // ---- loading

  /** Works every second frame: starts a download and releases unused files. */
  tick() {
    this.tickCount++
    if (this.tickCount % 2 !== 0) return
    this.resumeDueRetries()
    this.startNextDownload()
    const now = engine.now()
    for (const entry of this.resourceTable.values()) if (entry.canRelease(now)) this.release(entry)
  }

  /** The first request of a path determines its loader type and clear type. */
  private requestLoad(
    loaderType: LoaderType,
    path: string,
    callback: Callback | null,
    target: object,
    clearType: number = CommonStaticType.source_clearOneM,
    priority: LoadPriority = LoadPriority.soon,
  ) {
    if (!target) throw new Error('加载未设置引用对象')
    let entry = this.resourceTable.get(path)
    if (!entry) {
      entry = new ResourceEntry(path, loaderType, clearType, priority)
      this.resourceTable.set(path, entry)
      this.loadQueue.add(entry)
    }
    entry.raisePriority(priority)
    entry.addCallback(callback, target)
    if (entry.isLoaded) callback?.call(target, entry)
  }

  /** Resolves when the next attempt may start. */
  private waitForRetry(): Promise<unknown> {
    if (this.offerAnotherTry) return this.offerAnotherTry()
    const dueFrame = this.tickCount + RETRY_DELAY_FRAMES
    return new Promise<void>(resume => this.retryFrames.set(resume, dueFrame))
  }

  private resumeDueRetries() {
    for (const [resume, frame] of this.retryFrames) {
      if (frame > this.tickCount) continue
      this.retryFrames.delete(resume)
      resume()
    }
  }

  private startNextDownload() {
    let entry = this.loadQueue.takeNext()
    // Skip the files whose holders have released them while they were waiting.
    while (entry && !entry.hasHolders) {
      this.resourceTable.delete(entry.path)
      entry = this.loadQueue.takeNext()
    }
    if (entry) this.load(entry)
  }

  private async load(entry: ResourceEntry) {
    this.loadQueue.addLoading(entry)
    const isFinished = await entry.startLoad()
    this.loadQueue.removeLoading(entry)
    if (!isFinished) {
      await this.waitForRetry()
      this.loadQueue.add(entry)
      return
    }
    // A failed file leaves the table before the callbacks run, because they may request it again.
    if (!entry.isLoaded) this.release(entry)
    entry.loadComplete()
  }

  private release(entry: ResourceEntry) {
    entry.dispose()
    if (this.resourceTable.get(entry.path) === entry) this.resourceTable.delete(entry.path)
  }
}
