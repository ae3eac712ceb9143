import { afterAll, beforeAll, expect, test } from 'vitest'
import { type OpenPage, openPage } from '../engine/openPage'
import type { TextureMeter } from './TextureMeter'

declare const loadAhead: () => Promise<void>
declare const ride: (x: number, y: number) => Promise<void>
declare const meter: TextureMeter
declare const countRedrawsOf: (layer: 'sceneObjLayer' | 'panelLayer') => Promise<number>

const MEGABYTE = 2 ** 20
const TIMEOUT_MS = 120_000
/** The most memory that the pictures may take. All pieces of the map at once would take 200 megabytes. */
const MAX_MEGABYTES = 20

let open: OpenPage

beforeAll(async () => {
  open = await openPage('/tests/play/drawingPage.ts')
  await open.page.waitForFunction('window.ride')
}, TIMEOUT_MS)

afterAll(() => open.close())

test(
  'the largest map takes little graphics memory, and a rider sees no holes in it',
  async () => {
    const { page, complaints } = open
    await page.evaluate(() => loadAhead())
    const countHoles = () => page.evaluate(() => meter.holes)
    const holesBefore = await countHoles()
    await page.evaluate(() => ride(7500, 6000))
    await page.evaluate(() => ride(5000, 5000))
    expect(await countHoles(), 'the pieces of the map that were drawn before they were loaded').toBe(
      holesBefore,
    )
    const peak = await page.evaluate(() => meter.peak)
    expect(peak / MEGABYTE, 'megabytes of pictures').toBeLessThan(MAX_MEGABYTES)
    expect(complaints).toEqual([])
  },
  TIMEOUT_MS,
)

test(
  'figures that change places in depth do not redraw the windows above them',
  async () => {
    const { page } = open
    const countRedraws = (layer: 'sceneObjLayer' | 'panelLayer') =>
      page.evaluate(layer => countRedrawsOf(layer), layer)
    expect(await countRedraws('sceneObjLayer'), 'the figures are redrawn').toBeGreaterThan(5)
    expect(await countRedraws('panelLayer'), 'the windows are redrawn').toBe(0)
  },
  TIMEOUT_MS,
)
