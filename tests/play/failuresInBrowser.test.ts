import { afterEach, expect, test, vi } from 'vitest'
import { BridgeCall } from '../../src/host/bridgeCodes'
import type { GameScene } from '../../src/host/GameScene'
import { BrowserGame } from '../support/BrowserGame'

declare const gameScene: GameScene

let game: BrowserGame | undefined

afterEach(() => game?.close())

/** Fills the page's storage up to the last character. */
function fillStore() {
  for (let size = 1 << 20, count = 0; size >= 1; size >>= 1) {
    try {
      for (;;) localStorage.setItem(`${count++}`, 'x'.repeat(size))
    } catch {
      // There is no room for this size any more, so go on with half of it.
    }
  }
}

test('missing files, a full storage and a lost connection are logged, and the game goes on', async () => {
  game = await BrowserGame.open()
  const { page, sandbox } = game
  const lines: string[] = []
  page.on('console', message => lines.push(message.text()))
  const expectLog = (line: RegExp) => vi.waitFor(() => expect(lines.join('\n')).toMatch(line), 15000)
  const expectPlayer = () => vi.waitFor(() => expect(sandbox.world.activePlayers()).toHaveLength(1), 15000)

  await page.route('**/roleImg1.png*', route => route.fulfill({ status: 404 }))
  await page.route('**/face.plist*', route => route.fulfill({ body: 'no list' }))
  await page.reload()
  await game.waitForStart()
  await game.see('青竹1服')
  await expectLog(/ERROR Error: \S+face\.png cannot be loaded: Unexpected token/)

  await page.evaluate(fillStore)
  await page.evaluate(code => {
    navigator.mediaDevices.getUserMedia = () =>
      Promise.reject(new DOMException('No microphone', 'NotFoundError'))
    gameScene.jsc.jsCall([code, '/voice/1.amr'])
  }, BridgeCall.JS_STARTVOICE)
  await expectLog(/^Nothing can be recorded: NotFoundError/m)

  await game.press('accountField')
  await game.write('青云')
  await game.press('enterBtn')
  await game.see('创建角色')
  await expectLog(/^"\w+" is forgotten when the page closes: QuotaExceededError/m)
  await expectLog(/ERROR Error: \S+roleImg1\.png cannot be loaded: the server answers 404/)
  await game.press('enterBtn')
  await expectPlayer()

  for (const player of sandbox.world.players) player.close()
  await game.see('服务器连接断开，请重新连接')
  await expectLog(/^断开连接$/m)
  await game.pressText('确定')
  await game.see('选择角色')
  await game.press('enterBtn')
  await expectPlayer()
})
