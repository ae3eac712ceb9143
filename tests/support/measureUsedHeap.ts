import { getHeapSpaceStatistics, setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'

setFlagsFromString('--expose-gc')
const collectGarbage: () => void = runInNewContext('gc')

/**
 * The heap in use after a garbage collection, in megabytes. Compiled code does not count, since functions are still
 * being compiled hours later.
 */
export function measureUsedHeap() {
  collectGarbage()
  const spaces = getHeapSpaceStatistics().filter(({ space_name }) => !space_name.includes('code'))
  return spaces.reduce((sum, { space_used_size }) => sum + space_used_size, 0) / 1e6
}
