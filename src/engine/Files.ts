import { ImageSource, type TextureSource } from 'pixi.js'
import type { FrameData } from './Frame'
import type { FrameCache } from './FrameCache'
import type { TextureCache } from './TextureCache'

/** Where files come from: the web server, or the disk in a test. */
export interface FileDevice {
  read(path: string): Promise<Uint8Array>
  /** Whether the file was shipped with the game. */
  exists(path: string): boolean
  decode(bytes: Uint8Array): Promise<TextureSource>
}

/** Loads what was shipped with the game, by its path below the page. */
export class Files {
  device: FileDevice = new WebFiles()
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
    return this.device.exists(path)
  }

  loadBytes(path: string) {
    return this.track(path, this.device.read(path))
  }

  loadText(path: string) {
    return this.track(
      path,
      this.device.read(path).then(bytes => new TextDecoder().decode(bytes)),
    )
  }

  /** Puts the picture into the texture cache under its path. */
  loadPicture(path: string) {
    return this.track(path, this.readPicture(path))
  }

  /** The picture, and into the frame cache what the frame list beside it names. */
  loadAtlas(path: string) {
    return this.track(path, this.readAtlas(path))
  }

  private async readPicture(path: string) {
    const source = await this.device.decode(await this.device.read(path))
    return this.textures.add(path, source)
  }

  private async readAtlas(path: string) {
    const listPath = frameListOf(path)
    const [frame, bytes] = await Promise.all([this.readPicture(path), this.device.read(listPath)])
    const list = JSON.parse(new TextDecoder().decode(bytes)) as Record<string, FrameData>
    this.frames.addList(listPath, frame.texture, list)
    return frame
  }

  private async track<T>(path: string, load: Promise<T>): Promise<T> {
    this.underWay++
    try {
      return await load
    } catch (error) {
      throw new Error(`${path} cannot be loaded: ${error instanceof Error ? error.message : error}`)
    } finally {
      this.underWay--
    }
  }
}

/** A frame list lies beside its picture, under the same name. */
export function frameListOf(picturePath: string) {
  return picturePath.replace(/\.[^./]*$/, '.plist')
}

class WebFiles implements FileDevice {
  async read(path: string) {
    const answer = await fetch(path)
    if (!answer.ok) throw new Error(`${answer.status} ${answer.statusText}`)
    return new Uint8Array(await answer.arrayBuffer())
  }

  exists(_path: string) {
    return true
  }

  async decode(bytes: Uint8Array) {
    const picture = await createImageBitmap(new Blob([bytes as Uint8Array<ArrayBuffer>]))
    return new ImageSource({ resource: picture })
  }
}
