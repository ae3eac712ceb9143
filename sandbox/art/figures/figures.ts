import { figurePictures } from '../../content/ids'
import type { Product } from '../../Product'
import { workerProduct } from '../workerProduct'
import { cast } from './cast'

/**
 * The layers with the most actions take longest to draw. They go first, so that all workers finish at about the same
 * time.
 */
const drawingOrder = { body: 0, wings: 1, monster: 2, weapon: 3, pet: 4, mount: 5, npc: 6 }

const names = Object.keys(figurePictures) as (keyof typeof figurePictures)[]
const namesWithoutLook = names.filter(name => !cast[name])
if (namesWithoutLook.length > 0) {
  throw new Error(
    `Nobody draws the figures ${namesWithoutLook.join(', ')}: add them to sandbox/art/figures/cast.ts`,
  )
}

/** One atlas for each figure of the world. */
export const figures: readonly Product[] = names
  .sort((a, b) => drawingOrder[cast[a].layer] - drawingOrder[cast[b].layer])
  .map(name =>
    workerProduct(`figure ${name}`, 'figures/makeFigure', 'makeFigure', figurePictures[name], cast[name]),
  )
