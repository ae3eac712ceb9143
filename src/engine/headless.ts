import './nodeNavigator'
import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { createCanvas } from '@napi-rs/canvas'
import { BrowserAdapter, DOMAdapter, TextureSource } from 'pixi.js'
import { engine } from './engine'
import { Node } from './Node'
import { readPictureSize } from './pictureSize'

/** Imported first, the engine runs without a browser: it measures real fonts and reads files from the disk. */

const PUBLIC_FOLDER = join(process.cwd(), 'public')

DOMAdapter.set({
  ...BrowserAdapter,
  createCanvas: ((width: number, height: number) =>
    createCanvas(width ?? 1, height ?? 1)) as unknown as typeof BrowserAdapter.createCanvas,
})

engine.files.device = {
  async read(path) {
    return new Uint8Array(await readFile(join(PUBLIC_FOLDER, path)))
  },
  exists: path => existsSync(join(PUBLIC_FOLDER, path)),
  async decode(bytes) {
    return new TextureSource(readPictureSize(bytes))
  },
}

// A drawing list of its own is emptied only by being drawn.
Node.prototype.drawApart = () => {}
