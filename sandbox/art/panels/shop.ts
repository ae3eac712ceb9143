import { type Painting, type Paintings, poster } from '../paintings'
import type { Hue } from '../palette'
import type { Weather } from '../pictures/backgrounds'
import type { PosterIcon } from '../pictures/gifts'

/** The width of the widest window. */
const WIDTH = 1390

const treasurePoster = (weather: Weather, treasure: PosterIcon) => poster(WIDTH, 648, weather, 0.55, treasure)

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
  'outPic/ui_payPanelBg.png': treasurePoster('dusk', {
    glyph: 'open-treasure-chest',
    hue: 'gold',
    x: 334,
    y: 420,
    size: 210,
  }),
  'outPic/ui_prePay.png': treasurePoster('night', { glyph: 'gems', hue: 'azure', x: 400, y: 350, size: 240 }),
  ...Object.fromEntries(
    diamondOffers.map(([glyph, hue], i): [string, Painting] => [
      `outPic/ui_payItemIcon${i + 1}.png`,
      ['interface', 'pictures/gifts', 'glowingIcon', glyph, hue],
    ]),
  ),
} satisfies Paintings
