import { type Award, byImmortalRank, copper, experience } from '../../awards'
import { companions, companionsByWeekday } from '../../companions'
import { copies, copyMonsterId, copyRow, giantId, makeMissions } from '../../copies'
import { CAVE_COPY, type CompanionKind, companionEquipId, items, maps, monsters, pills } from '../../ids'
import { itemName } from '../../itemName'
import type { Tables } from '../../rows'
import { addText } from '../../texts/descriptions'
import { trials } from '../../trials'

/** The time limit for each level of a tower. */
const TOWER_LEVEL_SECONDS = 90

/** The companion whose equipment each mission of the equipment copy (外观装备) drops, from the easiest to the hardest. */
const EQUIPMENT_MISSIONS: readonly CompanionKind[] = [
  'mount',
  'pet',
  'footprints',
  'wings',
  'treasure',
  'spirit',
  'sword',
]

const soloCopies = [
  copyRow(CAVE_COPY, {
    name: maps.cave.name,
    text: '幽冥之气日盛，妖物因人而强。清剿洞中妖众，直取牛魔王！',
    times: 100,
    missions: [{ bossId: monsters.bullKing.id, awards: [[copper(1000), [items.silverBox, 1]]] }],
  }),
  copyRow(copies.XIUXIAN_COPYID, {
    name: '修仙之路',
    text: '独自踏上修仙之路，一关一险。三星通关可领取星级宝箱。',
    times: 20,
    missions: makeMissions(81, i => ({
      name: `第${i + 1}关`,
      needLevel: 40 + Math.floor(i / 3),
      needXianwei: Math.floor(i / 18),
      recommendCombat: 2000 * (i + 1) * (1 + i / 20),
      copyTime: 180,
      awards: [
        [copper(2000 + 200 * i), experience(1500 + 250 * i), [items.strengthStone, 1 + Math.floor(i / 9)]],
      ],
    })),
  }),
  copyRow(copies.WAIGUAN_COPYID, {
    name: '外观装备',
    text: '守关的妖王身上，藏着坐骑、仙宠与飞羽的装备。',
    times: 5,
    missions: EQUIPMENT_MISSIONS.map((kind, i) => ({
      name: `${companions[kind].name}秘境`,
      bossId: copyMonsterId(i + 2),
      needLevel: 40,
      needXianwei: Math.min(5, i),
      awards: [[1, 2, 3, 4].map((slot): Award => [companionEquipId(kind, slot), 1])],
    })),
  }),
  copyRow(copies.CAILIAO_COPYID, {
    name: '外观进阶',
    text: '每天出产一种外观的进阶材料，前三次免费。',
    times: 6,
    // Each mission is named after the pills that it drops.
    missions: companionsByWeekday.map((kind, i) => ({
      name: itemName(pills.advance[kind]),
      bossId: copyMonsterId(i),
      needLevel: 45,
      awards: byImmortalRank([
        [pills.advance[kind], 10],
        [pills.ascension[kind], 1],
        [pills.growth[kind], 2],
        copper(20000),
      ]),
    })),
  }),
  copyRow(copies.YAOTA_COPYID, {
    name: '赚取铜币',
    text: '塔有九层，群妖百余。每日从塔底攀起，铜币层层相送。',
    missions: makeMissions(135, i => {
      const [layer, wave] = copies.getYaoTaLevel(i + 1)
      return {
        name: `${layer}层${wave}波`,
        needLevel: 45,
        needXianwei: Math.floor(i / 15),
        recommendCombat: 1500 * (i + 1),
        copyTime: TOWER_LEVEL_SECONDS,
        awards: byImmortalRank([copper(3000 + 300 * i)]),
      }
    }),
  }),
  copyRow(copies.TONGTIAN_COPYID, {
    name: '强化材料',
    text: '层层有妖，直上云霄。攀得越高，商店里的宝物越多。',
    resets: 3,
    missions: makeMissions(50, i => ({
      name: `第${i + 1}层`,
      bossId: (i + 1) % 5 === 0 ? giantId(i) : copyMonsterId(i),
      needLevel: 50,
      recommendCombat: 2000 * (i + 1) * (1 + i / 8),
      copyTime: TOWER_LEVEL_SECONDS,
      awards: byImmortalRank([
        [items.strengthStone, 1 + Math.floor(i / 5)],
        [items.skinStone, 1],
        experience(250 + 50 * i),
      ]),
    })),
  }),
  copyRow(copies.SHOUHU_COPYID, {
    name: '守护仙子',
    text: '妖兵来犯，守住瑶光仙子，莫让她受伤。可邀好友同行。',
    times: 2,
    missions: [
      { needLevel: 50, awards: byImmortalRank([experience(80000), [items.soulPill, 2], [items.nectar, 5]]) },
    ],
  }),
  copyRow(copies.XIANYUAN_COPYID, {
    name: '仙缘副本',
    text: '缔结仙缘者，方可入内。',
    times: 3,
    missions: [{ needLevel: 65, awards: byImmortalRank([[items.loveKnot, 5], copper(50000)]) }],
  }),
  copyRow(copies.JIEYI_COPYID, {
    name: '结义副本',
    text: '兄弟同心，其利断金。',
    times: 3,
    missions: [{ needLevel: 65, awards: byImmortalRank([[items.brotherScroll, 5], copper(50000)]) }],
  }),
]

