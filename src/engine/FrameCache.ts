import type { Texture } from 'pixi.js'
import { Frame, type FrameData } from './Frame'

/** The frames of all loaded atlases, by frame name. */
export class FrameCache {
  private readonly frames = new Map<string, Frame>()
  private readonly framesByListPath = new Map<string, Frame[]>()

  /** Adds the frames of a list. A frame whose name is taken replaces the older one. */
  addList(listPath: string, texture: Texture, list: Record<string, FrameData>) {
    this.removeList(listPath)
    const frames = Object.entries(list).map(([name, data]) => new Frame(name, texture, data))
    for (const frame of frames) this.frames.set(frame.name, frame)
    this.framesByListPath.set(listPath, frames)
  }

  /** Removes the frames of a list, except those that another list has replaced. */
  removeList(listPath: string) {
    for (const frame of this.framesByListPath.get(listPath) ?? []) {
      if (this.frames.get(frame.name) === frame) this.frames.delete(frame.name)
    }
    this.framesByListPath.delete(listPath)
  }

  get(name: string) {
    return this.frames.get(name) ?? null
  }

  get size() {
    return this.frames.size
  }
}
