import { type Painting, type Paintings, title } from '../paintings'
import type { Hue } from '../palette'

const eventPicture = (functionName: string, ...args: readonly unknown[]): Painting => [
  'interface',
  'pictures/events',
  functionName,
  ...args,
]
const envelope = (glyph: string, hue: Hue) => eventPicture('envelope', glyph, hue)

/** The corners of the hexagon, where the client puts its marker, in pixels from the picture's upper left corner. */
const HEXAGON_CORNERS = [
  [197, 30],
  [295, 109],
  [335, 206],
  [197, 253],
  [65, 206],
  [103, 109],
]
/** Attack, defence, critical hit, toughness, hit and dodge. */
const ATTRIBUTE_GLYPHS = ['broadsword', 'shield', 'bullseye', 'rock', 'target-arrows', 'sprint']

export default {
  'outPic/ui_lilianBg.png': [
    'painting',
    'pictures/events',
    'hexagon',
    406,
    290,
    HEXAGON_CORNERS,
    ATTRIBUTE_GLYPHS,
  ],
  // The red envelopes that rise when a player blesses everybody
  'outPic/hongbao1.png': envelope('lotus-flower', 'gold'),
  'outPic/hongbao2.png': envelope('two-coins', 'gold'),
  'outPic/holi_hongbao.png': envelope('lantern-flame', 'gold'),

  'outPic/doushenBg.png': ['painting', 'pictures/backgrounds', 'duelBackground'],
  // The glyphs of the souls in the bag
  'outPic/lieMoIcon1.png': eventPicture('demonSoul', 'spectre', 'jade'),
  'outPic/lieMoIcon2.png': eventPicture('demonSoul', 'spark-spirit', 'cinnabar'),
  'outPic/ui_duiHuan.png': title('妖魔兑换', 34),
} satisfies Paintings
