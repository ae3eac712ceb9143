import { vi } from 'vitest'

/**
 * Runs before each test file. The files share a process, because starting one takes longer than most of them run. They
 * do not share the game: its modules are loaded anew, and with them `gameData`, `facade`, the engine and all tables.
 * Global functions that a failed test may have replaced are restored.
 */

vi.resetModules()
vi.useRealTimers()
vi.unstubAllGlobals()

const sharedProcess = process as typeof process & {
  originals?: Pick<typeof globalThis, 'fetch' | 'WebSocket'>
  random?: typeof Math.random
}
sharedProcess.originals ??= { fetch, WebSocket: globalThis.WebSocket }
Object.assign(globalThis, sharedProcess.originals)
// A play replaces `Math.random` with a seeded generator. A spy that was created during the play and is restored after it
// puts this generator back.
sharedProcess.random ??= Math.random
Math.random = sharedProcess.random

// Newer versions of Node.js have one storage for the whole process, but each player has a device of his own. A test
// that needs a storage brings its own.
Reflect.deleteProperty(globalThis, 'localStorage')
Reflect.deleteProperty(globalThis, 'sessionStorage')
