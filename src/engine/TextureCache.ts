import { Texture, type TextureSource } from 'pixi.js'
import { Frame } from './Frame'

/** Whole picture files that are in memory, by their path. */
export class TextureCache {
  private readonly frames = new Map<string, Frame>()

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

  /** What still shows the picture keeps it: the graphics card's copy goes and comes back when it is drawn. */
  remove(path: string) {
    this.frames.get(path)?.texture.source.unload()
    this.frames.delete(path)
  }

  get size() {
    return this.frames.size
  }
}
