import { CommonStaticType } from '../data/CommonStaticType'
import { engine } from '../engine/engine'
import { postForm } from '../host/http'
import type { Callback } from './CallbackEntry'
import { LoadOrder } from './LoadOrder'
import { LoadQueue } from './LoadQueue'
import { type LoaderType, ResourceEntry } from './ResourceEntry'
import { facade } from './roots'

/** What a callback gets. A file that cannot be had has no data; the next request tries it again. */
export interface LoadedFile<Data = unknown> {
  readonly path: string
  readonly isLoaded: boolean
  readonly data: Data | null
}

type FileCallback<Data = unknown> = ((file: LoadedFile<Data>) => unknown) | null

/** Whatever shows a whole picture file: sprites, image views, buttons. */
export interface PictureHolder {
  setTexture(path: string): void
}

/** An error text, or nothing and the answer. */
type PostCallback = (error: string | null, answer?: string) => unknown

/** How long the line rests after it kept a file back, in frames: five seconds. */
const REST = 300

/**
 * Every file of the game comes through here, one each second frame, the most urgent first. Who asks for a file names
 * the object that holds it, and gives it back when that object goes; what nobody holds leaves the memory by its clear
 * type. What a broken line keeps back is asked for again as long as somebody holds it, and its holders hear the end.
 */
export class ResourceManager {
  private readonly resourceTable = new Map<string, ResourceEntry>()
  private readonly loadQueue = new LoadQueue()
  /** What each holder was last asked to show: an older picture that comes late must not replace it. */
  private readonly wantedPictures = new WeakMap<PictureHolder, string>()
  /** Who waits for the line to have rested, with the frame at which it has. */
  private readonly resting = new Map<() => void, number>()
  private tickCount = 0

  /** Before there is a login, the player decides when the line is worth another try. */
  offerAnotherTry: (() => Promise<unknown>) | null = null

  constructor() {
    facade.ticker.addTick(this.tick, this)
  }

  // ---- asking for files

  loadImage(path: string, callback: FileCallback, target: object, clearType?: number, order?: LoadOrder) {
    this.requestLoad('picture', path, callback, target, clearType, order)
  }

  /** The picture of an atlas and the frames that the list beside it names. */
  loadPlist(path: string, callback: FileCallback, target: object, clearType?: number, order?: LoadOrder) {
    this.requestLoad('atlas', path, callback, target, clearType, order)
  }

  loadBinary(
    path: string,
    callback: FileCallback<Uint8Array>,
    target: object,
    clearType?: number,
    order?: LoadOrder,
  ) {
    this.requestLoad('binary', path, callback, target, clearType, order)
  }

  loadMusic(path: string, callback: FileCallback, target: object, clearType?: number, order?: LoadOrder) {
    this.requestLoad('sound', path, callback, target, clearType, order)
  }

  /** Without a target the text is fetched anew each time and kept for nobody. */
  loadRemoteTxt(url: string, callback: FileCallback<string>, target?: object) {
    if (target) {
      this.requestLoad('remoteText', url, callback, target)
      return
    }
    const entry = new ResourceEntry(url, 'remoteText', CommonStaticType.source_clearImmedia, LoadOrder.now)
    entry.addCallback(callback, undefined)
    this.loadQueue.add(entry)
  }

  /** Shows a picture as soon as it is there. The callback comes after a failure too; the old picture stays then. */
  loadImageTo(
    image: PictureHolder | null | undefined,
    path: string,
    callback?: FileCallback,
    clearType?: number,
    order: LoadOrder = LoadOrder.now,
  ) {
    if (!image) return
    this.wantedPictures.set(image, path)
    const show = (file: LoadedFile) => {
      if (file.isLoaded && this.wantedPictures.get(image) === path) image.setTexture(path)
      callback?.(file)
    }
    this.requestLoad('picture', path, show, image, clearType, order)
  }

  /** Somebody who waits for it already needs it sooner than he thought. */
  hurry(path: string, order: LoadOrder) {
    this.resourceTable.get(path)?.hurry(order)
  }

  // ---- giving them back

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

  // ---- forms

  /** The random number at the end keeps caches from answering. */
  post(url: string, callback: PostCallback, data?: string | Record<string, unknown>) {
    const separator = url.indexOf('?') > 0 ? '&' : '?'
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

  // ---- the work of each second frame

  tick() {
    this.tickCount++
    if (this.tickCount % 2 !== 0) return
    this.wakeRested()
    this.startNext()
    const now = engine.now()
    for (const entry of this.resourceTable.values()) if (entry.canRelease(now)) this.discard(entry)
  }

  /** The first request of a path decides how it is loaded and when it goes. */
  private requestLoad(
    loaderType: LoaderType,
    path: string,
    callback: Callback | null,
    target: object,
    clearType: number = CommonStaticType.source_clearOneM,
    order: LoadOrder = LoadOrder.soon,
  ) {
    if (!target) throw new Error('加载未设置引用对象')
    let entry = this.resourceTable.get(path)
    if (!entry) {
      entry = new ResourceEntry(path, loaderType, clearType, order)
      this.resourceTable.set(path, entry)
      this.loadQueue.add(entry)
    }
    entry.hurry(order)
    entry.addCallback(callback, target)
    if (entry.isLoaded) callback?.call(target, entry)
  }

  private untilNextTry() {
    return (
      this.offerAnotherTry?.() ??
      new Promise<void>(resolve => this.resting.set(resolve, this.tickCount + REST))
    )
  }

  private wakeRested() {
    for (const [wake, frame] of this.resting) {
      if (frame > this.tickCount) continue
      this.resting.delete(wake)
      wake()
    }
  }

  private startNext() {
    let entry = this.loadQueue.takeNext()
    // Whoever wanted these has gone while they were waiting.
    while (entry && !entry.isHeld) {
      this.resourceTable.delete(entry.path)
      entry = this.loadQueue.takeNext()
    }
    if (entry) this.load(entry)
  }

  private async load(entry: ResourceEntry) {
    this.loadQueue.begin(entry)
    const isOver = await entry.startLoad()
    this.loadQueue.end(entry)
    if (!isOver) {
      await this.untilNextTry()
      this.loadQueue.add(entry)
      return
    }
    // Out of the table before anybody is told, so that who tries again gets a new load.
    if (!entry.isLoaded) this.discard(entry)
    entry.loadComplete()
  }

  private discard(entry: ResourceEntry) {
    entry.dispose()
    if (this.resourceTable.get(entry.path) === entry) this.resourceTable.delete(entry.path)
  }
}
