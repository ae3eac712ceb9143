import { startCanvas, widthFor } from '../../src/engine/canvas'
import { engine } from '../../src/engine/engine'
import { loadInterface } from './loadInterface'
import { makeRoots } from './roots'

/** The page of `tests/look.ts`: the game's roots without a login, and a way to show something. */

engine.windowSize = { width: widthFor(innerWidth, innerHeight), height: 640 }
const { scene } = makeRoots({ isWin: true })
await startCanvas(document.getElementById('game')!, scene)
await loadInterface()

Object.assign(window, {
  async show(file: string) {
    await (await import(/* @vite-ignore */ file)).default()
  },
})
