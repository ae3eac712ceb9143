import type { effectSheets } from '../../content/ids'
import { packAtlas } from '../atlas'
import { paintPicture } from '../paint'
import { companionEffects } from './companionEffects'
import type { FramePainter, Sheet } from './frames'
import { interfaceEffects } from './interfaceEffects'
import { worldEffects } from './worldEffects'

const framePainters: Readonly<Record<Sheet, FramePainter>> = {
  ...interfaceEffects,
  ...worldEffects,
  ...companionEffects,
}

/** How many effects a sheet holds, one after the other. Sheets that are not listed hold one. */
const effectsPerSheet: Partial<Record<Sheet, number>> = {
  soulPoint: 6,
  drops: 3,
  petals: 6,
  states: 4,
  petalStorm: 4,
  swordLight: 4,
  flame: 4,
  frost: 4,
  thunder: 4,
  godWeapons: 3,
  treasures: 3,
  divineSwords: 3,
  arraySpirits: 3,
  footPrints: 3,
  gatherings: 5,
  crops: 9,
  homePet: 4,
}

/** Draws the atlas of one sheet of effects. */
export function makeSheet(
  name: Sheet,
  { picture: path, frames: frameCount, width, height }: (typeof effectSheets)[Sheet],
) {
  const paint = framePainters[name]
  if (!paint) throw new Error(`Nobody draws the effects "${name}": add them to sandbox/art/effects`)
  const framesPerEffect = frameCount / (effectsPerSheet[name] ?? 1)
  const frames = Array.from({ length: frameCount }, (_, i) => {
    const effectIndex = Math.floor(i / framesPerEffect)
    const progress = (i % framesPerEffect) / framesPerEffect
    const frame = paintPicture(width, height, pen => paint(pen, progress, effectIndex))
    return [`7_${path}_${1000 + i}.png`, frame] as const
  })
  return packAtlas(`imgs/effects/${path}.png`, new Map(frames), { kind: 'figure', trim: true })
}
