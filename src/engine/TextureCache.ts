import { Texture, type TextureSource } from 'pixi.js'
import { Frame } from './Frame'
import { PictureSource } from './PictureSource'

/** All loaded picture files, by their path. */
export class TextureCache {
  private readonly framesByPath = new Map<string, Frame>()

  /** Called for every removed picture, so that the GPU can free it. */
  onRemove: (source: TextureSource) => void = () => {}

  add(path: string, source: TextureSource) {
    const frame = new Frame(path, new Texture({ source }), {
      rect: { x: 0, y: 0, width: source.width, height: source.height },
    })
    this.framesByPath.set(path, frame)
    return frame
  }

  get(path: string) {
    return this.framesByPath.get(path) ?? null
  }

  /** Nodes that show the picture keep showing it. */
  remove(path: string) {
    const frame = this.framesByPath.get(path)
    if (!frame) return
    this.framesByPath.delete(path)
    this.onRemove(frame.texture.source)
  }

  /** Decodes a picture that will be shown soon, and keeps its pixels until `keepOnlyFile` is called. */
  keepDecoded(path: string) {
    this.findFile(path)?.keepDecoded()
  }

  /** Frees the pixels of a picture that will not be shown for a while. Its compressed file stays in memory. */
  keepOnlyFile(path: string) {
    this.findFile(path)?.keepOnlyFile()
  }

  /** Whether the picture would be visible at once. Also true if there is no such picture to wait for. */
  isReady(path: string) {
    return this.findFile(path)?.isReady ?? true
  }

  private findFile(path: string) {
    const source = this.framesByPath.get(path)?.texture.source
    return source instanceof PictureSource ? source : null
  }

  get size() {
    return this.framesByPath.size
  }
}
