import { TaskAwardInfo, TaskType } from '../../../../src/data/templates/TaskTemplateList'
import { copies } from '../../copies'
import { collectPoints, firstIds, items, maps, monsters, npcs } from '../../ids'
import { cityPlaces } from '../../places'
import type { Tables } from '../../rows'
import {
  CountedAction,
  clearCopy,
  Growth,
  gather,
  kill,
  type Objective,
  TaskCondition,
  taskRow,
  totalExperienceAt,
} from '../../tasks'
import { addText } from '../../texts/descriptions'
import { openPanel, pages, showGuide, walkToNpc, walkToPoint } from '../../triggers'
import { guides } from './guide'

/** The id of the first side task, from the smith. NPCs offer tasks with lower ids first, so main tasks come first. */
export const FIRST_SIDE_TASK = firstIds.tasks + 1

/** The numbers at the end of task titles. They are short, because the task tracker adds the progress to the title. */
const ORDINALS = '一二三四五六七八九十'

/** Each task of a chain gives this share of the experience that a level takes. */
const EXPERIENCE_SHARE = 0.2

interface Chain {
  type: number
  firstId: number
  title: string
  level: number
  objectives: readonly Objective[]
}

/** Makes tasks that players accept automatically, one after the other. */
function chainRows({ type, firstId, title, level, objectives }: Chain) {
  const levelExperience = totalExperienceAt(level + 1) - totalExperienceAt(level)
  const money = type === TaskType.club ? items.contribution : items.copper
  return objectives.map((objective, i) =>
    taskRow({
      id: firstId + i,
      objective,
      groupId: type,
      type,
      title: `${title}·${ORDINALS[i]}`,
      minLv: level,
      preTaskIds: i > 0 ? [firstId + i - 1] : [],
      awardList: [
        new TaskAwardInfo(items.experience, Math.round(levelExperience * EXPERIENCE_SHARE)),
        new TaskAwardInfo(money, 500 * (i + 1)),
      ],
    }),
  )
}

/**
 * The ring tasks of a day (环任务). There are always ten: `ORDINALS` and the calendar (`events/calendar.ts`) depend on it.
 * No monster or plant counts for both a ring task and a club task.
 */
const ringTasks = [
  kill(monsters.bambooSprite, 10),
  kill(monsters.greyWolf, 10),
  gather(collectPoints.herb, 5),
  kill(monsters.bambooSprite, 12),
  kill(monsters.greyWolf, 12),
  kill(monsters.foxSpirit, 8),
  gather(collectPoints.herb, 6),
  kill(monsters.bambooSprite, 15),
  kill(monsters.greyWolf, 15),
  kill(monsters.foxSpirit, 10),
]

const clubTasks = [
  kill(monsters.stoneGolem, 12),
  gather(collectPoints.ore, 8),
  kill(monsters.stoneGolem, 15),
  gather(collectPoints.ore, 8),
  kill(monsters.stoneGolem, 15),
]

/** An action in the club window, which the client counts itself. The task opens the page for it. */
const doInClub = (action: number, page: number): Objective => ({
  condition: TaskCondition.countedByClient,
  terms: [[action, 1]],
  go: openPanel('popupClubPanel', { page }),
})

const CLUB_TASK_REWARD = [
  [items.contribution, 500],
  [items.copper, 10000],
] as const

/** A side task that an NPC offers. */
interface SideTask {
  title: string
  level: number
  /** The NPC who gives the task, and what he says. */
  from: { id: number }
  ask: string
  /** The NPC to whom the player reports the finished task, by default the one who gave it, and what he says. */
  to?: { id: number }
  thank: string
  objective: Objective
  gives: readonly (readonly [templateId: number, count: number])[]
}

/** Players get side tasks one after the other, because the task tracker has room for few. */
const sideTaskRow = (
  { title, level, from, to = from, ask, thank, objective, gives }: SideTask,
  i: number,
) => {
  const id = FIRST_SIDE_TASK + i
  return taskRow({
    id,
    objective,
    type: TaskType.branch,
    title,
    acceptNpc: from.id,
    acceptContentId: addText(`taskAccept${id}`, ask),
    finishNpc: to.id,
    finishContentId: addText(`taskFinish${id}`, thank),
    minLv: level,
    preTaskIds: i > 0 ? [id - 1] : [],
    finishTrigger: [walkToNpc(to.id)],
    awardList: gives.map(given => new TaskAwardInfo(...given)),
  })
}

const sideTasks: readonly SideTask[] = [
  {
    title: '炉中缺铁',
    level: 12,
    from: npcs.smith,
    ask: '炉子里的铁不够使了。谷南矿脉上还有些，帮我挖几块来？',
    thank: '够用三天了，谢了！',
    objective: gather(collectPoints.ore, 5),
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
    objective: {
      condition: TaskCondition.talk,
      terms: [],
      go: walkToPoint(maps.city.id, cityPlaces.envoy),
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
    objective: doInClub(CountedAction.joinClub, pages.club.info),
    gives: CLUB_TASK_REWARD,
  },
  {
    title: '家族心法',
    level: 45,
    from: npcs.elder,
    ask: '每个家族都有不外传的心法。你既入了门，便学上一式。',
    thank: '一式通，式式通。慢慢来。',
    objective: doInClub(CountedAction.learnClubSkill, pages.club.skills),
    gives: CLUB_TASK_REWARD,
  },
]

interface Lesson {
  id: number
  title: string
  level: number
  objective: Objective
}

/** A task that players accept automatically at a new level. Its tutorial shows what that level has unlocked. */
const lessonRow = ({ id, title, level, objective }: Lesson) =>
  taskRow({
    id,
    objective,
    type: TaskType.guide,
    title,
    minLv: level,
    awardList: [new TaskAwardInfo(items.strengthStone, 10), new TaskAwardInfo(items.copper, 5000)],
  })

export default {
  taskTemplateList: [
    ...sideTasks.map(sideTaskRow),
    ...chainRows({
      type: TaskType.ring,
      firstId: 3001,
      title: '除妖卫道',
      level: 20,
      objectives: ringTasks,
    }),
    ...chainRows({ type: TaskType.club, firstId: 4001, title: '家族任务', level: 45, objectives: clubTasks }),
    lessonRow({
      id: 5001,
      title: '强化你的装备',
      level: 30,
      objective: {
        condition: TaskCondition.grow,
        terms: [[Growth.strengthening, 5]],
        go: showGuide(guides.strengthening),
      },
    }),
    lessonRow({
      id: 5002,
      title: '唤醒武魂',
      level: 48,
      objective: {
        condition: TaskCondition.grow,
        terms: [[Growth.weaponSoul, 7]],
        go: showGuide(guides.weaponSoul),
      },
    }),
    lessonRow({
      id: 5003,
      title: '挑战BOSS',
      level: 50,
      objective: {
        ...clearCopy(copies.WORLDBOSSPERSON_IDLIST[0]),
        go: showGuide(guides.personalBosses),
      },
    }),
  ],
} satisfies Tables
