import type { Page } from 'playwright-core'
import { afterEach, expect, test } from 'vitest'
import { BridgeCall, BridgeReport } from '../../src/host/bridgeCodes'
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
  await game.answer('再试一次')
  await game.started()
  await page.locator('#cover').waitFor({ state: 'hidden' })
})

test('nobody looks at an empty page while the first script is on its way', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.route('**/boot.js*', () => {})
  const scripts = page.waitForRequest('**/assets/*.js')
  await page.reload({ waitUntil: 'commit' })
  await page.getByText('正在加载').waitFor()
  await scripts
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
  [
    'do what its scripts ask for',
    '此浏览器版本过低',
    page => page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'findLast')),
  ],
])('a browser that cannot %s says so', async (_what, words, spoil) => {
  game = await BrowserGame.open()
  await spoil(game.page)
  await game.page.reload()
  const answer = game.page.getByText(words)
  await answer.waitFor()
  // The game would take a moment to come over it.
  await game.page.waitForTimeout(3000)
  expect(await answer.isVisible()).toBe(true)
})

test('a phone whose last browser is of 2022 comes into the world', async () => {
  const forget = () => {
    for (const name of ['toSorted', 'toSpliced', 'toReversed', 'with']) {
      Reflect.deleteProperty(Array.prototype, name)
    }
    Reflect.deleteProperty(AbortSignal, 'timeout')
  }
  game = await BrowserGame.open({ prepare: page => page.addInitScript(forget) })
  await game.press('accountField')
  await game.write('青云')
  await game.press('enterBtn')
  await game.see('创建角色')
  await game.press('enterBtn')
  await game.see('青云城')
  expect(game.errors).toEqual([])
})

test('nothing unseen takes the keys, however long he plays', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.evaluate(() => {
    for (const animation of document.getAnimations()) animation.currentTime = 60_000
  })
  const parts = await page.locator('#game *').count()
  await page.keyboard.press('Tab')
  expect(await page.evaluate(() => document.activeElement?.id)).not.toBe('late')
  expect(await page.locator('#game *').count()).toBe(parts)
})

test('behind the game the page rests', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.locator('#cover').waitFor({ state: 'hidden' })
  const countMoving = () =>
    page.evaluate(() => document.getAnimations().filter(({ playState }) => playState === 'running').length)
  await expect.poll(countMoving).toBe(0)
})

test('who begins anew asks after nothing that he has', async () => {
  game = await BrowserGame.open()
  const { page, sandbox } = game
  await game.see('青竹1服')
  const asked: (string | undefined)[] = []
  sandbox.http.on('request', ({ url, headers }) => {
    if (headers['if-none-match']) asked.push(url)
  })
  await page.reload()
  await game.started()
  await game.see('青竹1服')
  expect(asked).toEqual([])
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

test('a finger that comes down while a question opens does not answer it, and the next one waits', async () => {
  game = await BrowserGame.open()
  const { page } = game
  const { JS_SHOWPAYPAGE, JS_SHOWCONFIRM } = BridgeCall
  const ask = ([pay, confirm]: readonly number[]) => {
    const buttons = document.getElementById('buttons')!
    const press = () => buttons.querySelector<HTMLButtonElement>('button')?.click()
    new MutationObserver(press).observe(buttons, { childList: true })
    gameScene.jsc.jsCall([pay, '', '', '', '', '', '', '6', '60钻石'])
    gameScene.jsc.jsCall([confirm, '是否确定退出游戏？', 'exit'])
  }
  await page.evaluate(ask, [JS_SHOWPAYPAGE, JS_SHOWCONFIRM])
  const question = page.getByText('支付6元购买60钻石')
  await question.waitFor()
  await page.waitForTimeout(500)
  expect(await question.isVisible()).toBe(true)
  await game.answer('离开')
  await page.getByText('是否确定退出游戏？').waitFor()
  await game.answer('取消')
  await page.locator('#cover').waitFor({ state: 'hidden' })
})

test('who has been away when his phone took the graphics plays on', async () => {
  game = await BrowserGame.open()
  const { page } = game
  const show = (isSeen: boolean) =>
    page.evaluate(hidden => {
      Object.defineProperty(document, 'hidden', { configurable: true, value: hidden })
      document.dispatchEvent(new Event('visibilitychange'))
    }, !isSeen)
  await show(false)
  await page.evaluate(() => {
    const graphics = document
      .querySelector('canvas')!
      .getContext('webgl2')!
      .getExtension('WEBGL_lose_context')!
    graphics.loseContext()
    Object.assign(globalThis, { graphics })
  })
  await page.waitForTimeout(4500)
  await show(true)
  // Browsers take a moment.
  await page.waitForTimeout(500)
  await page.evaluate('graphics.restoreContext()')
  await page.waitForTimeout(1500)
  expect(await page.getByText('画面丢失了').isVisible()).toBe(false)
  await game.press('accountField')
  await game.write('青云')
})

test('who has lost his graphics for good can enter anew', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.evaluate(() => {
    document.querySelector('canvas')!.getContext('webgl2')!.getExtension('WEBGL_lose_context')!.loseContext()
  })
  await page.getByText('画面丢失了').waitFor()
  await game.answer('重新进入')
  await game.started()
  await page.locator('#cover').waitFor({ state: 'hidden' })
})
