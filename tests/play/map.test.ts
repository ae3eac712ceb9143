import { afterAll, beforeAll, expect, test } from 'vitest'
import { type OpenPage, openPage } from '../engine/openPage'
import type { TextureMeter } from './TextureMeter'

declare const loadAhead: () => Promise<void>
declare const ride: (x: number, y: number) => Promise<void>
declare const meter: TextureMeter
declare const changePlaces: (counted: 'sceneObjLayer' | 'panelLayer') => Promise<number>

const MEGABYTE = 2 ** 20
const PATIENCE = 120000

let open: OpenPage

beforeAll(async () => {
  open = await openPage('/tests/play/mapPage.ts')
  await open.page.waitForFunction('window.ride')
}, PATIENCE)

afterAll(() => open.close())

test(
  'the largest map takes little graphics memory, and a rider sees no holes in it',
  async () => {
    const { page, complaints } = open
    await page.evaluate(() => loadAhead())
    const holes = await page.evaluate(() => meter.holes)
    await page.evaluate(() => ride(7500, 6000))
    await page.evaluate(() => ride(5000, 5000))
    expect(await page.evaluate(() => meter.holes)).toBe(holes)
    // All pieces of the map at once would take 200 megabytes.
    expect((await page.evaluate(() => meter.peak)) / MEGABYTE).toBeLessThan(20)
    expect(complaints).toEqual([])
  },
  PATIENCE,
)

test(
  'figures that change places in depth do not redraw the windows above them',
  async () => {
    const { page } = open
    expect(await page.evaluate(() => changePlaces('sceneObjLayer'))).toBeGreaterThan(5)
    expect(await page.evaluate(() => changePlaces('panelLayer'))).toBe(0)
  },
  PATIENCE,
)
