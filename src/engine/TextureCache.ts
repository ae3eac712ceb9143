import { Texture, type TextureSource } from 'pixi.js'
import { Frame } from './Frame'
import { PictureSource } from './PictureSource'

/** Whole picture files that are in memory, by their path. */
export class TextureCache {
  private readonly frames = new Map<string, Frame>()

  /** Told of every picture that is given back, so that the graphics card can let go of it. */
  onRemove: (source: TextureSource) => void = () => {}

  add(path: string, source: TextureSource) {
    const frame = new Frame(path, new Texture({ source }), {
      rect: { x: 0, y: 0, width: source.width, height: source.height },
    })
    this.frames.set(path, frame)
    return frame
  }

  get(path: string) {
    return this.frames.get(path) ?? null
  }

  /** What still shows the picture goes on showing it. */
  remove(path: string) {
    const frame = this.frames.get(path)
    if (!frame) return
    this.frames.delete(path)
    this.onRemove(frame.texture.source)
  }

  /** Unpacks a picture that will be shown soon, and keeps it so until it may rest. */
  wake(path: string) {
    this.findFile(path)?.wake()
  }

  /** A picture that is not shown for a while waits as the file that it was. */
  rest(path: string) {
    this.findFile(path)?.rest()
  }

  /** Whether nothing more has to come before it can be seen, be it that there is no such picture. */
  isReady(path: string) {
    return this.findFile(path)?.isReady ?? true
  }

  private findFile(path: string) {
    const source = this.frames.get(path)?.texture.source
    return source instanceof PictureSource ? source : null
  }

  get size() {
    return this.frames.size
  }
}
