import type { Page } from 'playwright-core'
import { afterEach, describe, expect, test } from 'vitest'
import { BrowserGame } from '../support/BrowserGame'
import { BrowserTraveller } from '../support/BrowserTraveller'

const PORTRAIT = { width: 390, height: 664 }
const LANDSCAPE = { width: 844, height: 390 }
/** The height of the notch in pixels. */
const NOTCH = 47

let game: BrowserGame

afterEach(() => game?.close())

async function open(size = PORTRAIT, prepare?: (page: Page) => Promise<unknown>) {
  game = await BrowserGame.open({ ...size, isPhone: true, prepare })
  return game.page
}

/**
 * Makes the page behave as in a browser of 2022, the last one for many phones, which does not know this property and
 * these units.
 */
async function imitateOldBrowser(page: Page) {
  await page.addInitScript(() => {
    Object.defineProperty(CSSStyleDeclaration.prototype, 'translate', { set() {} })
  })
  await page.route(
    ({ pathname }) => pathname === '/',
    async route => {
      const response = await route.fetch()
      await route.fulfill({ response, body: (await response.text()).replaceAll('100dv', '100new') })
    },
  )
}

async function boxOf(selector: string) {
  const { x, y, width, height } = (await game.page.locator(selector).boundingBox())!
  return { left: x, top: y, right: x + width, bottom: y + height }
}

test('taps hit their target after the phone was turned, and the notch covers nothing', async () => {
  const page = await open()
  const devTools = await page.context().newCDPSession(page)
  const setNotch = (insets: object) => devTools.send('Emulation.setSafeAreaInsetsOverride', { insets })
  await setNotch({ top: NOTCH })
  await expect.poll(async () => (await boxOf('canvas')).top).toBeGreaterThanOrEqual(NOTCH)
  await game.press('accountField')
  await game.write('青云')
  await game.press('enterBtn')
  await game.see('创建角色')
  expect(await page.evaluate(() => document.fullscreenElement !== null)).toBe(true)

  await page.setViewportSize(LANDSCAPE)
  await setNotch({ left: NOTCH, right: NOTCH })
  await expect.poll(async () => (await boxOf('canvas')).left).toBeGreaterThanOrEqual(NOTCH)
  await expect.poll(async () => (await boxOf('canvas')).right).toBeLessThanOrEqual(LANDSCAPE.width - NOTCH)
  await game.press('enterBtn')
  const player = await game.until('the world', () => game.sandbox.world.activePlayers()[0])
  const traveller = new BrowserTraveller(game, player)
  await game.until('the map', () => player.hero?.zone)
  await game.see(player.role!.self.nick)
  const start = { ...traveller.hero.pos }
  await traveller.walkTo({ x: start.x + 200, y: start.y })
  await page.setViewportSize(PORTRAIT)
  await traveller.walkTo(start)
  // The way also ends when the player gets to another map by mistake, so his place is checked.
  const { x, y } = traveller.hero.pos
  expect(Math.hypot(x - start.x, y - start.y)).toBeLessThan(80)
  expect(game.errors).toEqual([])
})

test('the game is turned on an upright phone, even if it is unfolded, but not in a split screen', async () => {
  const page = await open({ width: 412, height: 915 })
  const isTurned = async () => {
    const { left, top, right, bottom } = await boxOf('canvas')
    return bottom - top > right - left
  }
  expect(await isTurned()).toBe(true)
  await page.setViewportSize({ width: 412, height: 440 })
  await expect.poll(isTurned).toBe(false)
  await page.setViewportSize({ width: 884, height: 1104 })
  await expect.poll(isTurned).toBe(true)
})

describe('under a keyboard', () => {
  /** Half the height of the page. */
  const HALF = 332

  const keyboards: Record<string, (height: number) => Promise<unknown>> = {
    'that shrinks the page': height => game.page.setViewportSize({ ...PORTRAIT, height }),
    'that covers the page': height =>
      game.page.evaluate(height => {
        const value = { offsetTop: 0, height }
        Object.defineProperty(window, 'visualViewport', { configurable: true, value })
      }, height),
  }

  test.each(Object.entries(keyboards))(
    '%s the game keeps its size, and the text field stays visible',
    async (_name, show) => {
      const page = await open(PORTRAIT, imitateOldBrowser)
      const place = await boxOf('canvas')
      await game.press('accountField')
      const input = await boxOf('input:focus')
      const visible = Math.round((input.top + input.bottom) / 2)
      expect(visible).toBeGreaterThan(HALF / 2)
      await show(visible)
      await expect.poll(async () => (await boxOf('input:focus')).bottom).toBeLessThanOrEqual(visible)
      const { left, top, right, bottom } = await boxOf('canvas')
      expect([right - left, bottom - top]).toEqual([place.right - place.left, place.bottom - place.top])
      // The first press of Enter only confirms a word of the input method.
      const choice = { key: 'Enter', keyCode: 229, bubbles: true }
      await page.locator('input:focus').evaluate((field, key) => {
        field.dispatchEvent(new KeyboardEvent('keydown', key))
      }, choice)
      expect(await page.locator('input:focus[autocapitalize=off]').count()).toBe(1)
      await game.write('青云')
      await show(PORTRAIT.height)
      await expect.poll(() => boxOf('canvas')).toEqual(place)
      await page.waitForTimeout(1000)
      expect(await boxOf('canvas')).toEqual(place)
    },
  )
})

test('the back button asks before it leaves the game', async () => {
  const page = await open()
  await game.press('accountField')
  await game.write('青云')
  for (const answer of ['取消', '确定']) {
    // Two steps at once, as on a phone that is too busy to report the first one in time.
    await page.evaluate(() => history.go(-2))
    await page.getByText('是否确定退出游戏？').waitFor()
    await game.answerQuestion(answer)
    if (answer === '取消') expect(await game.texts()).toContain('青云')
  }
  await page.waitForURL('about:blank')
})

test('in a browser of 2022 a question of the page covers the whole game', async () => {
  const page = await open(PORTRAIT, imitateOldBrowser)
  await game.press('accountField')
  await game.write('青云')
  await page.goBack()
  await page.getByText('是否确定退出游戏？').waitFor()
  expect(await page.locator('#cover').boundingBox()).toEqual({ x: 0, y: 0, ...PORTRAIT })
})
