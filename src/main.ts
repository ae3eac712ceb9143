import { CannotDraw, startCanvas } from './engine/canvas'
import { startGame } from './game/game'
import { BootPage } from './host/BootPage'
import { makeGameConfig } from './host/GameConfig'
import { GameScene } from './host/GameScene'
import { watchPage } from './host/watchPage'

const page = new BootPage()

start().catch(error => {
  console.error(error)
  const reason =
    error instanceof CannotDraw
      ? '此浏览器无法显示游戏画面，请换用新版浏览器。'
      : '游戏加载失败，请检查网络。'
  void enterAnew(reason, '再试一次')
})

async function enterAnew(reason: string, button = '重新进入') {
  await page.ask({ text: reason, buttons: [button] })
  page.reload()
}

async function start() {
  // The page says so, and nothing may cover that.
  if ('isTooOld' in window) return
  const scene = new GameScene(makeGameConfig(new URLSearchParams(location.search), location.origin), page)
  await startCanvas(document.getElementById('game')!, scene, () => enterAnew('画面丢失了，请重新进入游戏。'))
  watchPage(scene.jsc)
  startGame(scene)
  page.open()
  // For the browser's console, and for tests that play in it.
  Object.assign(window, { gameScene: scene })
}
