import { Texture, type TextureSource } from 'pixi.js'
import { Frame } from './Frame'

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

  get size() {
    return this.frames.size
  }
}
