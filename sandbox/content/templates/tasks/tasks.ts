import { TaskAwardInfo, TaskType } from '../../../../src/data/templates/TaskTemplateList'
import { copies } from '../../copies'
import { collects, items, maps, monsters, npcs } from '../../ids'
import { cityPlaces } from '../../places'
import type { Tables } from '../../rows'
import { openPanel, showGuide, walkToNpc, walkToPoint } from '../../steps'
import { clear, type Doing, experienceAt, gather, kill, TaskCondition, taskRow } from '../../tasks'
import { describe } from '../../texts/describe'
import { FIRST_FAVOUR, guides } from './guide'

/** Short, since the track shows the count behind them. */
const ORDINALS = '一二三四五六七八九十'

/** Tasks that come by themselves, each kind in a chain of its own; the next one follows when one is done. */
function chain(type: number, firstId: number, title: string, level: number, doings: readonly Doing[]) {
  return doings.map((doing, i) =>
    taskRow({
      id: firstId + i,
      doing,
      groupId: type,
      type,
      title: `${title}·${ORDINALS[i]}`,
      minLv: level,
      preTaskIds: i > 0 ? [firstId + i - 1] : [],
      awardList: [
        new TaskAwardInfo(items.experience, Math.round((experienceAt(level + 1) - experienceAt(level)) / 5)),
        new TaskAwardInfo(type === TaskType.club ? items.contribution : items.copper, 500 * (i + 1)),
      ],
    }),
  )
}

/**
 * A day's tasks, as many as the calendar counts. The clubs ask for other things: a deed that counts for both chains
 * would lead him from the one that he has touched into the other, and leave him there.
 */
const ring = [
  kill(monsters.bambooSprite, 10),
  kill(monsters.greyWolf, 10),
  gather(collects.herb, 5),
  kill(monsters.bambooSprite, 12),
  kill(monsters.greyWolf, 12),
  kill(monsters.foxSpirit, 8),
  gather(collects.herb, 6),
  kill(monsters.bambooSprite, 15),
  kill(monsters.greyWolf, 15),
  kill(monsters.foxSpirit, 10),
]

const forTheClub = [
  kill(monsters.stoneGolem, 12),
  gather(collects.ore, 8),
  kill(monsters.stoneGolem, 15),
  gather(collects.ore, 8),
  kill(monsters.stoneGolem, 15),
]

/** Pages of the club. */
const [FIRST_PAGE, ARTS] = [1, 3]

/** The client counts these; the way leads to the page on which they are done. */
const inClub = (kind: number, page: number): Doing => ({
  condition: TaskCondition.countedByClient,
  terms: [[kind, 1]],
  go: openPanel('popupClubPanel', page),
})

const CLUB_GIFTS = [
  [items.contribution, 500],
  [items.copper, 10000],
] as const

interface Favour {
  title: string
  level: number
  from: { id: number }
  to?: { id: number }
  ask: string
  thank: string
  doing: Doing
  gives: readonly (readonly [templateId: number, count: number])[]
}

/** What people ask of those who pass by, one after the other: the track has room for few. */
const favour = ({ title, level, from, to = from, ask, thank, doing, gives }: Favour, i: number) => {
  const id = FIRST_FAVOUR + i
  return taskRow({
    id,
    doing,
    type: TaskType.branch,
    title,
    acceptNpc: from.id,
    acceptContentId: describe(`taskAccept${id}`, ask),
    finishNpc: to.id,
    finishContentId: describe(`taskFinish${id}`, thank),
    minLv: level,
    preTaskIds: i > 0 ? [id - 1] : [],
    finishTrigger: [walkToNpc(to.id)],
    awardList: gives.map(given => new TaskAwardInfo(...given)),
  })
}

const favours: readonly Favour[] = [
  {
    title: '炉中缺铁',
    level: 12,
    from: npcs.smith,
    ask: '炉子里的铁不够使了。谷南矿脉上还有些，帮我挖几块来？',
    thank: '够用三天了，谢了！',
    doing: gather(collects.ore, 5),
    gives: [
      [items.strengthStone, 8],
      [items.copper, 2000],
    ],
  },
  {
    title: '高台观云',
    level: 12,
    from: npcs.herbalist,
    to: npcs.envoy,
    ask: '听说在北边高台上看云，能看见自己的前世。你替我去瞧瞧，好不好？',
    thank: '看云？苏姑娘又拿这话哄人了。不过既然来了，就多站一会儿吧。',
    doing: {
      condition: TaskCondition.talk,
      terms: [],
      go: walkToPoint(maps.city.id, cityPlaces.envoy.x, cityPlaces.envoy.y),
    },
    gives: [
      [items.healingPotion, 3],
      [items.copper, 1000],
    ],
  },
  {
    title: '同气连枝',
    level: 45,
    from: npcs.elder,
    ask: '独行快，众行远。青云城里有不少家族，去寻一个合得来的吧。',
    thank: '有人同行，夜路便不长了。',
    doing: inClub(1001, FIRST_PAGE),
    gives: CLUB_GIFTS,
  },
  {
    title: '家族心法',
    level: 45,
    from: npcs.elder,
    ask: '每个家族都有不外传的心法。你既入了门，便学上一式。',
    thank: '一式通，式式通。慢慢来。',
    doing: inClub(1002, ARTS),
    gives: CLUB_GIFTS,
  },
]

const grow = (kind: number, count: number, guide: number): Doing => ({
  condition: TaskCondition.grow,
  terms: [[kind, count]],
  go: showGuide(guide),
})

/** They come by themselves and show what a new level has opened. */
const lesson = (id: number, title: string, minLv: number, doing: Doing) =>
  taskRow({
    id,
    doing,
    type: TaskType.guide,
    title,
    minLv,
    awardList: [new TaskAwardInfo(items.strengthStone, 10), new TaskAwardInfo(items.copper, 5000)],
  })

export default {
  taskTemplateList: [
    ...favours.map(favour),
    ...chain(TaskType.ring, 3001, '除妖卫道', 20, ring),
    ...chain(TaskType.club, 4001, '家族委托', 45, forTheClub),
    lesson(5001, '强化你的装备', 30, grow(1, 5, guides.strengthening)),
    lesson(5002, '唤醒武魂', 48, grow(2, 7, guides.weaponSoul)),
    lesson(5003, '挑战BOSS', 50, {
      ...clear(copies.WORLDBOSSPERSON_IDLIST[0]),
      go: showGuide(guides.personalBosses),
    }),
  ],
} satisfies Tables
