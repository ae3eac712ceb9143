import type { Page } from 'playwright-core'
import { openPage } from '../engine/openPage'

/** Script times in milliseconds, for moving everything and for drawing it. */
interface Cost {
  update: number
  draw: number
}
/** 'ours' is drawn by our engine, 'direct' by the renderer alone. */
type Version = 'ours' | 'direct'

const ROUNDS = 6
const FRAMES_PER_ROUND = 120

// Functions of the page, see `measurePictures`
declare const measure: (version: Version, frames: number) => Promise<Cost>
declare const play: (version: Version) => void

/**
 * Compares what a page costs the main thread in two versions: one drawn by our engine, one that uses the renderer
 * directly.
 */
export async function compare(script: string, title: string, measureMore?: (page: Page) => Promise<void>) {
  const { page, close, complaints } = await openPage(script)
  try {
    await page.waitForFunction('window.measure').catch(error => {
      throw new Error(complaints.join('\n'), { cause: error })
    })
    report(title, await measureBoth(page))
    await measureMore?.(page)
    if (complaints.length) console.log(complaints.join('\n'))
  } finally {
    await close()
  }
}

/** Measures both versions in turns, so that a busy machine slows both of them down. */
async function measureBoth(page: Page) {
  await measureRound(page) // warms up
  const rounds: Record<Version, Cost>[] = []
  for (let i = 0; i < ROUNDS; i++) {
    rounds.push(await measureRound(page))
    if (process.env.SHOT) await photograph(page, process.env.SHOT)
  }
  const average = (read: (round: Record<Version, Cost>) => number) =>
    rounds.reduce((sum, round) => sum + read(round), 0) / ROUNDS
  const averageCost = (version: Version) => ({
    update: average(round => round[version].update),
    draw: average(round => round[version].draw),
  })
  return { ours: averageCost('ours'), direct: averageCost('direct') }
}

async function measureRound(page: Page): Promise<Record<Version, Cost>> {
  const ours = await page.evaluate(frames => measure('ours', frames), FRAMES_PER_ROUND)
  const direct = await page.evaluate(frames => measure('direct', frames), FRAMES_PER_ROUND)
  return { ours, direct }
}

function report(title: string, { ours, direct }: Record<Version, Cost>) {
  const describe = ({ update, draw }: Cost) =>
    `${(update + draw).toFixed(3)} ms (moving ${update.toFixed(3)}, drawing ${draw.toFixed(3)})`
  const ratio = (ours.update + ours.draw) / (direct.update + direct.draw)
  console.log(`${title}, script time a frame:`)
  console.log(`  our engine              ${describe(ours)}`)
  console.log(`  directly on the renderer ${describe(direct)}`)
  console.log(`  ratio                   ${ratio.toFixed(2)} (at most 1.5)`)
}

async function photograph(page: Page, path: string) {
  for (const version of ['ours', 'direct'] as const) {
    await page.evaluate(version => play(version), version)
    await page.screenshot({ path: `${path}-${version}.png` })
  }
}
