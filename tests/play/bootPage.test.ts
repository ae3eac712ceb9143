import type { Page } from 'playwright-core'
import { afterEach, expect, test } from 'vitest'
import { BridgeReport } from '../../src/host/bridgeCodes'
import type { GameScene } from '../../src/host/GameScene'
import { BrowserGame } from '../support/BrowserGame'

declare const gameScene: GameScene

let game: BrowserGame | undefined
const isPage = ({ pathname }: URL) => pathname === '/'

afterEach(() => game?.close())

test('a script that cannot be loaded is named, and another try starts the game', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.route('**/assets/*.js', route => route.abort())
  await page.reload()
  await page.getByText('游戏加载失败').waitFor()
  await page.unroute('**/assets/*.js')
  await page.getByText('再试一次').click()
  await game.started()
  await page.locator('#cover').waitFor({ state: 'hidden' })
})

test.each<[string, string, (page: Page) => Promise<unknown>]>([
  [
    'draw the game',
    '此浏览器无法显示游戏画面',
    page => page.addInitScript(() => (HTMLCanvasElement.prototype.getContext = () => null)),
  ],
  [
    'read its scripts',
    '此浏览器版本过低',
    page =>
      page.route('**/assets/index*.js', route =>
        route.fulfill({ contentType: 'text/javascript', body: 'new new' }),
      ),
  ],
])('a browser that cannot %s says so', async (_what, words, spoil) => {
  game = await BrowserGame.open()
  await spoil(game.page)
  await game.page.reload()
  await game.page.getByText(words).waitFor()
})

test('nothing unseen takes the keys, however long he plays', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.evaluate(() => {
    for (const animation of document.getAnimations()) animation.currentTime = 60_000
  })
  await page.keyboard.press('Tab')
  expect(await page.evaluate(() => document.activeElement?.id)).not.toBe('late')
})

test.each<[string, (page: Page) => Promise<unknown>, (page: Page) => Promise<unknown>]>([
  ['his net is back', page => page.context().setOffline(true), page => page.context().setOffline(false)],
  [
    'the server is there again',
    page => page.route(isPage, route => route.fulfill({ status: 503 })),
    page => page.unroute(isPage),
  ],
])('who begins anew before %s sees that the game waits for it', async (_what, lose, regain) => {
  game = await BrowserGame.open()
  const { page } = game
  await game.see('青竹1服')
  await lose(page)
  await page.evaluate(() => {
    Object.assign(globalThis, { isOld: true })
    gameScene.restart()
  })
  await page.waitForTimeout(1500)
  expect(await page.evaluate(() => 'isOld' in globalThis)).toBe(true)
  expect(await page.getByText('正在加载').isVisible()).toBe(true)
  await regain(page)
  await page.waitForFunction(() => !('isOld' in globalThis))
  await game.started()
})

test('the page runs its own scripts and no others', async () => {
  game = await BrowserGame.open()
  const { errors, page } = game
  expect(errors).toEqual([])
  const ran = await page.evaluate(async () => {
    // What the test itself asks for runs anyway; later it is the page.
    await new Promise(resolve => setTimeout(resolve))
    const ran: string[] = []
    Object.assign(window, { run: (what: string) => ran.push(what) })
    const script = document.createElement('script')
    script.textContent = 'run("a script in the page")'
    document.body.append(script)
    document.body.insertAdjacentHTML('beforeend', '<p id="trap" onclick="run(`a handler in the page`)">')
    document.getElementById('trap')!.click()
    try {
      new Function('run("a text")')()
    } catch {}
    return ran
  })
  expect(ran).toEqual([])
})

test('going to the background and coming back reach the game as a pair', async () => {
  game = await BrowserGame.open()
  const reports = await game.page.evaluate(
    codes => {
      const heard: number[] = []
      for (const code of codes) gameScene.jsc.addCallback(code, () => heard.push(code))
      for (const hidden of [false, true, true, false, false]) {
        Object.defineProperty(document, 'hidden', { configurable: true, value: hidden })
        document.dispatchEvent(new Event('visibilitychange'))
      }
      return heard
    },
    [BridgeReport.CALL_ONPAUSE, BridgeReport.CALL_ONRESUME],
  )
  expect(reports).toEqual([BridgeReport.CALL_ONPAUSE, BridgeReport.CALL_ONRESUME])
})

test('who has lost his graphics for good can enter anew', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.evaluate(() => {
    document.querySelector('canvas')!.getContext('webgl2')!.getExtension('WEBGL_lose_context')!.loseContext()
  })
  await page.getByText('画面丢失了').waitFor()
  await page.getByText('重新进入', { exact: true }).click()
  await game.started()
  await page.locator('#cover').waitFor({ state: 'hidden' })
})
