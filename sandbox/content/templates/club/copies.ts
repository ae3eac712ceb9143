import { copper } from '../../awards'
import { copies, copy, event, foe, many } from '../../copies'
import { items, monsters } from '../../ids'
import type { Tables } from '../../rows'

export default {
  copyTemplateList: [
    ...copies.clubExpeditionCopyList.map((id, i) =>
      copy(id, {
        name: ['降妖·普通', '降妖·精英', '降妖·地狱', '降妖·传说', '降妖·史诗'][i],
        text: '全家族合力降妖，九关之后自有重赏。',
        times: 3,
        clubFight: 500000 * 4 ** i,
        missions: many(9, stage => ({
          name: `第${stage + 1}关`,
          bossId: foe(stage),
          recommendCombat: 10000 * (stage + 1) * (i + 1),
          firstAwards: [[items.contribution, 200 * (i + 1)]],
          awards: [[[items.contribution, 50 * (i + 1)], copper(10000 * (stage + 1))]],
        })),
      }),
    ),
    copy(copies.CLUBBOSS_COPYID, {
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
          ],
        ],
      })),
    }),
    copy(copies.CLUBBOSS_SHILIANID, {
      name: '家族试炼',
      text: '讨伐妖王之前，先过一番试炼。',
      missions: event(10, [[items.contribution, 200]]),
    }),
  ],
} satisfies Tables
