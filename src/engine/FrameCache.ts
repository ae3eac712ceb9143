import type { TextureSource } from 'pixi.js'
import { Frame, type FrameData } from './Frame'

/** Every picture part of every loaded atlas, by its name. */
export class FrameCache {
  private readonly frames = new Map<string, Frame>()
  private readonly namesByList = new Map<string, string[]>()

  /** Takes over what a frame list describes; a name that exists is replaced. */
  addList(listPath: string, source: TextureSource, list: Record<string, FrameData>) {
    this.removeList(listPath)
    const names = Object.keys(list)
    for (const name of names) this.frames.set(name, new Frame(name, source, list[name]!))
    this.namesByList.set(listPath, names)
  }

  removeList(listPath: string) {
    for (const name of this.namesByList.get(listPath) ?? []) this.frames.delete(name)
    this.namesByList.delete(listPath)
  }

  get(name: string) {
    return this.frames.get(name) ?? null
  }

  get size() {
    return this.frames.size
  }
}
