import { openPage } from '../engine/openPage'

const FIGURES = 100
/** What the figures may cost: half of all frames less than this, and none as much as a whole frame. */
const MIDDLE_LIMIT = 4
const LIMIT = 16

const WARM_UP = 5000
const ROUNDS = 6
const ROUND = 5000

declare const countFigures: () => number
declare const takeFrameTimes: () => number[]

const { page, complaints, close } = await openPage('/tests/bench/scenePage.ts')
try {
  await page.waitForFunction('window.countFigures')
  await page.waitForFunction(count => countFigures() === count, FIGURES, { timeout: 60000 })
  await page.waitForTimeout(WARM_UP)
  await page.evaluate(() => takeFrameTimes())
  const times: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    await page.waitForTimeout(ROUND)
    times.push(...(await page.evaluate(() => takeFrameTimes())))
  }
  if (process.env.SHOT) await page.screenshot({ path: process.env.SHOT })
  times.sort((one, other) => one - other)
  const at = (part: number) => times[Math.floor((times.length - 1) * part)]!.toFixed(2)
  console.log(`A hundred figures fight on the map, script time of ${times.length} displayed frames:`)
  console.log(`  middle  ${at(0.5)} ms (less than ${MIDDLE_LIMIT})`)
  console.log(`  99 of a hundred below ${at(0.99)} ms`)
  console.log(`  longest ${at(1)} ms (less than ${LIMIT})`)
} finally {
  for (const complaint of complaints.slice(0, 10)) console.error(complaint)
  await close()
}
