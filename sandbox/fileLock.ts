import { randomUUID } from 'node:crypto'
import { mkdir, readFile, readlink, stat, utimes, writeFile } from 'node:fs/promises'
import { hostname } from 'node:os'
import { dirname } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { remove } from './writeAtomically'

/** How often the holder of a lock touches its file. */
const TOUCH_INTERVAL_MS = 500
/** How often a waiting process looks at the file. */
const LOOK_INTERVAL_MS = 200
/**
 * A lock is stale if this many looks have found it untouched. Looks are counted instead of seconds: while a machine
 * sleeps, the holder cannot touch the file either.
 */
const LOOKS_UNTIL_STALE = 25
/** After this many looks the user is told that another process holds the lock. */
const LOOKS_UNTIL_MESSAGE = 10

/** Each container counts its own process ids, so only those of the same namespace can be compared. */
const pidNamespace = `${hostname()}/${await readlink('/proc/self/ns/pid').catch(() => '')}`

/** Runs a function while no other process runs one with the same lock file. */
export async function withLock<T>(lock: string, run: () => Promise<T>) {
  const ownEntry = [randomUUID(), process.pid, pidNamespace].join(' ')
  await mkdir(dirname(lock), { recursive: true })
  await acquire(lock, ownEntry)
  const touching = setInterval(() => utimes(lock, new Date(), new Date()).catch(() => {}), TOUCH_INTERVAL_MS)
  try {
    return await run()
  } finally {
    clearInterval(touching)
    if (await contains(lock, ownEntry)) await remove(lock)
  }
}

async function acquire(lock: string, ownEntry: string) {
  const holder = new HolderWatch(lock)
  for (let looks = 0; !(await createLockFile(lock, ownEntry)); looks++) {
    if (looks === LOOKS_UNTIL_MESSAGE) console.log('Another start is under way: waiting for it …')
    const isAbandoned = (await holder.lookForSilence()) || (await hasHolderEnded(lock))
    if (isAbandoned && (await takeOver(lock, ownEntry))) return
    await setTimeout(LOOK_INTERVAL_MS)
  }
}

/** Notices when the holder of a lock no longer touches its file. */
class HolderWatch {
  private touchedAt = 0
  /** How many looks in a row have found the file untouched. */
  private looksSinceTouch = 0

  constructor(private readonly lock: string) {}

  /** Looks at the file, and returns whether enough looks in a row have found it untouched. */
  async lookForSilence() {
    const lastTouch = (await stat(this.lock).catch(() => null))?.mtimeMs ?? 0
    this.looksSinceTouch = lastTouch === this.touchedAt ? this.looksSinceTouch + 1 : 0
    this.touchedAt = lastTouch
    return this.looksSinceTouch > LOOKS_UNTIL_STALE
  }
}

/** Several processes may take over an abandoned lock at once: the last one to write gets it. */
async function takeOver(lock: string, ownEntry: string) {
  await writeFile(lock, ownEntry)
  await setTimeout(LOOK_INTERVAL_MS)
  return contains(lock, ownEntry)
}

/** Returns false if the lock file exists already. */
function createLockFile(lock: string, entry: string) {
  return writeFile(lock, entry, { flag: 'wx' }).then(
    () => true,
    () => false,
  )
}

const read = (lock: string) => readFile(lock, 'utf8').catch(() => '')

const contains = async (lock: string, entry: string) => (await read(lock)) === entry

/** Whether the process that holds the lock has certainly ended. Another process may have got its id by now. */
async function hasHolderEnded(lock: string) {
  const [, pid, namespace] = (await read(lock)).split(' ')
  if (namespace !== pidNamespace) return false
  try {
    // Signal 0 only checks whether the process exists.
    process.kill(Number(pid), 0)
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'ESRCH'
  }
  return false
}
