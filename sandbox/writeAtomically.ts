import { mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'
import { setTimeout } from 'node:timers/promises'

/**
 * Replaces a file in one step: readers see the old file or the new one, never half of it. A file that already has this
 * content is not touched, since browsers load changed files again.
 */
export async function writeAtomically(path: string, content: Uint8Array | string) {
  const present = await readFile(path).catch(() => null)
  if (present?.equals(Buffer.from(content))) return
  await mkdir(dirname(path), { recursive: true })
  const temporaryPath = `${path}.${process.pid}`
  await writeFile(temporaryPath, content)
  await retryWhileBlocked(() => rename(temporaryPath, path))
}

export function remove(path: string) {
  return retryWhileBlocked(() => rm(path, { force: true }))
}

/**
 * Windows refuses to replace or remove a file while another process reads it, for instance a virus scanner. So this
 * tries again every 100 ms, for up to two seconds.
 */
async function retryWhileBlocked(change: () => Promise<void>, retries = 20) {
  try {
    await change()
  } catch (error) {
    if (retries === 0) throw error
    await setTimeout(100)
    await retryWhileBlocked(change, retries - 1)
  }
}
