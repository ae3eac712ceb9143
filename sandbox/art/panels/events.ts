import { type Painting, type Paintings, title } from '../paintings'
import type { Hue } from '../palette'

const picture = (operation: string, ...given: readonly unknown[]): Painting => [
  'interface',
  'pictures/events',
  operation,
  ...given,
]
const envelope = (sign: string, hue: Hue) => picture('envelope', sign, hue)

/** Where the client's marker stands, from the picture's upper left corner. */
const CORNERS = [
  [197, 30],
  [295, 109],
  [335, 206],
  [197, 253],
  [65, 206],
  [103, 109],
]
/** Attack, defence, a critical blow, toughness, a hit and a dodge. */
const SIGNS = ['broadsword', 'shield', 'bullseye', 'rock', 'target-arrows', 'sprint']

export default {
  'outPic/ui_lilianBg.png': ['painting', 'pictures/events', 'hexagon', 406, 290, CORNERS, SIGNS],
  // What rises when somebody blesses everybody
  'outPic/hongbao1.png': envelope('lotus-flower', 'gold'),
  'outPic/hongbao2.png': envelope('two-coins', 'gold'),
  'outPic/holi_hongbao.png': envelope('lantern-flame', 'gold'),

  'outPic/doushenBg.png': ['painting', 'pictures/backgrounds', 'duelBackground'],
  'outPic/lieMoIcon1.png': picture('soul', 'imp-laugh', 'azure'),
  'outPic/lieMoIcon2.png': picture('soul', 'daemon-skull', 'cinnabar'),
  'outPic/ui_duiHuan.png': title('妖魔兑换', 34),
} satisfies Paintings
