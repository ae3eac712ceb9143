import { banner, type Painting, type Paintings, poster } from '../paintings'
import type { Hue } from '../palette'
import type { Weather } from '../pictures/backgrounds'

const huntBanner = (text: string, weather: Weather, glyph: string) => banner(404, 84, text, weather, glyph)

/** A soil upgrade: the present soil on the left, the next one on the right. */
const soilUpgrade = (weather: Weather, now: Hue, next: Hue) =>
  poster(
    616,
    178,
    weather,
    0.3,
    { glyph: 'plant-seed', hue: now, x: 150, y: 84, size: 110 },
    { glyph: 'fast-forward-button', hue: 'gold', x: 308, y: 84, size: 54 },
    { glyph: 'plant-roots', hue: next, x: 466, y: 84, size: 122 },
  )

const seedCardBackground = (hue: Hue): Painting => ['interface', 'pictures/garden', 'seedCardBackground', hue]

export default {
  'outPic/homeBg.png': ['painting', 'pictures/garden', 'garden'],
  'outPic/home_nest.png': ['figure', 'pictures/garden', 'nest'],
  'outPic/home_egg.png': ['figure', 'pictures/garden', 'egg'],
  'outPic/seedBgImg_1.png': seedCardBackground('jade'),
  'outPic/seedBgImg_2.png': seedCardBackground('azure'),
  'outPic/seedBgImg_3.png': seedCardBackground('violet'),
  'outPic/homePotBg.png': poster(440, 300, 'dusk', 0.15, {
    glyph: 'cauldron',
    hue: 'gold',
    x: 220,
    y: 126,
    size: 190,
  }),
  'outPic/homeHuntTitle1.png': huntBanner('近郊狩猎', 'jade', 'forest'),
  'outPic/homeHuntTitle2.png': huntBanner('仙山狩猎', 'dusk', 'mountains'),
  'outPic/home_jinjie_1.png': soilUpgrade('dawn', 'parchment', 'jade'),
  'outPic/home_jinjie_2.png': soilUpgrade('jade', 'jade', 'azure'),
  'outPic/home_jinjie_3.png': soilUpgrade('dusk', 'azure', 'violet'),
  'outPic/home_jinjie_4.png': soilUpgrade('night', 'violet', 'gold'),
  'outPic/homeDescBg.png': poster(616, 300, 'jade', 0.62),
} satisfies Paintings
