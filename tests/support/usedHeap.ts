import { getHeapSpaceStatistics, setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'

setFlagsFromString('--expose-gc')
const collectGarbage: () => void = runInNewContext('gc')

/** What the client really holds, in megabytes. Functions go on being compiled for hours: they are not counted. */
export function usedHeap() {
  collectGarbage()
  const spaces = getHeapSpaceStatistics().filter(({ space_name }) => !space_name.includes('code'))
  return spaces.reduce((sum, { space_used_size }) => sum + space_used_size, 0) / 1e6
}
