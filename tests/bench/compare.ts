import type { Page } from 'playwright-core'
import { openPage } from '../engine/openPage'

interface Cost {
  update: number
  draw: number
}

const ROUNDS = 6
const FRAMES_A_ROUND = 120

declare const measure: (kind: 'ours' | 'direct', frames: number) => Promise<Cost>

/** What a page's picture costs the main thread, drawn by us and written directly on the renderer, side by side. */
export async function compare(script: string, what: string, more?: (page: Page) => Promise<void>) {
  const { page, close, complaints } = await openPage(script)
  try {
    await page.waitForFunction('window.measure').catch(error => {
      throw new Error(complaints.join('\n'), { cause: error })
    })
    const totals = { ours: { update: 0, draw: 0 }, direct: { update: 0, draw: 0 } }
    for (let round = -1; round < ROUNDS; round++) {
      for (const kind of ['ours', 'direct'] as const) {
        const cost = await page.evaluate(([kind, frames]) => measure(kind, frames), [
          kind,
          FRAMES_A_ROUND,
        ] as const)
        if (round < 0) continue // warms up
        totals[kind].update += cost.update / ROUNDS
        totals[kind].draw += cost.draw / ROUNDS
      }
      if (process.env.SHOT) await photograph(page, process.env.SHOT)
    }
    const show = (cost: Cost) =>
      `${(cost.update + cost.draw).toFixed(3)} ms (moving ${cost.update.toFixed(3)}, drawing ${cost.draw.toFixed(3)})`
    const ratio = (totals.ours.update + totals.ours.draw) / (totals.direct.update + totals.direct.draw)
    console.log(`${what}, script time a frame:`)
    console.log(`  our engine              ${show(totals.ours)}`)
    console.log(`  directly on the renderer ${show(totals.direct)}`)
    console.log(`  ratio                   ${ratio.toFixed(2)} (at most 1.5)`)
    await more?.(page)
    if (complaints.length) console.log(complaints.join('\n'))
  } finally {
    await close()
  }
}

async function photograph(page: Page, path: string) {
  for (const kind of ['ours', 'direct']) {
    await page.evaluate(`play("${kind}")`)
    await page.screenshot({ path: `${path}-${kind}.png` })
  }
}
