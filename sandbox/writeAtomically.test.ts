import { mkdtemp, readdir, readFile, rmdir } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'

/** A virus scanner that blocks the next few changes of a file. */
const scanner = vi.hoisted(() => ({ blockedChanges: 0 }))

vi.mock('node:fs/promises', async original => {
  const files = await original<typeof import('node:fs/promises')>()
  const refuse = async () => {
    if (scanner.blockedChanges-- > 0) throw new Error('EPERM')
  }
  const rename: typeof files.rename = async (from, to) => refuse().then(() => files.rename(from, to))
  const rm: typeof files.rm = async (path, options) => refuse().then(() => files.rm(path, options))
  return { ...files, rename, rm }
})

test('replacing or removing a file is tried again while another process blocks it', async () => {
  const { remove, writeAtomically } = await import('./writeAtomically')
  const folder = await mkdtemp(join(tmpdir(), 'whole-'))
  const path = join(folder, 'files.json')
  scanner.blockedChanges = 2
  await writeAtomically(path, '[]')
  expect(await readFile(path, 'utf8')).toBe('[]')
  scanner.blockedChanges = 2
  await remove(path)
  expect(await readdir(folder)).toEqual([])
  await rmdir(folder)
})
