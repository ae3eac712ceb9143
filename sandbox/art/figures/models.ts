import type { Beast } from './beast'
import type { Outfit } from './human'

/**
 * Figures of `cast.ts` that other pictures show, too. A module that draws must not import `cast.ts`, or each change of
 * the cast would draw its pictures again.
 */

export const swordsman = {
  hair: '#241a1c',
  boots: '#262b33',
  hemHeight: 23,
  sleeves: 'narrow',
} satisfies Partial<Outfit>

export const plainSwordsman: Outfit = {
  ...swordsman,
  robe: '#4f7f9a',
  hem: '#bcd6dd',
  lining: '#f1ead8',
  trim: '#d2b06a',
  sash: '#8a3a30',
  head: 'pin',
  hairstyle: 'tail',
}

export const fox: Beast = {
  height: 46,
  length: 46,
  halfWidth: 9.5,
  coat: '#d8552e',
  belly: '#fff0dc',
  mane: '#b83a24',
  neck: [11, 12],
  head: { size: 10.5, snout: 0.5, ears: 'pointed', eye: '#ffe04a' },
  tail: 'nine',
  limbColor: '#3a1a16',
  flames: '#ffa040',
}
