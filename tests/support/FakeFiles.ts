import { TextureSource } from 'pixi.js'
import { engine } from '../../src/engine/engine'
import type { FileDevice } from '../../src/engine/Files'

/** Shipped files that exist only in a test. Each picture has its size; whatever else is read holds its own path. */
export class FakeFiles implements FileDevice {
  /** Every path that was read, in order. */
  readonly reads: string[] = []
  readonly missing = new Set<string>()
  /** What certain files hold. */
  readonly contents = new Map<string, Uint8Array>()
  /** The frames of an atlas by the path of its list; without them it has one that is named after it. */
  readonly frames = new Map<string, readonly string[]>()
  private held: (() => void)[] | null = null

  async read(path: string) {
    this.reads.push(path)
    if (this.held) await new Promise<void>(resolve => this.held!.push(resolve))
    if (this.missing.has(path)) throw new Error('404')
    const content = this.contents.get(path)
    if (content) return content
    const text = path.endsWith('.plist') ? this.writeFrameList(path) : path
    return new TextEncoder().encode(text)
  }

  exists(path: string) {
    return !this.missing.has(path)
  }

  async decode() {
    return new TextureSource({ width: 10, height: 20 })
  }

  /** From now on files are under way until they are let go. */
  hold() {
    this.held = []
  }

  letGo() {
    for (const resolve of this.held ?? []) resolve()
    this.held = null
  }

  private writeFrameList(path: string) {
    const names = this.frames.get(path) ?? [`frame of ${path}`]
    return JSON.stringify(
      Object.fromEntries(names.map(name => [name, { rect: { x: 0, y: 0, width: 5, height: 5 } }])),
    )
  }

  /** The engine reads from here. */
  static install() {
    const files = new FakeFiles()
    engine.files.device = files
    return files
  }
}

/** Plays frames, and lets arrive in between what is on its way. */
export async function playFrames(count: number) {
  for (let i = 0; i < count; i++) {
    engine.step()
    await new Promise(resolve => setImmediate(resolve))
  }
}
