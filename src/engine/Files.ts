import type { TextureSource } from 'pixi.js'
import type { FrameData } from './Frame'
import type { FrameCache } from './FrameCache'
import type { TextureCache } from './TextureCache'

/** Where files come from: the web server, or the disk when there is no screen. */
export interface FileDevice {
  read(path: string): Promise<Uint8Array>
  /** Whether the file was shipped with the game. */
  exists(path: string): boolean
  decode(bytes: Uint8Array): Promise<TextureSource>
}

/** The build writes it: the paths of all shipped files. */
export const SHIPPED_FILES = 'res/files.json'

/** The line is broken or the server down: what cannot be read now may come later. */
export class OutOfReach extends Error {}

/** Loads what was shipped with the game, by its path below the page, and knows what was written since. */
export class Files {
  /** Given by what starts the engine. */
  device!: FileDevice
  /** What the running game wrote, by path. A browser has no disk for it, so it goes with the page. */
  readonly written = new Map<string, Promise<Blob>>()
  private underWay = 0

  constructor(
    private readonly textures: TextureCache,
    private readonly frames: FrameCache,
  ) {}

  /** How many loads are under way. */
  get pending() {
    return this.underWay
  }

  exists(path: string) {
    return this.written.has(path) || this.device.exists(path)
  }

  /** Answers whether the file is gone: what was shipped stays. */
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

  /** The picture, and into the frame cache what the frame list beside it names; nothing when one of them fails. */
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
    this.underWay++
    try {
      return await load()
    } catch (error) {
      const reason = error instanceof Error ? error.message : error
      throw new Error(`${path} cannot be loaded: ${reason}`, { cause: error })
    } finally {
      this.underWay--
    }
  }
}

/** A frame list lies beside its picture, under the same name. */
export function frameListOf(picturePath: string) {
  return picturePath.replace(/\.[^./]*$/, '.plist')
}

function parseFrameList(text: string, path: string) {
  const list: Record<string, FrameData> = JSON.parse(text)
  for (const [name, data] of Object.entries(list)) {
    if (!(data?.rect?.width >= 0 && data.rect.height >= 0))
      throw new Error(`"${name}" in ${path} has no rectangle`)
  }
  return list
}
