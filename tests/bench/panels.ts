import { resolve } from 'node:path'
import { openPlay } from '../look/openPlay'

/** A weak phone's processor is so many times slower than this one's. */
const WEAKNESS = 4
/** A panel opens within so many milliseconds there. */
const LIMIT = 100
/** No frame of it takes longer here. */
const FRAME_LIMIT = 32
/** Each in a new page, since a panel is opened for the first time only once; the best one counts. */
const ROUNDS = 3
const SHOWN = 5

interface Cost {
  name: string
  opening: number
  frame: number
}

const complaints: string[] = []
const play = await openPlay(resolve('tests/bench/panelsPage.ts'), text => complaints.push(text))
const { page, load, call } = await play.openPage({ width: 844, height: 390 })
const devTools = await page.context().newCDPSession(page)
// Of the page's own thread, so that nothing else that runs on this machine counts.
await devTools.send('Performance.enable', { timeDomain: 'threadTicks' })

async function readThreadTime() {
  const { metrics } = await devTools.send('Performance.getMetrics')
  return 1000 * metrics.find(({ name }) => name === 'TaskDuration')!.value
}

const costs = new Map<string, Cost>()
for (let round = 0; round < ROUNDS; round++) {
  await load()
  const names = (await call<string[]>('enterWorld')) ?? []
  for (const [i, name] of names.entries()) {
    const begin = await readThreadTime()
    await call('openPanel', i)
    const opening = (await readThreadTime()) - begin
    const frame = (await call<number>('watchPanel')) ?? 0
    await call('closePanel', i)
    const known = costs.get(name) ?? { name, opening, frame }
    costs.set(name, { name, opening: Math.min(opening, known.opening), frame: Math.min(frame, known.frame) })
  }
}
await play.close()

const print = (what: string, list: readonly string[]) => console.log(`${what}:\n${list.join('\n')}`)
const slowest = (by: 'opening' | 'frame') => [...costs.values()].sort((a, b) => b[by] - a[by]).slice(0, SHOWN)
print(
  `The slowest of ${costs.size} panels, script time to the first picture on a weak phone (at most ${LIMIT} ms)`,
  slowest('opening').map(
    ({ name, opening }) => `  ${(opening * WEAKNESS).toFixed(0).padStart(4)} ms  ${name}`,
  ),
)
print(
  `Their longest frames here (at most ${FRAME_LIMIT} ms)`,
  slowest('frame').map(({ name, frame }) => `  ${frame.toFixed(1).padStart(4)} ms  ${name}`),
)
for (const complaint of new Set(complaints)) console.error(complaint)
if (complaints.length > 0) process.exitCode = 1
