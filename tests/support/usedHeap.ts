import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'

setFlagsFromString('--expose-gc')
const collectGarbage: () => void = runInNewContext('gc')

/** What the client really holds, in megabytes. */
export function usedHeap() {
  collectGarbage()
  return process.memoryUsage().heapUsed / 1e6
}
