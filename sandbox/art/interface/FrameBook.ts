import type { Canvas } from '@napi-rs/canvas'
import { type Paint, paintPicture } from '../paint'

/** Collects the frames of one atlas by name while they are drawn. */
export class FrameBook {
  readonly pictures = new Map<string, Canvas>()

  draw(name: string, width: number, height: number, paint: Paint) {
    if (this.pictures.has(name)) throw new Error(`The frame "${name}" is drawn twice`)
    this.pictures.set(name, paintPicture(width, height, paint))
  }

  /** Separates the frames with the given names from all others. */
  split(names: readonly string[]) {
    const missing = names.filter(name => !this.pictures.has(name))
    if (missing.length > 0) throw new Error(`Nobody draws the frames ${missing.join(', ')}`)
    const all = [...this.pictures]
    return {
      named: new Map(all.filter(([name]) => names.includes(name))),
      others: new Map(all.filter(([name]) => !names.includes(name))),
    }
  }
}
