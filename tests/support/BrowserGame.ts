import type { Browser, ConsoleMessage, Page } from 'playwright-core'
import { buildClient } from '../../sandbox/client'
import { Clock } from '../../sandbox/server/Clock'
import { skipWelcome } from '../../sandbox/server/features/newcomerGifts'
import { fileServer } from '../../sandbox/server/fileServer'
import { type Sandbox, startSandbox } from '../../sandbox/server/Sandbox'
import { launchBrowser } from './launchBrowser'
import { needContent } from './needContent'
import { findText, readScreen, type Seen } from './readScreen'
import { speedUpTime } from './speedUpTime'

/** The height of the design window. Its width follows the shape of the page. */
const DESIGN_HEIGHT = 640
/** How long the player waits for something on the screen, and for the end of a walk or a fight. */
const SCREEN_TIMEOUT_MS = 40_000
const WALK_TIMEOUT_MS = 60_000
/** How long the browser may take for a single command, such as a screenshot. A busy machine is slow. */
const COMMAND_TIMEOUT_MS = 120_000
const POLLING_INTERVAL_MS = 50
/** The pause between two taps on the same spot, so that they are no double tap. */
const TAP_INTERVAL_MS = 400

interface BrowserOptions {
  /** The query of the page's address, such as "build=desktop". */
  query?: string
  width?: number
  height?: number
  isPhone?: boolean
  /** Lets the time of the game and its server run as fast as the page can follow (see `speedUpTime`). */
  isTimeLapse?: boolean
  /** Runs before the page loads the game. */
  prepare?(page: Page): Promise<unknown>
}

/** The built client in a real browser, played against a sandbox of its own over the network. */
export class BrowserGame {
  /** The errors that the page logged or threw. A play expects none. */
  readonly errors: string[] = []
  /** The last spot that was tapped, in pixels of the page. */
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
    needContent()
    const clock = new Clock()
    const runClock = () => clock.advanceTo(Date.now())
    // In a time lapse the page itself reports the time.
    const clockTimer = options.isTimeLapse ? undefined : setInterval(runClock, POLLING_INTERVAL_MS)
    const sandbox = await startSandbox({ clock, files: fileServer(await buildClient()) })
    skipWelcome(sandbox.world)
    const browser = await launchBrowser()
    const page = await preparePage(browser, clock, options)
    const stopClock = () => clearInterval(clockTimer)
    const game = new BrowserGame(sandbox, browser, page, options.isPhone ?? false, stopClock)
    await page.goto(`${sandbox.url}/?${options.query ?? ''}`)
    await game.waitForStart()
    return game
  }

  /** Waits until the game has started on the page. */
  async waitForStart() {
    await this.page
      .waitForFunction(() => 'gameScene' in globalThis, undefined, { timeout: SCREEN_TIMEOUT_MS })
      .catch(() => {
        throw new Error(`The game did not start: ${this.errors.join('\n')}`)
      })
  }

  /** All visible nodes, as `readScreen` lists them. */
  look() {
    return this.page.evaluate(`(${readScreen})(gameScene)`) as Promise<ReturnType<typeof readScreen>>
  }

  async texts() {
    return (await this.look()).map(seen => seen.text).filter(text => text !== '')
  }

  /** Waits until the condition returns something truthy, and returns that. */
  async until<T>(
    what: string,
    condition: () => T,
    timeout = WALK_TIMEOUT_MS,
  ): Promise<NonNullable<Awaited<T>>> {
    const end = Date.now() + timeout
    while (Date.now() < end) {
      const result = await condition()
      if (result) return result
      await new Promise(resolve => setTimeout(resolve, POLLING_INTERVAL_MS))
    }
    throw new Error(`Waited in vain for ${what}. The player reads: ${(await this.texts()).join(' / ')}`)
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

  /**
   * Presses a button of a question that the page shows over the game. The page ignores a press that comes too soon for
   * the player to have read the question.
   */
  async answerQuestion(button: string) {
    const place = this.page.getByText(button, { exact: true })
    await place.waitFor()
    await this.page.waitForTimeout(TAP_INTERVAL_MS)
    await place.click()
  }

  /** Writes into the text field that was tapped last. */
  async write(text: string) {
    await this.page.locator('input:focus').fill(text)
    await this.page.keyboard.press('Enter')
  }

  /** Replaces the text as an input method does: the new one stands in the field, but is not confirmed yet. */
  async compose(text: string) {
    await this.page.locator('input:focus').fill('')
    const devTools = await this.page.context().newCDPSession(this.page)
    const end = text.length
    await devTools.send('Input.imeSetComposition', { text, selectionStart: end, selectionEnd: end })
  }

  /**
   * Taps on a place in design coordinates, which count from the lower left. A second tap on the same spot waits, so
   * that it is no double tap.
   */
  async tap(x: number, y: number) {
    const place = await this.locate(x, y)
    if (String(place) === this.lastTap) await this.page.waitForTimeout(TAP_INTERVAL_MS)
    this.lastTap = String(place)
    if (this.isPhone) await this.page.touchscreen.tap(...place)
    else await this.page.mouse.click(...place)
  }

  /** Swipes upwards from a place, or downwards if the distance is negative. */
  async swipe(x: number, y: number, distance: number) {
    const from = await this.locate(x, y)
    const to = await this.locate(x, y + distance)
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

  /** The size of the design window. */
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

  /**
   * Converts design coordinates into those of the page. On a phone that is held upright, the game lies on its side with
   * its upper edge on the right.
   */
  private async locate(x: number, y: number) {
    const { x: left, y: top, width, height } = await this.findCanvas()
    const scale = Math.min(width, height) / DESIGN_HEIGHT
    if (height > width) return [left + y * scale, top + x * scale] as const
    return [left + x * scale, top + height - y * scale] as const
  }

  private waitFor(what: string, find: (screen: readonly Seen[]) => Seen | undefined) {
    return this.until(what, async () => find(await this.look()), SCREEN_TIMEOUT_MS)
  }
}

/** Opens an empty page, in which the game can run. */
async function preparePage(browser: Browser, clock: Clock, options: BrowserOptions) {
  const { width = 1136, height = 640, isPhone = false } = options
  const page = await browser.newPage({ viewport: { width, height }, hasTouch: isPhone, isMobile: isPhone })
  page.setDefaultTimeout(COMMAND_TIMEOUT_MS)
  // The bundler wraps functions in calls to `__name`. Those that are sent into the page need it there, too.
  await page.addInitScript('globalThis.__name = value => value')
  if (options.isTimeLapse) {
    await page.exposeFunction('reportTime', (now: number) => clock.advanceTo(now))
    await page.addInitScript(speedUpTime)
  }
  await options.prepare?.(page)
  return page
}

function describe(message: ConsoleMessage) {
  const { url, lineNumber } = message.location()
  return `${message.text()} (${url}:${lineNumber})`
}
