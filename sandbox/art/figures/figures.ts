import { figurePictures } from '../../content/ids'
import { drawAll } from '../workers'
import { cast } from './cast'

/** Layers with every action take longest; they go first, so that all cores end together. */
const effort = { body: 0, wings: 1, monster: 2, weapon: 3, pet: 4, mount: 5, npc: 6 }

/** The atlases of everybody in the world. */
export function makeFigures() {
  const names = Object.keys(figurePictures) as (keyof typeof figurePictures)[]
  const missing = names.filter(name => !cast[name])
  if (missing.length > 0) {
    throw new Error(`Nobody draws the figures ${missing.join(', ')}: add them to sandbox/art/figures/cast.ts`)
  }
  names.sort((a, b) => effort[cast[a].layer] - effort[cast[b].layer])
  return drawAll(
    names.map(name => ({ module: './figures/makeFigure', operation: 'makeFigure', arguments: [name] })),
  )
}
