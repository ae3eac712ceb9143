import { AwardType } from '../../../../src/data/templates/AwardTemplateList'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { awardRows, copperAndStones } from '../../awards'
import { figurePictures, firstIds, items } from '../../ids'
import { rows, type Tables } from '../../rows'
import { bossFigureId } from '../world/figures'

const FIRST_GENERAL_ID = firstIds.copy + 101

/**
 * The divine generals (神将), who are also the targets of bounties. The server scales them to the player. The client
 * warns players whose combat power is far below `fightValue`, so this value is low.
 */
const generals = (
  [
    ['巨灵神', 'stoneGolem'],
    ['火尾灵官', 'foxSpirit'],
    ['牛魔元帅', 'bullKing'],
    ['幽都鬼将', 'caveGhost'],
    ['天狼星君', 'greyWolf'],
    ['青竹夫人', 'bambooSprite'],
  ] as const
).map(([name, figure], i) => ({ id: FIRST_GENERAL_ID + i, name, figure: figurePictures[figure], step: i }))

const generalIds = generals.map(({ id }) => id)

export default {
  monsterTemplateList: rows(
    MonsterTemplateInfo,
    generals.map(({ id, name, figure, step }) => ({
      id,
      name,
      level: 15,
      totalHp: 14000 + 1000 * step,
      fightValue: 12000 + 1000 * step,
      type: 1,
      figureId: bossFigureId(figure),
      headPath: figure,
    })),
  ),
  awardTemplateList: awardRows([
    {
      type: AwardType.general,
      conditions: generalIds,
      award: step => [[items.atlasPage, 1], [items.godIron, step], ...copperAndStones(step)],
    },
    {
      type: AwardType.bounty,
      conditions: generalIds,
      award: step => [[items.rerollStone, step], ...copperAndStones(step)],
    },
  ]),
} satisfies Tables
