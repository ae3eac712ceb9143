import { startCanvas } from './engine/canvas'
import { engine } from './engine/engine'
import { startGame } from './game/game'
import { BootPage } from './host/BootPage'
import { makeGameConfig } from './host/GameConfig'
import { GameScene } from './host/GameScene'

const page = new BootPage()

start().catch(error => {
  console.error(error)
  void enterAnew('游戏加载失败，请检查网络。', '再试一次')
})

async function enterAnew(reason: string, button = '重新进入') {
  await page.ask({ text: reason, buttons: [button] })
  location.reload()
}

async function start() {
  const scene = new GameScene(makeGameConfig(new URLSearchParams(location.search), location.origin), page)
  await startCanvas(document.getElementById('game')!, scene, () => enterAnew('画面丢失了，请重新进入游戏。'))
  watchPage(scene)
  startGame(scene)
  page.open()
  // For the browser's console, and for tests that play in it.
  Object.assign(window, { gameScene: scene })
}

/** Browsers stop the clock of a page that nobody sees, as phones do. */
function watchPage({ jsc }: GameScene) {
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden) return jsc.resume()
    engine.touches.cancelAll()
    jsc.pause()
  })
}
