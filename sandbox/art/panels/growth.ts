import { soulPoints } from '../../../src/features/growth/soulPoints'
import { backdrop, type Paintings, title } from '../paintings'
import type { Hue } from '../palette'

/** Where the constellation stands in the window of companion souls: its upper left corner, and its size. */
const CONSTELLATION_SKY = { left: 204, top: 554, width: 692, height: 530 }

/** The shape that people see in the constellation of each companion's soul, by companion type. */
const CONSTELLATION_SHAPES: readonly (readonly [type: number, glyph: string, hue: Hue])[] = [
  [3, 'horse-head', 'jade'],
  [4, 'feathered-wing', 'azure'],
  [5, 'magic-lamp', 'gold'],
  [6, 'yin-yang', 'violet'],
  [7, 'broadsword', 'azure'],
  [8, 'footprint', 'gold'],
  [9, 'panda', 'cinnabar'],
]

const constellations = CONSTELLATION_SHAPES.map(([type, glyph, hue]) => {
  const points = soulPoints[type]!.map(([x, y]) => [x - CONSTELLATION_SKY.left, CONSTELLATION_SKY.top - y])
  const { width, height } = CONSTELLATION_SKY
  return [
    `outPic/star_bg${type}.png`,
    ['painting', 'pictures/constellation', 'constellation', width, height, glyph, hue, points],
  ] as const
})

export default {
  'outPic/role_fasionBg.png': backdrop(560, 520, 'dawn', 0.1),
  'outPic/strength_bg4.png': backdrop(900, 500, 'night', 0.45),
  'outPic/weaponFlag1.png': title('金箍棒', 32),
  'outPic/weaponFlag2.png': title('火云刀', 32, 'cinnabar'),
  'outPic/weaponFlag3.png': title('开天斧', 32, 'violet'),
  'outPic/ui_yaojingFlag.png': title('妖精战力', 26, 'jade'),
  ...Object.fromEntries(constellations),
} satisfies Paintings
