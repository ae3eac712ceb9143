import { difficulties } from '../../../../src/features/club/difficulties'
import { copper } from '../../awards'
import { copies, copyMonsterId, copyRow, eventMissions, makeMissions } from '../../copies'
import { items, monsters } from '../../ids'
import type { Tables } from '../../rows'

/**
 * The hit points of the first boss in the first expedition. The second boss has twice as many, the third boss three
 * times as many.
 */
const FIRST_BOSS_HP = 250_000
/** The factor for the hit points in each of the five expeditions. */
const HP_FACTORS = [1, 3, 6, 12, 30]

const sumTo = (count: number) => (count * (count + 1)) / 2
const percentOf = (count: number, percent: number) => Math.round((count * percent) / 100)

export default {
  copyTemplateList: [
    ...difficulties.map(({ name, fight, awardPercent }, i) =>
      copyRow(copies.clubExpeditionCopyList[i]!, {
        name: `降妖·${name}`,
        text: '全家族合力降妖，九关之后自有重赏。',
        times: 3,
        clubFight: fight,
        missions: makeMissions(9, stage => ({
          name: `第${stage + 1}关`,
          bossId: copyMonsterId(stage),
          recommendCombat: FIRST_BOSS_HP * HP_FACTORS[i]! * sumTo(stage + 1),
          firstAwards: [
            [items.contribution, percentOf(20 * (stage + 1), awardPercent)],
            [items.nectar, percentOf(2, awardPercent)],
            [items.strengthStone, percentOf(2 * (stage + 1), awardPercent)],
            copper(percentOf(5000 * (stage + 1), awardPercent)),
          ],
          awards: [
            [
              [items.contribution, percentOf(1000, awardPercent)],
              [items.goldenBox, percentOf(2, awardPercent)],
              [items.nectar, percentOf(10, awardPercent)],
              copper(percentOf(100_000, awardPercent)),
            ],
          ],
        })),
      }),
    ),
    copyRow(copies.CLUBBOSS_COPYID, {
      name: '家族伏魔',
      text: '召集家族成员，共讨妖王。',
      missions: [monsters.clubBoss1, monsters.clubBoss2, monsters.clubBoss3].map(({ id, name }, i) => ({
        name,
        bossId: id,
        needLevel: 45,
        awards: [
          [
            [items.contribution, 500 * (i + 1)],
            [items.goldenBox, i + 1],
            [items.nectar, 3 * (i + 1)],
            copper(50_000 * (i + 1)),
          ],
        ],
      })),
    }),
    copyRow(copies.CLUBBOSS_SHILIANID, {
      name: '家族试炼',
      text: '讨伐妖王之前，先过一番试炼。',
      missions: eventMissions(10, [[items.contribution, 200]]),
    }),
  ],
} satisfies Tables