/**
 * The two companions whose equipment each personal boss drops. Three of the bosses are open on one day, the others on
 * the next. The client's texts say what the second and the third boss of each day drop.
 */
const BOSS_EQUIPMENT: readonly (readonly CompanionKind[])[] = [
  ['treasure', 'spirit'],
  ['mount', 'wings'],
  ['pet', 'footprints'],
  ['sword', 'treasure'],
  ['mount', 'wings'],
  ['pet', 'footprints'],
]

/** The personal bosses. Each copy has a mission for every immortal rank. */
const personalBossCopies = copies.WORLDBOSSPERSON_IDLIST.map((id, i) => {
  const boss = [monsters.foxQueen, monsters.bullKing, monsters.golemGeneral][i % 3]
  return copyRow(id, {
    name: `个人BOSS·${boss.name}`,
    text: '只等你一人来战。',
    missions: makeMissions(10, rank => ({
      bossId: boss.id,
      needLevel: 50,
      needXianwei: rank,
      recommendCombat: 20000 * (rank + 1) * (i + 1),
      awards: [
        [
          ...BOSS_EQUIPMENT[i].map(kind => [companionEquipId(kind, 1 + (rank % 4)), 1]),
          [items.silverBox, 1 + rank],
        ],
      ],
    })),
  })
})

const divineGeneralCopies = copies.WORLDBOSSGOD_IDLIST.map((id, i) =>
  copyRow(id, {
    name: ['巨灵神将', '哪吒神将', '二郎神将'][i],
    text: '击败神将，可得图鉴残卷。',
    times: 3,
    resets: 3,
    missions: [{ bossId: copyMonsterId(i + 5), needLevel: 50 }],
  }),
)

const newcomerCopies = copies.NEWLY_COPYIDLIST.map((id, i) => {
  const { name, waves } = trials[i]
  const awards = [[experience(200 * (i + 1) ** 2), copper(1000)]]
  return copyRow(id, {
    name,
    text: '仙途上的一场小小考验。',
    missions: waves.map(({ name }) => ({ name, needLevel: 1, copyTime: 300, awards })),
  })
})

export const copyRows = [...soloCopies, ...personalBossCopies, ...divineGeneralCopies, ...newcomerCopies]

/**
 * The client asks this question before a player leaves a copy that has no text of its own. Some of these copies, such as
 * the towers, can be entered any number of times.
 */
addText('copy_exit_1002', '确定退出副本吗？限次副本已用的钻石和次数不会返还。')

export default { copyTemplateList: copyRows } satisfies Tables
