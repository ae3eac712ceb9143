import { mkdtemp, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { alone } from './alone'

/** Longer than anybody waits for a lock that was left. */
const LONG = 6000

test('a lock that was left is taken by one after the other, and nobody takes one that is held', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'alone-'))
  const inside = { left: 0, held: 0 }
  const work = (lock: 'left' | 'held', time: number) =>
    alone(join(folder, lock), async () => {
      expect(++inside[lock]).toBe(1)
      await setTimeout(time)
      inside[lock]--
    })
  // Somebody was ended, and in a container his number is soon that of another process.
  await writeFile(join(folder, 'left'), String(process.pid))
  await Promise.all([work('left', 100), work('left', 100), work('held', LONG), work('held', 0)])
})
