import { startCanvas } from '../../src/engine/canvas'
import { engine } from '../../src/engine/engine'
import { widthFor } from '../../src/engine/Stage'
import { loadInterface } from './loadInterface'
import { makeRoots } from './roots'

/** Imported first, a page has the game's roots without a login, and draws what is put on its scene. */

engine.windowSize = { width: widthFor({ width: innerWidth, height: innerHeight }), height: 640 }
const { scene } = makeRoots({ isWin: true })
await startCanvas(document.getElementById('game')!, scene)
await loadInterface()
