import { soulPoints } from '../../../src/features/growth/soulPoints'
import { ground, type Paintings, title } from '../paintings'
import type { Hue } from '../palette'

/** The picture's upper left corner in the window. */
const SKY = { left: 204, top: 554, width: 692, height: 530 }

/** What people see in the stars of each type, from the mount's on. */
const SIGNS: readonly (readonly [type: number, sign: string, hue: Hue])[] = [
  [3, 'horse-head', 'jade'],
  [4, 'feathered-wing', 'azure'],
  [5, 'magic-lamp', 'gold'],
  [6, 'yin-yang', 'violet'],
  [7, 'broadsword', 'azure'],
  [8, 'footprint', 'gold'],
  [9, 'panda', 'cinnabar'],
]

const skies = SIGNS.map(([type, sign, hue]) => {
  const points = soulPoints[type]!.map(([x, y]) => [x - SKY.left, SKY.top - y])
  const { width, height } = SKY
  return [
    `outPic/star_bg${type}.png`,
    ['painting', 'pictures/constellation', 'constellation', width, height, sign, hue, points],
  ] as const
})

export default {
  'outPic/role_fasionBg.png': ground(560, 520, 'dawn', 0.1),
  'outPic/strength_bg4.png': ground(900, 500, 'night', 0.45),
  'outPic/weaponFlag1.png': title('金箍棒', 32),
  'outPic/weaponFlag2.png': title('火云刀', 32, 'cinnabar'),
  'outPic/weaponFlag3.png': title('开天斧', 32, 'violet'),
  'outPic/ui_yaojingFlag.png': title('妖精战力', 26, 'jade'),
  ...Object.fromEntries(skies),
} satisfies Paintings
