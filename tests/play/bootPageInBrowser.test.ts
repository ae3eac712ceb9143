import type { Page } from 'playwright-core'
import { afterEach, expect, test } from 'vitest'
import { BridgeCall, BridgeReport } from '../../src/host/bridgeCodes'
import type { GameScene } from '../../src/host/GameScene'
import { BrowserGame } from '../support/BrowserGame'

declare const gameScene: GameScene

let game: BrowserGame | undefined
const isMainPage = ({ pathname }: URL) => pathname === '/'

afterEach(() => game?.close())

test('a script that fails to load is reported, and another try starts the game', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.route('**/assets/*.js', route => route.abort())
  await page.reload()
  await page.getByText('游戏加载失败').waitFor()
  await page.unroute('**/assets/*.js')
  await game.answerQuestion('再试一次')
  await game.waitForStart()
  await page.locator('#cover').waitFor({ state: 'hidden' })
})

test('the page shows that it is loading while the first script is still missing', async () => {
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
    'read the scripts of the game',
    '此浏览器版本过低',
    page =>
      page.route('**/assets/index*.js', route =>
        route.fulfill({ contentType: 'text/javascript', body: 'new new' }),
      ),
  ],
  [
    'offer a function that the scripts need',
    '此浏览器版本过低',
    page => page.addInitScript(() => Reflect.deleteProperty(Array.prototype, 'findLast')),
  ],
])('a player whose browser cannot %s is told so', async (_what, words, spoil) => {
  game = await BrowserGame.open()
  await spoil(game.page)
  await game.page.reload()
  const answer = game.page.getByText(words)
  await answer.waitFor()
  // If the game started all the same, it would cover the message within this time.
  await game.page.waitForTimeout(3000)
  expect(await answer.isVisible()).toBe(true)
})

test('the game runs in a browser of 2022', async () => {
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

test('no hidden part of the page gets the keyboard focus, however long the game runs', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.evaluate(() => {
    for (const animation of document.getAnimations()) animation.currentTime = 60_000
  })
  const parts = await page.locator('#game *').count()
  await page.keyboard.press('Tab')
  expect(await page.evaluate(() => document.activeElement?.id)).not.toBe('reload')
  expect(await page.locator('#game *').count()).toBe(parts)
})

test('no animation of the page goes on behind the game', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.locator('#cover').waitFor({ state: 'hidden' })
  const countMoving = () =>
    page.evaluate(() => document.getAnimations().filter(({ playState }) => playState === 'running').length)
  await expect.poll(countMoving).toBe(0)
})

test('a reload takes all files from the cache, without asking whether they are fresh', async () => {
  game = await BrowserGame.open()
  const { page, sandbox } = game
  await game.see('青竹1服')
  const revalidated: (string | undefined)[] = []
  sandbox.http.on('request', ({ url, headers }) => {
    if (headers['if-none-match']) revalidated.push(url)
  })
  await page.reload()
  await game.waitForStart()
  await game.see('青竹1服')
  expect(revalidated).toEqual([])
})

test.each<[string, (page: Page) => Promise<unknown>, (page: Page) => Promise<unknown>]>([
  ['the network is back', page => page.context().setOffline(true), page => page.context().setOffline(false)],
  [
    'the server is back',
    page => page.route(isMainPage, route => route.fulfill({ status: 503 })),
    page => page.unroute(isMainPage),
  ],
])('a restart before %s shows that the game is loading, and waits', async (_what, lose, regain) => {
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
  await game.waitForStart()
})

test('the page runs its own scripts and no others', async () => {
  game = await BrowserGame.open()
  const { errors, page } = game
  expect(errors).toEqual([])
  const ran = await page.evaluate(async () => {
    // Scripts that the test itself starts are always allowed. After a timeout it is the page that starts them.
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

test('the game is told once when the page is hidden, and once when it is shown again', async () => {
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

test('a tap while a question opens does not answer it, and the next question waits', async () => {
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
  await game.answerQuestion('离开')
  await page.getByText('是否确定退出游戏？').waitFor()
  await game.answerQuestion('取消')
  await page.locator('#cover').waitFor({ state: 'hidden' })
})

test('the Enter key confirms an account that was typed into the page of a platform', async () => {
  game = await BrowserGame.open({ query: 'build=platform' })
  const { page } = game
  const field = page.getByPlaceholder('请输入账号')
  await field.fill('青云')
  // New buttons ignore the player for a moment.
  await page.waitForTimeout(500)
  await field.press('Enter')
  await page.locator('#cover').waitFor({ state: 'hidden' })
  await game.see('青云')
})

test('the game goes on if the phone freed its graphics while the page was hidden', async () => {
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
  // Browsers give the graphics back a moment later.
  await page.waitForTimeout(500)
  await page.evaluate('graphics.restoreContext()')
  await page.waitForTimeout(1500)
  expect(await page.getByText('画面显示异常').isVisible()).toBe(false)
  await game.press('accountField')
  await game.write('青云')
})

test('the player can reload the game when its graphics are lost for good', async () => {
  game = await BrowserGame.open()
  const { page } = game
  await page.evaluate(() => {
    document.querySelector('canvas')!.getContext('webgl2')!.getExtension('WEBGL_lose_context')!.loseContext()
  })
  await page.getByText('画面显示异常').waitFor()
  await game.answerQuestion('重新进入')
  await game.waitForStart()
  await page.locator('#cover').waitFor({ state: 'hidden' })
})
