import { BuffStateTemplateInfo } from '../../../../src/data/templates/BuffStateTemplateList'
import { CollectTemplateInfo } from '../../../../src/data/templates/CollectTemplateList'
import { MapTemplateInfo } from '../../../../src/data/templates/MapTemplateList'
import { MonsterTemplateInfo } from '../../../../src/data/templates/MonsterTemplateList'
import { eventCollectPoints, eventMaps, eventMonsters } from '../../eventWorld'
import { figurePictures } from '../../ids'
import { arenaPlaces, inFrontOf } from '../../places'
import { NO_MAX_LEVEL, rows, type Tables } from '../../rows'
import { bossFigureId } from '../world/figures'
import { openMap } from '../world/maps'

const monstersOf = (mapName: string) => Object.values(eventMonsters).filter(({ map }) => map === mapName)

/** The buff that disguises players in the imp hunt. They must not look like one of the imps. */
const DISGUISE_BUFF_ID = 66
/** The buff that turns players of the first camp into golems in the camp melee. */
const GOLEM_BUFF_ID = 70

export default {
  mapTemplateList: rows(
    MapTemplateInfo,
    Object.entries(eventMaps).map(([key, { site, ...map }]) =>
      openMap({
        ...map,
        // In the arena automatic fighting leads to the middle, where players meet.
        afkPath:
          site === 'arena'
            ? [arenaPlaces.middle]
            : monstersOf(key).map(({ spawnPoints: [first], isBoss }) =>
                isBoss ? inFrontOf(first!) : first!,
              ),
      }),
    ),
  ),
  monsterTemplateList: rows(
    MonsterTemplateInfo,
    Object.values(eventMonsters).map(({ id, name, picture, map, spawnPoints, hp, isBoss }) => ({
      id,
      name,
      level: 45,
      totalHp: hp,
      fightValue: 2000,
      type: isBoss ? 1 : 0,
      sceneId: eventMaps[map].id,
      birthPoints: spawnPoints.map(point => ({ ...point })),
      figureId: isBoss ? bossFigureId(picture) : picture,
      headPath: picture,
    })),
  ),
  collectTemplateList: rows(
    CollectTemplateInfo,
    Object.values(eventCollectPoints).map(({ id, name, picture, seconds, text }) => ({
      id,
      name,
      picPath: String(picture),
      collectTime: seconds * 1000,
      maxLevel: NO_MAX_LEVEL,
      barDescript: text,
    })),
  ),
  buffStateTemplateList: rows(BuffStateTemplateInfo, [
    { id: DISGUISE_BUFF_ID, effect: figurePictures.silverHorn },
    { id: GOLEM_BUFF_ID, effect: figurePictures.stoneGolem },
  ]),
} satisfies Tables
