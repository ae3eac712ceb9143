import { effectSheets } from '../../content/ids'
import { drawAll } from '../workers'

/** All effects, a sheet a job. */
export function makeEffects() {
  const names = Object.keys(effectSheets)
  return drawAll(
    names.map(name => ({ module: './effects/effects', operation: 'makeSheet', arguments: [name] })),
  )
}
