import type { Browser, ConsoleMessage, Page } from 'playwright-core'
import { buildClient } from '../../sandbox/client'
import { Clock } from '../../sandbox/server/Clock'
import { skipWelcome } from '../../sandbox/server/features/newcomerGifts'
import { fileServer } from '../../sandbox/server/fileServer'
import { type Sandbox, startSandbox } from '../../sandbox/server/Sandbox'
import { launchBrowser } from './launchBrowser'
import { needContent } from './needContent'
import { findText, readScreen, type Seen } from './readScreen'
import { timeLapse } from './timeLapse'

/** The design window's height; its width follows the page. */
const DESIGN_HEIGHT = 640
/** How long a player waits for something, in milliseconds. */
const PATIENCE = 40000
/** How long the browser may take for what it is told, a picture say: a busy machine takes its time. */
const BROWSER_PATIENCE = 120000
/** For what takes him some way or a fight. */
const LONG_PATIENCE = 60000
const LOOK_AGAIN = 50
/** Between two taps that are no quick ones. */
const LOOK = 400

interface BrowserOptions {
  /** As in the page's address: "build=desktop". */
  query?: string
  width?: number
  height?: number
  isPhone?: boolean
  /** The time of the game and its server runs ahead of ours. */
  isHurried?: boolean
  /** Before the page goes anywhere. */
  prepare?(page: Page): Promise<unknown>
}

/** The built client in a real browser, played against a sandbox of its own over the network. */
export class BrowserGame {
  /** What the page wrote as an error or threw; a play ends without any. */
  readonly errors: string[] = []
  private lastTap = ''

  private constructor(
    readonly sandbox: Sandbox,
    private readonly browser: Browser,
    readonly page: Page,
    private readonly isPhone: boolean,
    private readonly stopClock: () => void,
  ) {
    page.on('pageerror', error => this.errors.push(error.stack ?? String(error)))
    page.on('console', message => {
      if (message.type() === 'error') this.errors.push(describe(message))
    })
  }

  static async open(options: BrowserOptions = {}) {
    const { query = '', width = 1136, height = 640, isPhone = false, isHurried = false } = options
    needContent()
    const clock = new Clock()
    const beat = setInterval(() => {
      if (!isHurried) clock.advanceTo(Date.now())
    }, LOOK_AGAIN)
    const sandbox = await startSandbox({ clock, files: fileServer(await buildClient()) })
    skipWelcome(sandbox.world)
    const browser = await launchBrowser()
    const page = await browser.newPage({ viewport: { width, height }, hasTouch: isPhone, isMobile: isPhone })
    page.setDefaultTimeout(BROWSER_PATIENCE)
    // The bundler of the scripts marks functions with it, also those that are sent into the page.
    await page.addInitScript('globalThis.__name = value => value')
    if (isHurried) {
      await page.exposeFunction('tellTime', (now: number) => clock.advanceTo(now))
      await page.addInitScript(timeLapse)
    }
    await options.prepare?.(page)
    const game = new BrowserGame(sandbox, browser, page, isPhone, () => clearInterval(beat))
    await page.goto(`${sandbox.url}/?${query}`)
    await game.started()
    return game
  }

  /** Until the game stands on the page. */
  async started() {
    await this.page
      .waitForFunction(() => 'gameScene' in globalThis, undefined, { timeout: PATIENCE })
      .catch(() => {
        throw new Error(`The game did not start: ${this.errors.join('\n')}`)
      })
  }

  /** All that is visible, as `readScreen` gives it. */
  look() {
    return this.page.evaluate(`(${readScreen})(gameScene)`) as Promise<ReturnType<typeof readScreen>>
  }

  async texts() {
    return (await this.look()).map(seen => seen.text).filter(text => text !== '')
  }

  /** Waits for something that the server knows or the page shows, and gives it. */
  async until<T>(
    what: string,
    condition: () => T,
    patience = LONG_PATIENCE,
  ): Promise<NonNullable<Awaited<T>>> {
    const end = Date.now() + patience
    while (Date.now() < end) {
      const result = await condition()
      if (result) return result
      await new Promise(resolve => setTimeout(resolve, LOOK_AGAIN))
    }
    throw new Error(`${what} did not come. The player reads: ${(await this.texts()).join(' / ')}`)
  }

  /** Waits until a text is on the screen; a part of it is enough. */
  see(text: string) {
    return this.waitFor(`"${text}"`, screen => findText(screen, text))
  }

  /** Waits for a node of that name and taps its middle. */
  async press(name: string) {
    const { x, y } = await this.waitFor(`"${name}"`, screen => screen.findLast(seen => seen.name === name))
    await this.tap(x, y)
  }

  /** Waits for a text and taps it. */
  async pressText(text: string) {
    const { x, y } = await this.see(text)
    await this.tap(x, y)
  }

  /** What the page itself asks, over the game. It hears nobody who can't have read it yet. */
  async answer(button: string) {
    const place = this.page.getByText(button, { exact: true })
    await place.waitFor()
    await this.page.waitForTimeout(LOOK)
    await place.click()
  }

  /** Into the field that was tapped last. */
  async write(text: string) {
    await this.page.locator('input:focus').fill(text)
    await this.page.keyboard.press('Enter')
  }

  /** In place of what stood there, as an input method does: the word is in the field, and is not finished yet. */
  async compose(text: string) {
    await this.page.locator('input:focus').fill('')
    const devTools = await this.page.context().newCDPSession(this.page)
    const end = text.length
    await devTools.send('Input.imeSetComposition', { text, selectionStart: end, selectionEnd: end })
  }

  /** In design coordinates, from the lower left. The player looks again before he touches the same spot. */
  async tap(x: number, y: number) {
    const place = await this.locate(x, y)
    if (String(place) === this.lastTap) await this.page.waitForTimeout(LOOK)
    this.lastTap = String(place)
    if (this.isPhone) await this.page.touchscreen.tap(...place)
    else await this.page.mouse.click(...place)
  }

  /** From there upwards, or downwards by less than 0. */
  async swipe(x: number, y: number, way: number) {
    const from = await this.locate(x, y)
    const to = await this.locate(x, y + way)
    await this.page.mouse.move(...from)
    await this.page.mouse.down()
    await this.page.mouse.move(...to)
    await this.page.mouse.up()
  }

  screenshot(path: string) {
    return this.page.screenshot({ path })
  }

  async close() {
    await this.browser.close()
    await this.sandbox.close()
    this.stopClock()
  }

  /** The design window's. */
  async getSize() {
    const { width, height } = await this.findCanvas()
    const shape = Math.max(width, height) / Math.min(width, height)
    return { width: shape * DESIGN_HEIGHT, height: DESIGN_HEIGHT }
  }

  private async findCanvas() {
    const box = await this.page.locator('canvas').boundingBox()
    if (!box) throw new Error('The page shows no canvas')
    return box
  }

  /** On the page, where a phone that is held upright has the game's upper edge on the right. */
  private async locate(x: number, y: number) {
    const { x: left, y: top, width, height } = await this.findCanvas()
    const scale = Math.min(width, height) / DESIGN_HEIGHT
    if (height > width) return [left + y * scale, top + x * scale] as const
    return [left + x * scale, top + height - y * scale] as const
  }

  private waitFor(what: string, find: (screen: readonly Seen[]) => Seen | undefined) {
    return this.until(what, async () => find(await this.look()), PATIENCE)
  }
}

function describe(message: ConsoleMessage) {
  const { url, lineNumber } = message.location()
  return `${message.text()} (${url}:${lineNumber})`
}
