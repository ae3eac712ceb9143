import { BossTemplateInfo } from '../../../../src/data/templates/BossTemplateList'
import { MapTemplateInfo } from '../../../../src/data/templates/MapTemplateList'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { items, mapPictures, music } from '../../ids'
import { rows, type Tables } from '../../rows'
import { worldBosses, worldBossPlace } from '../../worldBosses'
import { bossFigureId } from '../world/figures'
import { openMap } from '../world/maps'

/** Where automatic fighting waits for the boss. The boss hides neither this player nor a second one beside him. */
const MEETING_POINT = { x: worldBossPlace.x - 200, y: worldBossPlace.y - 190 }

/** The numbers of the marks on each boss's card. They show what the boss drops. */
const CARD_FLAGS = [
  [1, 2],
  [1, 3],
  [1, 2, 3],
]

export default {
  mapTemplateList: rows(
    MapTemplateInfo,
    worldBosses.map(({ mapId, name, level }) =>
      openMap({
        id: mapId,
        name: `${name.slice(2)}洞`,
        picture: mapPictures.emberCave,
        music: music.cave,
        level,
        afkPath: [MEETING_POINT],
      }),
    ),
  ),
  monsterTemplateList: rows(
    MonsterTemplateInfo,
    worldBosses.map(({ id, mapId, name, figure, level }) => ({
      id,
      name,
      level,
      totalHp: 90_000 + 1_500 * level,
      fightValue: 250 * level,
      type: 1,
      sceneId: mapId,
      birthPoints: [worldBossPlace],
      figureId: bossFigureId(figure),
      headPath: figure,
    })),
  ),
  bossTemplateList: rows(
    BossTemplateInfo,
    worldBosses.map(({ id, name, level }, i) => ({
      monsterId: id,
      description: `${name}盘踞洞府深处，${level}级可挑战。伤害前五名各得下列奖励。`,
      items: [
        [items.gearBox, 1],
        [items.goldenBox, 1],
        [items.silverBox, 1],
        [items.strengthStone, 5],
        [items.godIron, 1],
        [items.soulPill, 1],
      ],
      flagShow: CARD_FLAGS[i % CARD_FLAGS.length],
    })),
  ),
} satisfies Tables
