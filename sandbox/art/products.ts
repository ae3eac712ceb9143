import type { Product } from '../Product'
import { effects } from './effects/sheets'
import { featureArt } from './features'
import { figures } from './figures/figures'
import { atlases } from './interface/atlases'
import { maps } from './maps/maps'
import { collection } from './pictures/collection'
import { goods } from './pictures/goods'
import { pictures } from './pictures/pictures'
import { sounds } from './sounds/list'

/**
 * All pictures and sounds of the game. Those that take longest go first, so that all workers finish at about the same
 * time.
 */
export const artProducts: readonly Product[] = [
  ...figures,
  ...maps,
  ...atlases,
  ...sounds,
  ...pictures,
  ...effects,
  ...collection,
  ...goods,
  ...featureArt,
]
