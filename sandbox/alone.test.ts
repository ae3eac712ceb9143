import { spawn } from 'node:child_process'
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { alone } from './alone'

/** Longer than anybody waits for a lock that was left. */
const LONG = 6000

/** What somebody reads who has to wait. */
const log = vi.spyOn(console, 'log').mockImplementation(() => {})

let folder: string

beforeEach(async () => {
  log.mockClear()
  folder = await mkdtemp(join(tmpdir(), 'alone-'))
})

afterEach(() => rm(folder, { recursive: true }))

test('a lock that was left is taken by one after the other, and nobody takes one that is held, or waits in silence', async () => {
  const inside = { left: 0, held: 0 }
  const work = (lock: 'left' | 'held', time: number) =>
    alone(join(folder, lock), async () => {
      expect(++inside[lock]).toBe(1)
      await setTimeout(time)
      inside[lock]--
    })
  // Somebody was ended, and in a container his number is soon that of another process.
  await writeFile(join(folder, 'left'), String(process.pid))
  const holder = work('held', LONG)
  await vi.waitFor(() => expect(inside.held).toBe(1))
  await Promise.all([work('left', 100), work('left', 100), holder, work('held', 0)])
  expect(log).toHaveBeenCalledTimes(3)
})

test('who ended the first start in the middle does not wait at the next one', async () => {
  const lock = join(folder, 'lock')
  const hold = `import { alone } from './sandbox/alone.ts'
    alone(${JSON.stringify(lock)}, () => new Promise(() => {}))`
  const holder = spawn(process.execPath, ['--import', 'tsx', '--input-type=module', '--eval', hold], {
    cwd: join(import.meta.dirname, '..'),
  })
  // It is there a moment before his name stands in it.
  await vi.waitFor(async () => expect(await readFile(lock, 'utf8')).not.toBe(''))
  holder.kill('SIGKILL')
  await new Promise(resolve => holder.on('exit', resolve))
  await alone(lock, async () => {})
  expect(log).not.toHaveBeenCalled()
})
