// Import this file first to run the engine in Node.js. It measures real fonts and reads files from the disk.
import './nodeNavigator'
import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { createCanvas } from '@napi-rs/canvas'
import { BrowserAdapter, DOMAdapter, TextureSource } from 'pixi.js'
import { engine } from './engine'
import { Node } from './Node'
import { readPictureSize } from './pictureSize'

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

// Render groups collect changes until they are drawn. Nothing is drawn here, so they would only grow.
Node.prototype.enableRenderGroup = () => {}
