import { startCanvas } from './engine/canvas'
import { engine } from './engine/engine'
import { BootPage } from './host/BootPage'
import { makeGameConfig } from './host/GameConfig'
import { GameScene } from './host/GameScene'

const page = new BootPage()
const scene = new GameScene(makeGameConfig(new URLSearchParams(location.search), location.origin), page)

/** Phones cut the network and stop the clock of a page that nobody sees. */
document.addEventListener('visibilitychange', () => {
  if (!document.hidden) return scene.jsc.resume()
  engine.touches.cancelAll()
  scene.jsc.pause()
})

await startCanvas(document.getElementById('game')!, scene)
page.open()
