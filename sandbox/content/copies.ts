import {
  CopyMissionTemplateInfo,
  CopyTemplateInfo,
  CopyTemplateList,
} from '../../src/data/templates/CopyTemplateList'
import { filled } from '../../src/net/wire'
import type { Award } from './awards'
import { firstIds, monsters } from './ids'
import { describe } from './texts/describe'

/** They carry the ids that the client knows. */
export const copies = new CopyTemplateList()

/** From the weak to the strong; a tower goes round and begins again with more life. */
export const FOES = [
  monsters.bambooSprite,
  monsters.greyWolf,
  monsters.stoneGolem,
  monsters.foxSpirit,
  monsters.caveGhost,
  monsters.caveGolem,
  monsters.foxQueen,
  monsters.bullKing,
]

export const foe = (i: number) => FOES[i % FOES.length].id

/** The larger one of each kind. */
export const giantId = (i: number) => firstIds.copy + 301 + (i % FOES.length)

interface Copy {
  name: string
  text: string
  times?: number
  resets?: number
  /** What the club must be able to do. */
  clubFight?: number
  missions: Partial<CopyMissionTemplateInfo>[]
}

export function copy(id: number, { name, text, times = 1, resets = 0, clubFight = 0, missions }: Copy) {
  return filled(CopyTemplateInfo, {
    id,
    name,
    dayTimes: times,
    descriptId: describe(`copy${id}`, text),
    clubFight,
    resetNum: resets,
    missions: missions.map((mission, i) =>
      filled(CopyMissionTemplateInfo, {
        id: id * 1000 + i + 1,
        name,
        bossId: foe(i),
        copyTime: 600,
        ...mission,
      }),
    ),
  })
}

export const many = (count: number, missionOf: (i: number) => Partial<CopyMissionTemplateInfo>) =>
  Array.from({ length: count }, (_, i) => missionOf(i))

/** The only mission of a copy that is fought by many. */
export const event = (
  minutes: number,
  awards: Award[],
  needLevel = 45,
): Partial<CopyMissionTemplateInfo>[] => [{ needLevel, copyTime: minutes * 60, awards: [awards] }]
