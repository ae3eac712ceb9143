import { Game } from '../support/Game'
import { Canvas } from './Canvas'
import { tests } from './vitest'

/** The page in which a play is photographed; `tests/look/run.ts` opens it and calls what stands at its end. */

declare const takePicture: (name: string) => Promise<void>

/** Node.js has it, and the plays' server lets its messages arrive with it. */
const { port1, port2 } = new MessageChannel()
const waiting: (() => void)[] = []
port1.onmessage = () => waiting.shift()?.()
const setImmediate = (run: () => void) => {
  waiting.push(run)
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
