import type { Painting, Paintings } from '../paintings'
import type { Hue } from '../palette'

/** The width of the widest window. */
const WIDTH = 1390

const treasurePoster = (
  weather: string,
  ...signs: readonly (readonly [string, Hue, number, number, number])[]
): Painting => ['painting', 'pictures/gifts', 'poster', WIDTH, 648, weather, 0.55, signs]

/** The offers for diamonds: the more diamonds, the more splendid. */
const diamondOffers: readonly (readonly [glyph: string, hue: Hue])[] = [
  ['gem-pendant', 'jade'],
  ['gems', 'azure'],
  ['minerals', 'azure'],
  ['swap-bag', 'violet'],
  ['locked-chest', 'violet'],
  ['open-treasure-chest', 'gold'],
]

export default {
  'outPic/ui_payPanelBg.png': treasurePoster('dusk', ['open-treasure-chest', 'gold', 334, 420, 210]),
  'outPic/ui_prePay.png': treasurePoster('night', ['gems', 'azure', 400, 350, 240]),
  ...Object.fromEntries(
    diamondOffers.map(([glyph, hue], i): [string, Painting] => [
      `outPic/ui_payItemIcon${i + 1}.png`,
      ['interface', 'pictures/gifts', 'pack', glyph, hue],
    ]),
  ),
} satisfies Paintings
