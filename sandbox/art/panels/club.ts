import { backdrop, type Painting, type Paintings, poster } from '../paintings'
import type { Hue } from '../palette'
import type { Weather } from '../pictures/backgrounds'

/** The harder the expedition, the more dangerous the beast on its picture. */
const expeditionBeasts: readonly (readonly [weather: Weather, glyph: string, hue: Hue])[] = [
  ['dawn', 'wolf-head', 'ash'],
  ['jade', 'eagle-head', 'jade'],
  ['dusk', 'tiger-head', 'azure'],
  ['dusk', 'daemon-skull', 'violet'],
  ['night', 'spiked-dragon-head', 'cinnabar'],
]

export default {
  'outPic/star_bg1.png': backdrop(692, 530, 'night', 0.35),
  'outPic/league_tree.png': poster(692, 326, 'jade', 0.25, {
    glyph: 'bonsai-tree',
    hue: 'jade',
    x: 346,
    y: 158,
    size: 176,
  }),
  'outPic/league_bossBg.png': backdrop(216, 300, 'night', 0.3),
  'outPic/clubExpeditionBg.png': backdrop(692, 396, 'dusk', 0.4),
  ...Object.fromEntries(
    expeditionBeasts.map(([weather, glyph, hue], i): [string, Painting] => [
      `outPic/clubExpeditionBgHard${i + 1}.png`,
      poster(130, 84, weather, 0.3, { glyph, hue, x: 65, y: 42, size: 68 }),
    ]),
  ),
  'outPic/familyTreasureLogo.png': poster(186, 150, 'dawn', 0.2, {
    glyph: 'open-treasure-chest',
    hue: 'gold',
    x: 93,
    y: 78,
    size: 110,
  }),
} satisfies Paintings
