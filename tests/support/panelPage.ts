import { startCanvas } from '../../src/engine/canvas'
import { engine } from '../../src/engine/engine'
import { widthFor } from '../../src/engine/Stage'
import { loadInterface } from './loadInterface'
import { makeRoots } from './roots'

/**
 * Prepares a page that draws single panels. When this is imported first, the page has `gameData` and `facade` without a
 * login, and the layouts and atlases are loaded.
 */

engine.windowSize = { width: widthFor({ width: innerWidth, height: innerHeight }), height: 640 }
const { scene } = makeRoots({ isWin: true })
await startCanvas(document.getElementById('game')!, scene)
await loadInterface()
