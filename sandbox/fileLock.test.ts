import { spawn } from 'node:child_process'
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { withLock } from './fileLock'

/** Longer than it takes until an abandoned lock counts as stale, in milliseconds. */
const LONGER_THAN_STALE = 6000

/** Receives the message for a start that has to wait. */
const log = vi.spyOn(console, 'log').mockImplementation(() => {})

let folder: string

beforeEach(async () => {
  log.mockClear()
  folder = await mkdtemp(join(tmpdir(), 'lock-'))
})

afterEach(() => rm(folder, { recursive: true }))

test('waiting processes take an abandoned lock one by one, and a held lock only once it is free', async () => {
  const inside = { abandoned: 0, held: 0 }
  const work = (lock: 'abandoned' | 'held', time: number) =>
    withLock(join(folder, lock), async () => {
      expect(++inside[lock]).toBe(1)
      await setTimeout(time)
      inside[lock]--
    })
  // An abandoned lock. Its process id is in use again, so only its age shows that nobody holds it.
  await writeFile(join(folder, 'abandoned'), String(process.pid))
  const holder = work('held', LONGER_THAN_STALE)
  await vi.waitFor(() => expect(inside.held).toBe(1))
  await Promise.all([work('abandoned', 100), work('abandoned', 100), holder, work('held', 0)])
  expect(log).toHaveBeenCalledTimes(3)
})

test('the lock of a killed process is taken at once', async () => {
  const lock = join(folder, 'lock')
  const hold = `import { withLock } from './sandbox/fileLock.ts'
    withLock(${JSON.stringify(lock)}, () => new Promise(() => {}))`
  const holder = spawn(process.execPath, ['--import', 'tsx', '--input-type=module', '--eval', hold], {
    cwd: join(import.meta.dirname, '..'),
  })
  // The lock file exists a moment before its content is written.
  await vi.waitFor(async () => expect(await readFile(lock, 'utf8')).not.toBe(''))
  holder.kill('SIGKILL')
  await new Promise(resolve => holder.on('exit', resolve))
  await withLock(lock, async () => {})
  expect(log).not.toHaveBeenCalled()
})
