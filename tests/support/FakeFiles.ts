import { TextureSource } from 'pixi.js'
import { engine } from '../../src/engine/engine'
import type { FileDevice } from '../../src/engine/Files'

/**
 * Stands in for the game's shipped files. All pictures have the same size, and any other file contains its own path,
 * unless the test sets its content.
 */
export class FakeFiles implements FileDevice {
  /** The paths of all files that were read, in this order. */
  readonly reads: string[] = []
  readonly missingPaths = new Set<string>()
  /** The contents of single files by their paths. */
  readonly contents = new Map<string, Uint8Array>()
  /** The frame names of an atlas by the path of its list. Any other atlas has a single frame, named after its path. */
  readonly frames = new Map<string, readonly string[]>()
  private heldReads: (() => void)[] | null = null

  async read(path: string) {
    this.reads.push(path)
    if (this.heldReads) await new Promise<void>(resolve => this.heldReads!.push(resolve))
    if (this.missingPaths.has(path)) throw new Error('404')
    const content = this.contents.get(path)
    if (content) return content
    const text = path.endsWith('.plist') ? this.writeFrameList(path) : path
    return new TextEncoder().encode(text)
  }

  exists(path: string) {
    return !this.missingPaths.has(path)
  }

  async decode() {
    return new TextureSource({ width: 10, height: 20 })
  }

  /** From now on no file arrives before `release` is called. */
  hold() {
    this.heldReads = []
  }

  release() {
    for (const resolve of this.heldReads ?? []) resolve()
    this.heldReads = null
  }

  private writeFrameList(path: string) {
    const names = this.frames.get(path) ?? [`frame of ${path}`]
    return JSON.stringify(
      Object.fromEntries(names.map(name => [name, { rect: { x: 0, y: 0, width: 5, height: 5 } }])),
    )
  }

  /** Makes the engine read from new fake files. */
  static install() {
    const files = new FakeFiles()
    engine.files.device = files
    return files
  }
}

/** Runs frames, and lets files and messages arrive between them. */
export async function playFrames(count: number) {
  for (let i = 0; i < count; i++) {
    engine.step()
    await new Promise(resolve => setImmediate(resolve))
  }
}
