import { MissingWebGlError, startCanvas } from './engine/canvas'
import { startGame } from './game/game'
import { BootPage } from './host/BootPage'
import { makeGameConfig } from './host/GameConfig'
import { GameScene } from './host/GameScene'
import { watchPage } from './host/watchPage'

const page = new BootPage()

start().catch(error => {
  console.error(error)
  const reason =
    error instanceof MissingWebGlError
      ? '此浏览器无法显示游戏画面，请换用新版浏览器。'
      : '游戏加载失败，请检查网络。'
  void askToReload(reason, '再试一次')
})

async function askToReload(reason: string, button = '重新进入') {
  await page.ask({ text: reason, buttons: [button] })
  page.reload()
}

async function start() {
  // Then `public/boot.js` already shows that this browser is too old, and nothing may cover that message.
  if ('isTooOld' in window) return
  const scene = new GameScene(makeGameConfig(new URLSearchParams(location.search), location.origin), page)
  await startCanvas(document.getElementById('game')!, scene, () =>
    askToReload('画面显示异常，请重新进入游戏。'),
  )
  watchPage(scene.jsc)
  startGame(scene)
  page.showGame()
  // For the browser's console and the tests that run in a browser.
  Object.assign(window, { gameScene: scene })
}
