import { CommonStaticType } from '../data/CommonStaticType'
import { postForm } from '../host/http'
import type { Callback } from './CallbackEntry'
import { type LoaderType, ResourceEntry } from './ResourceEntry'
import { facade, gameData } from './roots'

/** What a callback gets. A file that could not be loaded has no data; the next request tries it again. */
export interface LoadedFile<Data = unknown> {
  readonly path: string
  readonly isLoaded: boolean
  /** The line was down; it may come later. */
  readonly isOutOfReach?: boolean
  readonly data: Data | null
}

type FileCallback<Data = unknown> = ((file: LoadedFile<Data>) => unknown) | null

/** Whatever shows a whole picture file: sprites, image views, buttons. */
export interface PictureHolder {
  setTexture(path: string): void
}

/** A picture that the line kept back. */
interface MissedPicture {
  path: string
  tryAgain(): void
}

/** An error text, or nothing and the answer. */
type PostCallback = (error: string | null, answer?: string) => unknown

/** Five seconds, in frames. */
const FRAMES_PER_TRY = 300

/**
 * Every file of the game comes through here, one each second frame. Who asks for a file names the object that
 * holds it, and gives it back when that object goes; what nobody holds leaves the memory by its clear type.
 */
export class ResourceManager {
  private readonly resourceTable = new Map<string, ResourceEntry>()
  private readonly loadQueue: ResourceEntry[] = []
  /** What each holder was last asked to show: an older picture that comes late must not replace it. */
  private readonly wantedPictures = new WeakMap<PictureHolder, string>()
  private readonly missedPictures = new Map<PictureHolder, MissedPicture>()
  private tickCount = 0

  constructor() {
    facade.ticker.addTick(this.tick, this)
  }

  // ---- asking for files

  loadImage(path: string, callback: FileCallback, target: object, clearType?: number, toFront?: boolean) {
    this.requestLoad('picture', path, callback, target, clearType, toFront)
  }

  /** The picture of an atlas and the frames that the list beside it names. */
  loadPlist(path: string, callback: FileCallback, target: object, clearType?: number, toFront?: boolean) {
    this.requestLoad('atlas', path, callback, target, clearType, toFront)
  }

  loadBinary(
    path: string,
    callback: FileCallback<Uint8Array>,
    target: object,
    clearType?: number,
    toFront?: boolean,
  ) {
    this.requestLoad('binary', path, callback, target, clearType, toFront)
  }

  loadMusic(path: string, callback: FileCallback, target: object, clearType?: number, toFront?: boolean) {
    this.requestLoad('sound', path, callback, target, clearType, toFront)
  }

  /** Without a target the text is fetched anew each time and kept for nobody. */
  loadRemoteTxt(url: string, callback: FileCallback<string>, target?: object) {
    if (target) {
      this.requestLoad('remoteText', url, callback, target)
      return
    }
    const entry = new ResourceEntry(url, 'remoteText', CommonStaticType.source_clearImmedia)
    entry.addCallback(callback, undefined)
    this.loadQueue.push(entry)
  }

  /**
   * Shows a picture as soon as it is there. The callback comes after a failure too; the old picture stays then. What a
   * broken line kept back is asked for again as long as it is wanted, and the callback comes once more at the end.
   */
  loadImageTo(
    image: PictureHolder | null | undefined,
    path: string,
    callback?: FileCallback,
    clearType?: number,
    toFront?: boolean,
  ) {
    if (!image) return
    this.wantedPictures.set(image, path)
    let wasTold = false
    const show = (file: LoadedFile) => {
      if (this.wantedPictures.get(image) === path) {
        if (file.isLoaded) image.setTexture(path)
        else if (file.isOutOfReach) this.missedPictures.set(image, { path, tryAgain: request })
      }
      if (!file.isOutOfReach || !wasTold) callback?.(file)
      wasTold = true
    }
    const request = () => {
      this.missedPictures.delete(image)
      this.requestLoad('picture', path, show, image, clearType, toFront)
    }
    request()
  }

  // ---- giving them back

  removeQuote(path: string, target: object) {
    if (!target) throw new Error('removeQuote没有引用对象')
    this.resourceTable.get(path)?.removeQuote(target, gameData.serverTime.getSystemTime())
  }

  removeImageQuote(path: string, image: PictureHolder) {
    if (this.missedPictures.get(image)?.path === path) this.missedPictures.delete(image)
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
    if (this.tickCount % FRAMES_PER_TRY === 0) this.askForMissed()
    if (this.tickCount % 2 !== 0) return
    this.startNext()
    const now = gameData.serverTime.getSystemTime()
    for (const entry of this.resourceTable.values()) if (entry.canRelease(now)) this.discard(entry)
  }

  private askForMissed() {
    for (const { tryAgain } of [...this.missedPictures.values()]) tryAgain()
  }

  /** The first request of a path decides how it is loaded and when it goes. */
  private requestLoad(
    loaderType: LoaderType,
    path: string,
    callback: Callback | null,
    target: object,
    clearType: number = CommonStaticType.source_clearOneM,
    toFront = false,
  ) {
    if (!target) throw new Error('加载未设置引用对象')
    let entry = this.resourceTable.get(path)
    if (!entry) {
      entry = new ResourceEntry(path, loaderType, clearType)
      this.resourceTable.set(path, entry)
      if (toFront) this.loadQueue.unshift(entry)
      else this.loadQueue.push(entry)
    }
    entry.addCallback(callback, target)
    if (entry.isLoaded) callback?.call(target, entry)
  }

  private startNext() {
    let entry = this.loadQueue.shift()
    // Whoever wanted these has gone while they were waiting.
    while (entry && !entry.isHeld) {
      this.resourceTable.delete(entry.path)
      entry = this.loadQueue.shift()
    }
    if (entry) this.load(entry)
  }

  private async load(entry: ResourceEntry) {
    await entry.startLoad()
    // Out of the table before anybody is told, so that who tries again gets a new load.
    if (!entry.isLoaded) this.discard(entry)
    entry.loadComplete()
  }

  private discard(entry: ResourceEntry) {
    entry.dispose()
    if (this.resourceTable.get(entry.path) === entry) this.resourceTable.delete(entry.path)
  }
}
