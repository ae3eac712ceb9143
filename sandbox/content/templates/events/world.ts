import { BuffStateTemplateInfo } from '../../../../src/data/templates/BuffStateTemplateList'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { MapTemplateInfo } from '../../../../src/data/templates/MapTemplateList'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { eventCollects, eventMaps, eventMonsters, eventPictures } from '../../eventWorld'
import { figurePictures, maps } from '../../ids'
import { arenaPlaces, inFrontOf } from '../../places'
import { rows, type Tables } from '../../rows'

const pictures = { valley: maps.valley.picture, cave: maps.cave.picture, ...eventPictures }

const monstersOf = (mapName: string) => Object.values(eventMonsters).filter(({ map }) => map === mapName)

/** Buffs that give players the figure of a monster: in the imp hunt, and in the first camp of the camp melee. */
const [IMP_SHAPE, CAMP_SHAPE] = [66, 70]

export default {
  mapTemplateList: rows(
    MapTemplateInfo,
    Object.entries(eventMaps).map(([key, { id, name, picture, music }]) => ({
      mapId: id,
      name,
      mapPath: pictures[picture],
      mapDataPath: pictures[picture],
      music,
      requirements: [
        [1, 1],
        [2, 999],
      ],
      isOpen: true,
      // In the arena automatic fighting leads to the middle, where players meet.
      afkPath:
        picture === 'arena'
          ? [arenaPlaces.middle]
          : monstersOf(key).map(({ homes: [home], isBoss }) => (isBoss ? inFrontOf(home!) : home!)),
    })),
  ),
  monsterTemplateList: rows(
    MonsterTemplateInfo,
    Object.values(eventMonsters).map(({ id, name, picture, map, homes, hp, isBoss }) => ({
      id,
      name,
      level: 45,
      totalHp: hp,
      fightValue: 2000,
      type: isBoss ? 1 : 0,
      sceneId: eventMaps[map].id,
      birthPoints: homes.map(home => ({ ...home })),
      figureId: picture,
      headPath: picture,
    })),
  ),
  collectTemplateList: rows(
    CollectTemplateInfo,
    Object.values(eventCollects).map(({ id, name, picture, seconds, text }) => ({
      id,
      name,
      picPath: String(picture),
      collectTime: seconds * 1000,
      maxLevel: 999,
      barDescript: text,
    })),
  ),
  buffStateTemplateList: rows(BuffStateTemplateInfo, [
    { id: IMP_SHAPE, effect: figurePictures.bambooSprite },
    { id: CAMP_SHAPE, effect: figurePictures.stoneGolem },
  ]),
} satisfies Tables
