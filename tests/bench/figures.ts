import type { Page } from 'playwright-core'
import { compare } from './compare'

interface Allocations {
  callFrame: { url: string }
  selfSize: number
  children: Allocations[]
}

const MEASURED_FRAMES = 1000

declare const update: (kind: 'ours', frames: number) => void
declare const Fighter: { isPeaceful: boolean }

/** Measures how many bytes the code of the figures allocates while everybody walks. */
async function measureAllocations(page: Page) {
  const session = await page.context().newCDPSession(page)
  await page.evaluate(frames => {
    Fighter.isPeaceful = true
    update('ours', frames)
  }, MEASURED_FRAMES)
  await session.send('HeapProfiler.startSampling', {
    samplingInterval: 256,
    includeObjectsCollectedByMajorGC: true,
    includeObjectsCollectedByMinorGC: true,
  })
  await page.evaluate(frames => update('ours', frames), MEASURED_FRAMES)
  const { profile } = await session.send('HeapProfiler.stopSampling')
  const sum = ({ callFrame, selfSize, children }: Allocations): number =>
    (callFrame.url.includes('/src/render/') ? selfSize : 0) +
    children.reduce((total, child) => total + sum(child), 0)
  console.log(
    `  bytes that the figures allocate a frame: ${(sum(profile.head) / MEASURED_FRAMES).toFixed(0)}`,
  )
}

await compare('/tests/bench/figuresPage.ts', 'A hundred players who walk and fight', measureAllocations)
