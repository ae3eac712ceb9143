import {
  CopyMissionTemplateInfo,
  CopyTemplateInfo,
  CopyTemplateList,
} from '../../src/data/templates/CopyTemplateList'
import { filled } from '../../src/net/wire'
import type { Award } from './awards'
import { firstIds, monsters } from './ids'
import { addText } from './texts/descriptions'

/** An empty list, used only for the copy ids that its class defines. */
export const copies = new CopyTemplateList()

/** The monsters of a copy's missions, from the weakest to the strongest. After the last one the list starts over. */
export const COPY_MONSTERS = [
  monsters.bambooSprite,
  monsters.greyWolf,
  monsters.stoneGolem,
  monsters.foxSpirit,
  monsters.caveGhost,
  monsters.caveGolem,
  monsters.foxQueen,
  monsters.bullKing,
]

/** The id of a monster of `COPY_MONSTERS`. Indices beyond the last one start over. */
export const copyMonsterId = (i: number) => COPY_MONSTERS[i % COPY_MONSTERS.length].id

/** The id of the giant version of a monster of `COPY_MONSTERS`. */
export const giantId = (i: number) => firstIds.copy + 301 + (i % COPY_MONSTERS.length)

interface Copy {
  name: string
  text: string
  /** Entries per day. */
  times?: number
  /** Resets per day. */
  resets?: number
  /** For copies of clubs: the combat power that the club needs to enter. */
  clubFight?: number
  missions: Partial<CopyMissionTemplateInfo>[]
}

export function copyRow(id: number, { name, text, times = 1, resets = 0, clubFight = 0, missions }: Copy) {
  return filled(CopyTemplateInfo, {
    id,
    name,
    dayTimes: times,
    descriptId: addText(`copy${id}`, text),
    clubFight,
    resetNum: resets,
    missions: missions.map((mission, i) =>
      filled(CopyMissionTemplateInfo, {
        id: id * 1000 + i + 1,
        name,
        bossId: copyMonsterId(i),
        copyTime: 600,
        ...mission,
      }),
    ),
  })
}

export const makeMissions = (count: number, missionOf: (i: number) => Partial<CopyMissionTemplateInfo>) =>
  Array.from({ length: count }, (_, i) => missionOf(i))

/** The single mission of a timed event, in which many players meet. */
export const eventMissions = (
  minutes: number,
  awards: Award[],
  needLevel = 45,
): Partial<CopyMissionTemplateInfo>[] => [{ needLevel, copyTime: minutes * 60, awards: [awards] }]
