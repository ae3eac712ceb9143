import type { TextureSource } from 'pixi.js'
import type { FrameData } from './Frame'
import type { FrameCache } from './FrameCache'
import type { TextureCache } from './TextureCache'

/** Source of the game's files: the web server for a browser, the disk for Node.js. */
export interface FileDevice {
  read(path: string): Promise<Uint8Array>
  /** Whether the file was shipped with the game. */
  exists(path: string): boolean
  decode(bytes: Uint8Array): Promise<TextureSource>
}

/** A list of the paths of all shipped files, written by the build. */
export const SHIPPED_FILES = 'res/files.json'

/** The connection is broken or the server is down: a later attempt may succeed. */
export class ConnectionError extends Error {}

/** Loads shipped files, by their path relative to the page, and keeps the files that the running game writes. */
export class Files {
  /** Set at start-up. */
  device!: FileDevice
  /** Files that the running game wrote, by path. They are lost when the page closes. */
  readonly written = new Map<string, Promise<Blob>>()
  private pendingCount = 0

  constructor(
    private readonly textures: TextureCache,
    private readonly frames: FrameCache,
  ) {}

  /** How many files are being loaded. */
  get pending() {
    return this.pendingCount
  }

  exists(path: string) {
    return this.written.has(path) || this.device.exists(path)
  }

  /** Removes a written file and returns whether there was one. Shipped files stay. */
  remove(path: string) {
    return this.written.delete(path)
  }

  loadBytes(path: string) {
    return this.track(path, () => this.device.read(path))
  }

  /** Puts the picture into the texture cache under its path. */
  loadPicture(path: string) {
    return this.track(path, async () => this.textures.add(path, await this.decode(path)))
  }

  /** Loads a picture and the frame list beside it into their caches; neither of them if one fails. */
  loadAtlas(path: string) {
    return this.track(path, async () => {
      const listPath = frameListOf(path)
      const [source, text] = await Promise.all([this.decode(path), this.readText(listPath)])
      const list = parseFrameList(text, listPath)
      const picture = this.textures.add(path, source)
      this.frames.addList(listPath, picture.texture, list)
      return picture
    })
  }

  private async decode(path: string) {
    return this.device.decode(await this.device.read(path))
  }

  private async readText(path: string) {
    return new TextDecoder().decode(await this.device.read(path))
  }

  private async track<T>(path: string, load: () => Promise<T>): Promise<T> {
    this.pendingCount++
    try {
      return await load()
    } catch (error) {
      const reason = error instanceof Error ? error.message : error
      throw new Error(`${path} cannot be loaded: ${reason}`, { cause: error })
    } finally {
      this.pendingCount--
    }
  }
}

/** The path of the frame list that belongs to a picture. */
export function frameListOf(picturePath: string) {
  return picturePath.replace(/\.[^./]*$/, '.plist')
}

function parseFrameList(text: string, path: string) {
  const list: Record<string, FrameData> = JSON.parse(text)
  for (const [name, data] of Object.entries(list)) {
    const hasRect = data?.rect?.width >= 0 && data.rect.height >= 0
    if (!hasRect) throw new Error(`"${name}" in ${path} has no rectangle`)
  }
  return list
}
