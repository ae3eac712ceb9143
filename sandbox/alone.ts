import { mkdir, readFile, rm, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'
import { setTimeout } from 'node:timers/promises'

const LOOK_AGAIN = 200

/** Runs while no other process does the same under this lock. */
export async function alone<T>(lock: string, run: () => Promise<T>) {
  await mkdir(dirname(lock), { recursive: true })
  while (!(await take(lock))) await setTimeout(LOOK_AGAIN)
  try {
    return await run()
  } finally {
    await rm(lock, { force: true })
  }
}

async function take(lock: string) {
  try {
    await writeFile(lock, String(process.pid), { flag: 'wx' })
    return true
  } catch {
    const holder = Number(await readFile(lock, 'utf8').catch(() => ''))
    // Whoever was ended in the middle holds nothing.
    if (holder && !isRunning(holder)) await rm(lock, { force: true })
    return false
  }
}

function isRunning(pid: number) {
  try {
    return process.kill(pid, 0)
  } catch {
    return false
  }
}
