import { randomUUID } from 'node:crypto'
import { mkdir, readFile, readlink, stat, utimes, writeFile } from 'node:fs/promises'
import { hostname } from 'node:os'
import { dirname } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { remove } from './writeWhole'

/** Whoever holds a lock touches it that often. */
const BEAT = 500
const LOOK_AGAIN = 200
/** A lock that nobody has touched for so many looks is nobody's. Looks, not time: a machine that sleeps does so for all. */
const PATIENCE = 25
/** So many looks may pass without a word. */
const SILENCE = 10

/** Where the number of a process means the same one: each container counts its own. */
const home = `${hostname()}/${await readlink('/proc/self/ns/pid').catch(() => '')}`

/** Runs while no other process does the same under this lock. */
export async function alone<T>(lock: string, run: () => Promise<T>) {
  const own = [randomUUID(), process.pid, home].join(' ')
  await mkdir(dirname(lock), { recursive: true })
  await take(lock, own)
  const beat = setInterval(() => utimes(lock, new Date(), new Date()).catch(() => {}), BEAT)
  try {
    return await run()
  } finally {
    clearInterval(beat)
    if (await holds(lock, own)) await remove(lock)
  }
}

async function take(lock: string, own: string) {
  let [touched, looks] = [0, 0]
  for (let waited = 0; !(await make(lock, own)); waited++) {
    if (waited === SILENCE) console.log('Another start is under way: waiting for it …')
    const before = touched
    touched = (await stat(lock).catch(() => null))?.mtimeMs ?? 0
    looks = touched === before ? looks + 1 : 0
    const isLeft = looks > PATIENCE || (await isHolderGone(lock))
    // Whoever was ended in the middle holds nothing. Of several who see it at once, the last one to write has it.
    if (isLeft) await writeFile(lock, own)
    await setTimeout(LOOK_AGAIN)
    if (isLeft && (await holds(lock, own))) return
  }
}

function make(lock: string, own: string) {
  return writeFile(lock, own, { flag: 'wx' }).then(
    () => true,
    () => false,
  )
}

const read = (lock: string) => readFile(lock, 'utf8').catch(() => '')

const holds = async (lock: string, own: string) => (await read(lock)) === own

/** Only where it is plain: somebody else may have his number by now. */
async function isHolderGone(lock: string) {
  const [, pid, place] = (await read(lock)).split(' ')
  if (place !== home) return false
  try {
    process.kill(Number(pid), 0)
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'ESRCH'
  }
  return false
}
