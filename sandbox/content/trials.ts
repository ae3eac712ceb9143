import { collectPoints, monsters } from './ids'

export interface Wave {
  name: string
  leader?: { id: number }
  crowd?: readonly { id: number }[]
  /** The plant or chest that the player must gather; such a wave has no monsters. */
  plant?: number
}

const threeOf = (monster: { id: number }) => [monster, monster, monster]
const { bambooSprite, greyWolf, foxSpirit, foxQueen, caveGhost, caveGolem, bullKing } = monsters

/** The newcomers' copies of the first main tasks. In each, the player defeats several waves and wins a companion. */
export const trials: readonly { name: string; waves: readonly Wave[] }[] = [
  {
    name: '初试锋芒',
    waves: [
      { name: '击退洞中的妖兽', crowd: threeOf(greyWolf) },
      { name: '用鹿草引来灵鹿', plant: collectPoints.deerGrass },
      { name: '击退竹灵', crowd: threeOf(bambooSprite) },
    ],
  },
  {
    name: '仙宠试炼',
    waves: [
      { name: '驱散洞中的妖兽', crowd: threeOf(greyWolf) },
      { name: '击退围住竹熊的狐妖', crowd: threeOf(foxSpirit) },
      { name: '击退竹灵，救出竹熊', crowd: threeOf(bambooSprite) },
    ],
  },
  {
    name: '振翅高飞',
    waves: [
      { name: '闯入狐洞', crowd: threeOf(foxSpirit) },
      { name: '击退守洞的狐妖', leader: foxQueen, crowd: [foxSpirit, foxSpirit] },
      { name: '夺回偷走的鹤羽', crowd: threeOf(foxSpirit) },
    ],
  },
  {
    name: '步步生莲',
    waves: [
      { name: '踏入幽冥洞', crowd: threeOf(caveGhost) },
      { name: '击退拦路的妖灵', crowd: threeOf(caveGhost) },
      { name: '走出幽冥洞', crowd: threeOf(caveGhost) },
    ],
  },
  {
    name: '法宝显威',
    waves: [
      { name: '扫清洞口的妖兽', crowd: threeOf(greyWolf) },
      { name: '采集解封灵草', plant: collectPoints.sealHerb },
      { name: '击退护宝的石将军', crowd: threeOf(caveGolem) },
      { name: '取回葫芦', plant: collectPoints.sealedChest },
    ],
  },
  {
    name: '阵法初成',
    waves: [
      { name: '闯入迷阵', crowd: threeOf(caveGhost) },
      { name: '参悟阵中的灵光', crowd: threeOf(caveGhost) },
      { name: '破阵而出', crowd: threeOf(caveGolem) },
    ],
  },
  {
    name: '神剑出鞘',
    waves: [
      { name: '迎战妖兵', crowd: threeOf(caveGhost) },
      { name: '击退幽冥石将', crowd: threeOf(caveGolem) },
      { name: '击败牛魔王', leader: bullKing, crowd: [caveGhost, caveGhost] },
    ],
  },
]
