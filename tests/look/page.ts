import { Game } from '../support/Game'
import { Canvas } from './Canvas'
import { tests } from './vitest'

/**
 * The page that runs a play and takes its pictures. `tests/look/run.ts` opens it, and calls the functions that this
 * file adds to `window`.
 */

declare const takePicture: (name: string) => Promise<void>

// Browsers have no `setImmediate`, unlike Node.js. The connection between client and server needs it.
const { port1, port2 } = new MessageChannel()
const immediateCallbacks: (() => void)[] = []
port1.onmessage = () => immediateCallbacks.shift()?.()
const setImmediate = (run: () => void) => {
  immediateCallbacks.push(run)
  port2.postMessage(null)
}

const canvas = new Canvas(takePicture)
Game.screen = canvas

Object.assign(window, {
  setImmediate,
  listTests: () => [...tests.keys()],
  async runTest(name: string) {
    try {
      await tests.get(name)!()
    } catch (error) {
      await canvas.photograph(`${name} - failed`)
      throw error
    }
  },
})
