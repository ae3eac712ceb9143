import { afterEach, expect, test, vi } from 'vitest'
import { BridgeCall } from '../../src/host/bridgeCodes'
import type { GameScene } from '../../src/host/GameScene'
import { BrowserGame } from '../support/BrowserGame'

declare const gameScene: GameScene

let game: BrowserGame | undefined

afterEach(() => game?.close())

/** Leaves no room for another letter on the device. */
function fillStore() {
  for (let size = 1 << 20, count = 0; size >= 1; size >>= 1) {
    try {
      for (;;) localStorage.setItem(`${count++}`, 'x'.repeat(size))
    } catch {
      // The next ones are smaller.
    }
  }
}

test('each trouble is a clear line in the console, and the player plays on', async () => {
  game = await BrowserGame.open()
  const { page, sandbox } = game
  const lines: string[] = []
  page.on('console', message => lines.push(message.text()))
  const hasSaid = (line: RegExp) => vi.waitFor(() => expect(lines.join('\n')).toMatch(line), 15000)
  const isPlaying = () => vi.waitFor(() => expect(sandbox.world.playing()).toHaveLength(1), 15000)

  await page.route('**/roleImg1.png*', route => route.fulfill({ status: 404 }))
  await page.route('**/face.plist*', route => route.fulfill({ body: 'no list' }))
  await page.reload()
  await game.started()
  await game.see('青竹1服')
  await hasSaid(/ERROR Error: \S+face\.png cannot be loaded: Unexpected token/)

  await page.evaluate(fillStore)
  await page.evaluate(code => {
    navigator.mediaDevices.getUserMedia = () =>
      Promise.reject(new DOMException('No microphone', 'NotFoundError'))
    gameScene.jsc.jsCall([code, '/voice/1.amr'])
  }, BridgeCall.JS_STARTVOICE)
  await hasSaid(/^Nothing can be recorded: NotFoundError/m)

  await game.press('accountField')
  await game.write('青云')
  await game.press('enterBtn')
  await game.see('创建角色')
  await hasSaid(/^"\w+" is forgotten when the page closes: QuotaExceededError/m)
  await hasSaid(/ERROR Error: \S+roleImg1\.png cannot be loaded: the server answers 404/)
  await game.press('enterBtn')
  await isPlaying()

  for (const player of sandbox.world.players) player.close()
  await game.see('服务器连接断开，请重新连接')
  await hasSaid(/^断开连接$/m)
  await game.pressText('确定')
  await game.see('选择角色')
  await game.press('enterBtn')
  await isPlaying()
})
