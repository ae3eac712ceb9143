import { effectSheets } from '../../content/ids'
import type { Product } from '../../Product'
import { workerProduct } from '../workerProduct'

/** The atlases of all effects, one for each sheet. */
export const effects: readonly Product[] = Object.entries(effectSheets).map(([name, sheet]) =>
  workerProduct(`effect ${name}`, 'effects/effects', 'makeSheet', name, sheet),
)
