import { vi } from 'vitest'

/**
 * Runs before each test file. Files share their processes, since starting one takes longer than most of them run, but
 * not the game: its modules begin anew, and with them the two roots, the engine and all tables. What a failed test
 * may have left of the machine's own things is put right.
 */

vi.resetModules()
vi.useRealTimers()
vi.unstubAllGlobals()

const machine = process as typeof process & { own?: Pick<typeof globalThis, 'fetch' | 'WebSocket'> }
machine.own ??= { fetch, WebSocket: globalThis.WebSocket }
Object.assign(globalThis, machine.own)

// Newer versions of Node.js have one storage for the whole process. A player's device is his own, and a test that needs
// one brings it.
Reflect.deleteProperty(globalThis, 'localStorage')
Reflect.deleteProperty(globalThis, 'sessionStorage')
