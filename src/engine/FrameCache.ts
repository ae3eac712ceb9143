import type { Texture } from 'pixi.js'
import { Frame, type FrameData } from './Frame'

/** Every picture part of every loaded atlas, by its name. */
export class FrameCache {
  private readonly frames = new Map<string, Frame>()
  private readonly framesByList = new Map<string, Frame[]>()

  /** Takes over what a frame list describes; a name that exists is replaced. */
  addList(listPath: string, texture: Texture, list: Record<string, FrameData>) {
    this.removeList(listPath)
    const frames = Object.entries(list).map(([name, data]) => new Frame(name, texture, data))
    for (const frame of frames) this.frames.set(frame.name, frame)
    this.framesByList.set(listPath, frames)
  }

  /** A name that another list has taken over meanwhile stays. */
  removeList(listPath: string) {
    for (const frame of this.framesByList.get(listPath) ?? []) {
      if (this.frames.get(frame.name) === frame) this.frames.delete(frame.name)
    }
    this.framesByList.delete(listPath)
  }

  get(name: string) {
    return this.frames.get(name) ?? null
  }

  get size() {
    return this.frames.size
  }
}
