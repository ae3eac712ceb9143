import type { Page } from 'playwright-core'
import { openPage } from '../engine/openPage'

interface Cost {
  update: number
  draw: number
}

const ROUNDS = 6
const FRAMES_PER_ROUND = 120

declare const measure: (kind: 'ours' | 'direct', frames: number) => Promise<Cost>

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
  const totals = { ours: { update: 0, draw: 0 }, direct: { update: 0, draw: 0 } }
  for (let round = -1; round < ROUNDS; round++) {
    for (const kind of ['ours', 'direct'] as const) {
      const cost = await page.evaluate(([kind, frames]) => measure(kind, frames), [
        kind,
        FRAMES_PER_ROUND,
      ] as const)
      if (round < 0) continue // warms up
      totals[kind].update += cost.update / ROUNDS
      totals[kind].draw += cost.draw / ROUNDS
    }
    if (process.env.SHOT) await photograph(page, process.env.SHOT)
  }
  return totals
}

function report(title: string, { ours, direct }: Record<'ours' | 'direct', Cost>) {
  const describe = ({ update, draw }: Cost) =>
    `${(update + draw).toFixed(3)} ms (moving ${update.toFixed(3)}, drawing ${draw.toFixed(3)})`
  const ratio = (ours.update + ours.draw) / (direct.update + direct.draw)
  console.log(`${title}, script time a frame:`)
  console.log(`  our engine              ${describe(ours)}`)
  console.log(`  directly on the renderer ${describe(direct)}`)
  console.log(`  ratio                   ${ratio.toFixed(2)} (at most 1.5)`)
}

async function photograph(page: Page, path: string) {
  for (const kind of ['ours', 'direct']) {
    await page.evaluate(`play("${kind}")`)
    await page.screenshot({ path: `${path}-${kind}.png` })
  }
}
