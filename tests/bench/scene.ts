import type { Page } from 'playwright-core'
import { openPage } from '../engine/openPage'

const FIGURE_COUNT = 100
/** The longest acceptable script times in milliseconds: for half of all frames, and for each frame. */
const MAX_MEDIAN_MS = 4
const MAX_FRAME_MS = 16

const MIN_MEASURED_FRAMES = 600
/** The length of one recording in milliseconds. */
const RECORDING_MS = 5000
const LOADING_TIMEOUT_MS = 180000

declare const countFigures: () => number

interface Trace {
  traceEvents: { name: string; tdur?: number }[]
}

/**
 * Records the script times of the displayed frames. Only the time of the page's own thread counts, not that of other
 * programs.
 */
async function recordFrameTimes(page: Page) {
  const browser = page.context().browser()!
  await browser.startTracing(page, { categories: ['-*', 'devtools.timeline'] })
  await page.waitForTimeout(RECORDING_MS)
  const { traceEvents } = JSON.parse(String(await browser.stopTracing())) as Trace
  return traceEvents.flatMap(({ name, tdur = 0 }) => (name === 'FireAnimationFrame' ? [tdur / 1000] : []))
}

const { page, complaints, close } = await openPage('/tests/bench/scenePage.ts')
try {
  await page.waitForFunction('window.countFigures')
  await page.waitForFunction(count => countFigures() === count, FIGURE_COUNT, {
    timeout: LOADING_TIMEOUT_MS,
    polling: 500,
  })
  await recordFrameTimes(page) // warms up
  const times: number[] = []
  while (times.length < MIN_MEASURED_FRAMES) times.push(...(await recordFrameTimes(page)))
  if (process.env.SHOT) await page.screenshot({ path: process.env.SHOT })
  times.sort((one, other) => one - other)
  const at = (part: number) => times[Math.floor((times.length - 1) * part)]!.toFixed(2)
  console.log(`A hundred figures fight on the map, script time of ${times.length} displayed frames:`)
  console.log(`  middle  ${at(0.5)} ms (less than ${MAX_MEDIAN_MS})`)
  console.log(`  99 of a hundred below ${at(0.99)} ms`)
  console.log(`  longest ${at(1)} ms (less than ${MAX_FRAME_MS})`)
} finally {
  for (const complaint of complaints.slice(0, 10)) console.error(complaint)
  await close()
}
