import type { EffectSheet } from '../../content/ids'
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

/** Draws the atlas of one sheet of effects. */
export function makeSheet(
  name: Sheet,
  { picture: path, effects = 1, frames: frameCount, width, height }: EffectSheet,
) {
  const paint = framePainters[name]
  if (!paint) throw new Error(`Nobody draws the effects "${name}": add them to sandbox/art/effects`)
  const framesPerEffect = frameCount / effects
  const frames = Array.from({ length: frameCount }, (_, i) => {
    const effectIndex = Math.floor(i / framesPerEffect)
    const progress = (i % framesPerEffect) / framesPerEffect
    const frame = paintPicture(width, height, pen => paint(pen, progress, effectIndex))
    return [`7_${path}_${1000 + i}.png`, frame] as const
  })
  return packAtlas(`imgs/effects/${path}.png`, new Map(frames), { kind: 'figure', trim: true })
}
