import { resolve } from 'node:path'
import { openPlay } from '../look/openPlay'

/** How much slower the processor of a weak phone is than that of this machine. */
const PHONE_SLOWNESS = 4
/** The longest acceptable time to open a panel on a weak phone, in milliseconds. */
const MAX_OPENING_MS = 100
/** The longest acceptable frame on this machine, in milliseconds. */
const MAX_FRAME_MS = 32
/** Frames in which the cells, pictures and answers of a panel arrive. */
const FRAMES = 60
/** Slow panels are measured again, each time in a new page, because only the first opening counts. */
const ROUNDS = 3
const REPORTED_PANELS = 5

interface Cost {
  name: string
  opening: number
  frame: number
}

const complaints: string[] = []
const play = await openPlay(resolve('tests/bench/panelsPage.ts'), text => complaints.push(text))
const { page, load, call } = await play.openPage({ width: 844, height: 390 })
const devTools = await page.context().newCDPSession(page)
// Only the time of the page's own thread counts, not that of other programs.
await devTools.send('Performance.enable', { timeDomain: 'threadTicks' })

async function readThreadTime() {
  const { metrics } = await devTools.send('Performance.getMetrics')
  return 1000 * metrics.find(({ name }) => name === 'TaskDuration')!.value
}

async function measureCall(name: string, ...args: unknown[]) {
  const begin = await readThreadTime()
  await call(name, ...args)
  return (await readThreadTime()) - begin
}

/** Measures the opening of a panel and its longest frame. */
async function measurePanel(index: number) {
  const opening = await measureCall('openPanel', index)
  let frame = 0
  for (let left = FRAMES; left > 0; left--) {
    await call('step')
    frame = Math.max(frame, await measureCall('draw'))
  }
  await call('closePanel', index)
  return { opening, frame }
}

const costByPanel = new Map<string, Cost>()
const isSlow = ({ opening, frame }: Cost) => opening * PHONE_SLOWNESS > MAX_OPENING_MS || frame > MAX_FRAME_MS
for (let round = 0; round < ROUNDS; round++) {
  if (round > 0 && ![...costByPanel.values()].some(isSlow)) break
  await load()
  const names = (await call<string[]>('enterWorld')) ?? []
  for (const [i, name] of names.entries()) {
    const known = costByPanel.get(name)
    if (known && !isSlow(known)) continue
    const { opening, frame } = await measurePanel(i)
    const cost = {
      name,
      opening: Math.min(opening, known?.opening ?? opening),
      frame: Math.min(frame, known?.frame ?? frame),
    }
    costByPanel.set(name, cost)
    if (isSlow(cost)) console.log(`  ${name} is slow: ${describeCost(cost)}`)
  }
}
await play.close()

function describeCost({ opening, frame }: Cost) {
  return `${(opening * PHONE_SLOWNESS).toFixed(0)} ms to the first picture, ${frame.toFixed(1)} ms for a frame`
}

const print = (what: string, list: readonly string[]) => console.log(`${what}:\n${list.join('\n')}`)
const listSlowest = (by: 'opening' | 'frame') =>
  [...costByPanel.values()].sort((a, b) => b[by] - a[by]).slice(0, REPORTED_PANELS)
print(
  `The slowest of ${costByPanel.size} panels, script time to the first picture on a weak phone (at most ${MAX_OPENING_MS} ms)`,
  listSlowest('opening').map(
    ({ name, opening }) => `  ${(opening * PHONE_SLOWNESS).toFixed(0).padStart(4)} ms  ${name}`,
  ),
)
print(
  `Their longest frames here (at most ${MAX_FRAME_MS} ms)`,
  listSlowest('frame').map(({ name, frame }) => `  ${frame.toFixed(1).padStart(4)} ms  ${name}`),
)
for (const complaint of new Set(complaints)) console.error(complaint)
if (complaints.length > 0) process.exitCode = 1
const slowPanels = [...costByPanel.values()].filter(isSlow)
if (slowPanels.length > 0) {
  print(
    'Too slow',
    slowPanels.map(cost => `  ${cost.name}: ${describeCost(cost)}`),
  )
  process.exitCode = 1
}
