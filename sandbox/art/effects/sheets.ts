import { effectSheets } from '../../content/ids'
import type { Product } from '../../Product'
import { drawn } from '../drawn'

/** All effects, each sheet for itself. */
export const effects: readonly Product[] = Object.entries(effectSheets).map(([name, sheet]) =>
  drawn(`effect ${name}`, 'effects/effects', 'makeSheet', name, sheet),
)
