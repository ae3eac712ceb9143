import { figurePictures } from '../../content/ids'
import type { Product } from '../../Product'
import { drawn } from '../drawn'
import { cast } from './cast'

/** Layers with every action take longest; they go first, so that all cores end together. */
const effort = { body: 0, wings: 1, monster: 2, weapon: 3, pet: 4, mount: 5, npc: 6 }

const names = Object.keys(figurePictures) as (keyof typeof figurePictures)[]
const missing = names.filter(name => !cast[name])
if (missing.length > 0) {
  throw new Error(`Nobody draws the figures ${missing.join(', ')}: add them to sandbox/art/figures/cast.ts`)
}

/** The atlases of everybody in the world. */
export const figures: readonly Product[] = names
  .sort((a, b) => effort[cast[a].layer] - effort[cast[b].layer])
  .map(name => drawn(`figure ${name}`, 'figures/makeFigure', 'makeFigure', figurePictures[name], cast[name]))
