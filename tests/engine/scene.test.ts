import { createCanvas, loadImage } from '@napi-rs/canvas'
import type { CDPSession, Page } from 'playwright-core'
import { afterEach, describe, expect, test } from 'vitest'
import { engine } from '../../src/engine/engine'
import { type OpenPage, openPage } from './openPage'
import { playScene, type SceneDriver } from './playScene'
import { TestScene } from './TestScene'

const HEIGHT = 640

declare const scene: TestScene
declare const loseGraphics: () => Promise<void>
declare const freePicture: () => void

/** Sends touches to a scene without a screen. */
class HeadlessDriver implements SceneDriver {
  private fingers: Record<number, [number, number]> = {}

  constructor(private readonly scene: TestScene) {}

  async touch(next: Record<number, [number, number]>) {
    for (const [id, [x, y]] of Object.entries(this.fingers)) {
      if (!(id in next)) engine.touches.ended(Number(id), { x, y })
    }
    for (const [id, [x, y]] of Object.entries(next)) {
      if (id in this.fingers) engine.touches.moved(Number(id), { x, y })
      else engine.touches.began(Number(id), { x, y })
    }
    this.fingers = next
    engine.step()
  }

  async write(text: string) {
    this.scene.textField.write(this.scene.textField.text + text)
  }

  async read() {
    return this.scene.describe()
  }
}

/** Sends real touches to a browser. */
class BrowserDriver implements SceneDriver {
  private fingers: Record<number, [number, number]> = {}

  constructor(
    private readonly page: Page,
    private readonly devTools: CDPSession,
  ) {}

  async touch(next: Record<number, [number, number]>) {
    const lifted = Object.entries(this.fingers).filter(([id]) => !(id in next))
    if (lifted.length) await this.send('touchEnd', lifted)
    const hasNewFinger = Object.keys(next).some(id => !(id in this.fingers))
    if (Object.keys(next).length)
      await this.send(hasNewFinger ? 'touchStart' : 'touchMove', Object.entries(next))
    this.fingers = next
  }

  /**
   * Writes as an input method does. It first shows the typed letters, which may be too many for the field, and then
   * replaces them by the text.
   */
  async write(text: string) {
    const letters = 'yiersansiwu'
    const end = letters.length
    await this.devTools.send('Input.imeSetComposition', {
      text: letters,
      selectionStart: end,
      selectionEnd: end,
    })
    await this.devTools.send('Input.insertText', { text })
  }

  read() {
    return this.page.evaluate(() => scene.describe())
  }

  /** Cancels all touches, as a phone call or a gesture of the phone does. */
  async cancelTouches() {
    this.fingers = {}
    await this.devTools.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] })
  }

  private send(
    type: 'touchStart' | 'touchMove' | 'touchEnd',
    fingers: [id: string, place: [number, number]][],
  ) {
    const touchPoints = fingers.map(([id, [x, y]]) => ({ id: Number(id), x, y: HEIGHT - y }))
    return this.devTools.send('Input.dispatchTouchEvent', { type, touchPoints })
  }
}

describe('the test scene', () => {
  test('plays without a screen', async () => {
    const scene = new TestScene()
    engine.scene = scene
    await playScene(new HeadlessDriver(scene))
    expect(scene.describe().isWriting).toBe(true)
    scene.textField.removeFromParent()
    engine.scene = null
  })

  describe('in a browser', () => {
    let open: OpenPage | null = null

    afterEach(async () => {
      await open?.close()
      open = null
    })

    test('reacts to real touches in the same way, and is drawn correctly', async () => {
      open = await openPage('/tests/engine/scenePage.ts', { hasTouch: true })
      const { page, complaints } = open
      await page.waitForFunction('window.scene')
      const driver = new BrowserDriver(page, await page.context().newCDPSession(page))
      await playScene(driver)
      const isWriting = () => page.evaluate(() => scene.describe().isWriting)
      expect(await isWriting(), 'a touch elsewhere ends writing').toBe(false)
      await driver.touch({ 1: [600, 410] })
      await driver.touch({})
      expect(await isWriting()).toBe(true)
      await page.locator('input').blur()
      expect(await isWriting(), 'so does the key that hides the keyboard').toBe(false)
      await driver.touch({ 1: [70, 60] })
      expect((await driver.read()).held).toEqual(['left'])
      await driver.cancelTouches()
      expect((await driver.read()).held, 'the phone has cancelled the touch').toEqual([])
      await expectPictures(page)
      expect(complaints).toEqual([])
    })

    test('shows pictures and texts again after the graphics card has lost them', async () => {
      open = await openPage('/tests/engine/picturePage.ts')
      const { page, complaints } = open
      await page.waitForFunction('window.scene')
      const isWhole = async () => {
        const colorAt = await takeScreenshot(page)
        const pictures = Array.from({ length: 20 }, (_, i) => colorAt(50 * (i + 1), 400))
        return [...pictures, colorAt(300, 100)].every(([red]) => red === 255)
      }
      await expect.poll(isWhole).toBe(true)
      await page.evaluate(() => loseGraphics())
      await expect.poll(isWhole).toBe(true)
      // A picture that is freed while a node still shows it stays on the screen.
      await page.evaluate(() => freePicture())
      await page.waitForTimeout(2500)
      expect(await isWhole()).toBe(true)
      expect(complaints).toEqual([])
    })
  })
})

/** Compares the colours at some points of the screen with those of the test scene. */
async function expectPictures(page: Page) {
  const colorAt = await takeScreenshot(page)

  expect(colorAt(830, 350), 'the corners of the board').toEqual([255, 0, 0])
  expect(colorAt(1090, 350)).toEqual([0, 255, 0])
  expect(colorAt(830, 70)).toEqual([0, 0, 255])
  expect(colorAt(1090, 70)).toEqual([255, 255, 0])
  expect(colorAt(960, 340), 'its stretched middle').toEqual([36, 65, 58])

  expect(colorAt(700, 520)[0], 'a text with a shadow, whatever colour it takes').toBe(255)
  expect(colorAt(860, 310), 'a ball').toEqual([224, 80, 48])
  const [r, g, b] = colorAt(920, 310)
  expect(r === g && g === b && r! > 80, 'the same ball in grey').toBe(true)

  const findWhiteEnds = (x: number) => [x + 7, x + 53].map(each => colorAt(each, 530)[0] === 255)
  expect(findWhiteEnds(960), 'the white stripe is at the right').toEqual([false, true])
  expect(findWhiteEnds(1030), 'scrolled on, the white stripe is at the left').toEqual([true, false])

  expect(colorAt(660, 62), 'the list ends at its box').not.toEqual([16, 26, 24])
  expect(colorAt(660, 58)).toEqual([16, 26, 24])
}

/** Takes a screenshot, and returns a function that reads the colour at a point in design coordinates. */
async function takeScreenshot(page: Page) {
  const picture = await loadImage(await page.screenshot())
  const pen = createCanvas(picture.width, picture.height).getContext('2d')
  pen.drawImage(picture, 0, 0)
  return (x: number, y: number) => [...pen.getImageData(x, HEIGHT - y, 1, 1).data].slice(0, 3)
}
