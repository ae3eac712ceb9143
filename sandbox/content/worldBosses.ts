import { figurePictures, firstIds } from './ids'

/** The client expects world bosses on maps from this id on. */
const FIRST_BOSS_MAP = 4001

/** In the cave's hall. At its far end, icons and buttons would cover a large boss. */
export const worldBossPlace = { x: 760, y: 1060 } as const

/** A world boss for every ten levels, each on a map of its own. */
export const worldBosses = (
  [
    ['赤焰石魔', 'flameGolem'],
    ['九尾狐仙', 'foxSpirit'],
    ['幽冥鬼王', 'caveGhost'],
    ['啸月狼王', 'greyWolf'],
    ['千年竹妖', 'bambooSprite'],
    ['撼地石皇', 'stoneGolem'],
    ['平天大圣', 'bullKing'],
  ] as const
).map(([name, figure], i) => ({
  id: firstIds.copy + 1 + i,
  mapId: FIRST_BOSS_MAP + i,
  name,
  figure: figurePictures[figure],
  level: 40 + 10 * i,
}))
