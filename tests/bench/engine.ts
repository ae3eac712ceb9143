import { openPage } from '../engine/openPage'

interface Cost {
  update: number
  draw: number
}

type Kind = 'ours' | 'direct'

const ROUNDS = 6
const FRAMES_A_ROUND = 120

declare const measure: (kind: Kind, frames: number) => Promise<Cost>

const { page, complaints, close } = await openPage('/tests/bench/enginePage.ts')

/** The mean of several rounds, which alternate so that a busy machine slows both down. */
async function compare(): Promise<Record<Kind, Cost>> {
  const totals = { ours: { update: 0, draw: 0 }, direct: { update: 0, draw: 0 } }
  for (let round = 0; round <= ROUNDS; round++) {
    for (const kind of ['ours', 'direct'] as const) {
      const cost = await page.evaluate(([kind, frames]) => measure(kind, frames), [
        kind,
        FRAMES_A_ROUND,
      ] as const)
      if (round === 0) continue // The first one only warms up.
      totals[kind].update += cost.update / ROUNDS
      totals[kind].draw += cost.draw / ROUNDS
    }
  }
  return totals
}

const sum = ({ update, draw }: Cost) => update + draw
const show = (cost: Cost) =>
  `${sum(cost).toFixed(2)} ms (moving ${cost.update.toFixed(2)}, drawing ${cost.draw.toFixed(2)})`

try {
  await page.waitForFunction('window.measure')
  const { ours, direct } = await compare()
  console.log('A hundred layered figures with names and shadows, script time a frame:')
  console.log(`  our engine               ${show(ours)}`)
  console.log(`  directly on the renderer ${show(direct)}`)
  console.log(`  ratio                    ${(sum(ours) / sum(direct)).toFixed(2)} (at most 1.5)`)
} finally {
  for (const complaint of complaints) console.error(complaint)
  await close()
}
