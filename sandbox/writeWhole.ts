import { mkdir, rename, rm, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'
import { setTimeout } from 'node:timers/promises'

/** Whoever reads at the same moment sees the old file or the new one, never half of it. */
export async function writeWhole(path: string, content: Uint8Array | string) {
  await mkdir(dirname(path), { recursive: true })
  const draft = `${path}.${process.pid}`
  await writeFile(draft, content)
  await patiently(() => rename(draft, path))
}

export function remove(path: string) {
  return patiently(() => rm(path, { force: true }))
}

/** Windows replaces and removes no file while somebody reads it, be it a scanner for viruses. */
async function patiently(act: () => Promise<void>, patience = 20) {
  try {
    await act()
  } catch (error) {
    if (patience === 0) throw error
    await setTimeout(100)
    await patiently(act, patience - 1)
  }
}
