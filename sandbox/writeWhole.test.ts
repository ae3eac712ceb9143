import { mkdtemp, readdir, readFile, rmdir } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'

const scanner = vi.hoisted(() => ({ looks: 0 }))

vi.mock('node:fs/promises', async original => {
  const files = await original<typeof import('node:fs/promises')>()
  const refuse = async () => {
    if (scanner.looks-- > 0) throw new Error('EPERM')
  }
  const rename: typeof files.rename = async (from, to) => refuse().then(() => files.rename(from, to))
  const rm: typeof files.rm = async (path, options) => refuse().then(() => files.rm(path, options))
  return { ...files, rename, rm }
})

test('a file that a scanner reads is replaced and removed a moment later, as Windows wants it', async () => {
  const { remove, writeWhole } = await import('./writeWhole')
  const folder = await mkdtemp(join(tmpdir(), 'whole-'))
  const path = join(folder, 'files.json')
  scanner.looks = 2
  await writeWhole(path, '[]')
  expect(await readFile(path, 'utf8')).toBe('[]')
  scanner.looks = 2
  await remove(path)
  expect(await readdir(folder)).toEqual([])
  await rmdir(folder)
})
