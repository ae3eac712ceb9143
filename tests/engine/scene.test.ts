import { createCanvas, loadImage } from '@napi-rs/canvas'
import type { CDPSession, Page } from 'playwright-core'
import { afterEach, describe, expect, test } from 'vitest'
import { engine } from '../../src/engine/engine'
import { type OpenPage, openPage } from './openPage'
import { type Hands, playScene } from './playScene'
import { TestScene } from './TestScene'

const HEIGHT = 640

declare const scene: TestScene
declare const loseGraphics: () => Promise<void>
declare const freePicture: () => void

/** Touches a scene without a screen. */
class BareHands implements Hands {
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
    this.scene.field.write(this.scene.field.text + text)
  }

  async look() {
    return this.scene.describe()
  }
}

/** Sends real touches to a browser. */
class PageHands implements Hands {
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

  look() {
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
    await playScene(new BareHands(scene))
    expect(scene.describe().isWriting).toBe(true)
    scene.field.removeFromParent()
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
      const hands = new PageHands(page, await page.context().newCDPSession(page))
      await playScene(hands)
      const isWriting = () => page.evaluate(() => scene.describe().isWriting)
      expect(await isWriting(), 'a touch elsewhere ends writing').toBe(false)
      await hands.touch({ 1: [600, 410] })
      await hands.touch({})
      expect(await isWriting()).toBe(true)
      await page.locator('input').blur()
      expect(await isWriting(), 'so does the key that hides the keyboard').toBe(false)
      await hands.touch({ 1: [70, 60] })
      expect((await hands.look()).held).toEqual(['left'])
      await hands.cancelTouches()
      expect((await hands.look()).held, 'the phone has cancelled the touch').toEqual([])
      const look = await takeScreenshot(page)

      const board = [830, 350] as const
      expect(look(board[0], board[1]), 'the corners of the board').toEqual([255, 0, 0])
      expect(look(1090, 350)).toEqual([0, 255, 0])
      expect(look(830, 70)).toEqual([0, 0, 255])
      expect(look(1090, 70)).toEqual([255, 255, 0])
      expect(look(960, 340), 'its stretched middle').toEqual([36, 65, 58])

      expect(look(700, 520)[0], 'a text with a shadow, whatever colour it takes').toBe(255)
      expect(look(860, 310), 'a ball').toEqual([224, 80, 48])
      const [r, g, b] = look(920, 310)
      expect(r === g && g === b && r! > 80, 'the same ball in grey').toBe(true)

      const readStripe = (x: number) => [x + 7, x + 53].map(each => look(each, 530)[0] === 255)
      expect(readStripe(960), 'a stripe at the right').toEqual([false, true])
      expect(readStripe(1030), 'that flows out there, and in at the left').toEqual([true, false])

      expect(look(660, 62), 'the list ends at its box').not.toEqual([16, 26, 24])
      expect(look(660, 58)).toEqual([16, 26, 24])
      expect(complaints).toEqual([])
    })

    test('shows pictures and texts again after the graphics card has lost them', async () => {
      open = await openPage('/tests/engine/picturePage.ts')
      const { page, complaints } = open
      await page.waitForFunction('window.scene')
      const isWhole = async () => {
        const look = await takeScreenshot(page)
        const pictures = Array.from({ length: 20 }, (_, i) => look(50 * (i + 1), 400))
        return [...pictures, look(300, 100)].every(([red]) => red === 255)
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

/** Takes a screenshot, and returns a function that reads the colour at a point. */
async function takeScreenshot(page: Page) {
  const picture = await loadImage(await page.screenshot())
  const pen = createCanvas(picture.width, picture.height).getContext('2d')
  pen.drawImage(picture, 0, 0)
  return (x: number, y: number) => [...pen.getImageData(x, HEIGHT - y, 1, 1).data].slice(0, 3)
}
