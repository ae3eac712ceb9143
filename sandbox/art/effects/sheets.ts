import { effectSheets } from '../../content/ids'
import type { Product } from '../../Product'
import { workerProduct } from '../workerProduct'

/** One product for each sheet of effects. */
export const effects: readonly Product[] = Object.entries(effectSheets).map(([name, sheet]) =>
  workerProduct(`effect ${name}`, 'effects/effects', 'makeSheet', name, sheet),
)
