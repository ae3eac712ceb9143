import type { Canvas } from '@napi-rs/canvas'
import { type Paint, picture } from '../paint'

/** The frames of one atlas while they are being drawn, by their name. */
export class FrameBook {
  readonly pictures = new Map<string, Canvas>()

  draw(name: string, width: number, height: number, paint: Paint) {
    if (this.pictures.has(name)) throw new Error(`The frame "${name}" is drawn twice`)
    this.pictures.set(name, picture(width, height, paint))
  }

  /** Those of the given names, and the others. */
  part(names: readonly string[]) {
    const missing = names.filter(name => !this.pictures.has(name))
    if (missing.length > 0) throw new Error(`Nobody draws the frames ${missing.join(', ')}`)
    const all = [...this.pictures]
    return [true, false].map(isNamed => new Map(all.filter(([name]) => names.includes(name) === isNamed)))
  }
}
