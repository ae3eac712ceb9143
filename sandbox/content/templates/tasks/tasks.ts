import type { TriggerInfo } from '../../../../src/data/TriggerInfo'
import { TaskAwardInfo, TaskTemplateInfo } from '../../../../src/data/templates/TaskTemplateList'
import { filled } from '../../../../src/net/wire'
import { collects, equipId, items, maps, monsters, npcs } from '../../ids'
import { cityPlaces } from '../../places'
import type { Tables } from '../../rows'
import {
  enterCopy,
  openPanel,
  riderTip,
  walkToCollect,
  walkToMonster,
  walkToNpc,
  walkToPoint,
} from '../../steps'
import { describe } from '../../texts/describe'
import { copyRows } from '../copy/copies'
import { experienceRows } from '../world/experience'

const TaskType = { main: 1, branch: 2, ring: 3, club: 4, guide: 5 }

/** What the first number of a task's terms means. The client itself knows only its own. */
export const TaskCondition = {
  /** Nothing to do but to go there. */
  talk: 1,
  /** A monster's id. */
  kill: 2,
  countedByClient: 3,
  /** A collect point's id. */
  gather: 4,
  /** A copy's id. */
  finishCopy: 5,
  /** 1: strengthen a piece of equipment. */
  grow: 6,
}

const ANY_CAREER = -1
const MAX_LEVEL = 999
const FOR_EVER = 0x7fffffff

interface Doing {
  condition: number
  terms: number[][]
  /** The way there. */
  go: TriggerInfo
}

const talk = (npc: { id: number }): Doing => ({
  condition: TaskCondition.talk,
  terms: [],
  go: walkToNpc(npc.id),
})

const kill = ({ id }: { id: number }, count: number): Doing => ({
  condition: TaskCondition.kill,
  terms: [[id, count]],
  go: walkToMonster(id),
})

const gather = (id: number, count: number): Doing => ({
  condition: TaskCondition.gather,
  terms: [[id, count]],
  go: walkToCollect(id),
})

const clear = (copyId: number): Doing => ({
  condition: TaskCondition.finishCopy,
  terms: [[copyId, 1]],
  go: enterCopy(copyId),
})

const grow = (kind: number, count: number, go: TriggerInfo): Doing => ({
  condition: TaskCondition.grow,
  terms: [[kind, count]],
  go,
})

interface Task {
  title: string
  level: number
  from: { id: number }
  to: { id: number }
  ask: string
  thank: string
  doing: Doing
  gives?: [templateId: number, count: number, strength?: number, quality?: number, career?: number][]
  after?: TriggerInfo
}

const experienceAt = (level: number) => experienceRows[Math.min(level, experienceRows.length) - 1].totalExp

/** The story, from the first steps in the city to the copies. What it gives brings most of the way to the next. */
const story: Task[] = [
  {
    title: '初入仙途',
    level: 1,
    from: npcs.elder,
    to: npcs.smith,
    ask: '你来了。要入仙途，先得有件趁手的兵器。去城西找欧冶子，就说是老夫让你去的。',
    thank: '云老头让你来的？嗯，手上有茧，是个肯下苦功的。这把剑你先使着！',
    doing: talk(npcs.smith),
    gives: [[items.healingPotion, 5]],
  },
  {
    title: '竹林试剑',
    level: 1,
    from: npcs.smith,
    to: npcs.hunter,
    ask: '剑要见过风才算剑。出东门便是翠竹谷，谷口的竹灵近来不太安分，去试试身手！',
    thank: '好利落的身手！我是谷里的猎户阿虎，这双云履送你，山路难走。',
    doing: kill(monsters.bambooSprite, 5),
    gives: [[equipId(8, 1), 1]],
  },
  {
    title: '苍狼夜啸',
    level: 2,
    from: npcs.hunter,
    to: npcs.hunter,
    ask: '昨夜狼群又叼走了村里三只羊。仙友，帮我把它们赶远些。',
    thank: '今晚总算能睡个安稳觉了。狼牙做的指环，你收好。',
    doing: kill(monsters.greyWolf, 6),
    gives: [[equipId(2, 1), 1]],
  },
  {
    title: '岸上灵草',
    level: 4,
    from: npcs.hunter,
    to: npcs.herbalist,
    ask: '城里的苏姑娘托我采些灵草，就长在北边水岸上。你腿脚快，替我跑一趟吧。',
    thank: '露水都还在，真好。这条项链是用剩下的玉珠串的，送给你。',
    doing: gather(collects.herb, 5),
    gives: [[equipId(3, 1), 1]],
  },
  {
    title: '白泽的礼物',
    level: 5,
    from: npcs.herbalist,
    to: npcs.beastMaster,
    ask: '城南马厩里的白泽先生，说有只灵鹿与你有缘。快去看看！',
    thank: '它肯让你摸它的角，便是认了你。上来试试，风会托着你。',
    doing: talk(npcs.beastMaster),
    gives: [[items.petFood, 5]],
    after: riderTip(),
  },
  {
    title: '乱石成魔',
    level: 6,
    from: npcs.beastMaster,
    to: npcs.smith,
    ask: '谷南采石场的石头活了过来，吓得我的马都不敢往那边走。欧冶子倒是眼馋它们身上的矿。',
    thank: '哈哈，上好的石心！给你打了件仙衣，再分你些强化石。',
    doing: kill(monsters.stoneGolem, 6),
    gives: [
      [equipId(5, 1), 1],
      [items.strengthStone, 10],
    ],
  },
  {
    title: '赤狐迷踪',
    level: 9,
    from: npcs.smith,
    to: npcs.hunter,
    ask: '阿虎进了赤狐林三天没消息，我这炉火离不开人，你去寻寻他。林子里的狐狸会迷人，见了就打。',
    thank: '多亏你把它们赶散，我才辨得清路。护手拿去，别跟我客气。',
    doing: kill(monsters.foxSpirit, 8),
    gives: [
      [equipId(6, 1), 1],
      [equipId(7, 1), 1],
    ],
  },
  {
    title: '九尾狐仙',
    level: 12,
    from: npcs.hunter,
    to: npcs.elder,
    ask: '狐狸们都听林后洼地里那只九尾狐的。能降住她的，怕是只有你了。',
    thank: '她本是修行中人，一念成妖，可惜了。你心性已定，老夫也放心了。',
    doing: kill(monsters.foxQueen, 1),
    gives: [
      [items.silverBox, 1],
      [equipId(4, 1), 1],
    ],
  },
  {
    title: '云海之上',
    level: 15,
    from: npcs.elder,
    to: npcs.envoy,
    ask: '人间的路你已走过，天上的路才刚开始。北边高台上的接引仙使，会为你开门。',
    thank: '云游子看中的人，果然不凡。洞天之门，自此为你而开。',
    doing: talk(npcs.envoy),
    gives: [[items.skinStone, 10]],
  },
  {
    title: '初试锋芒',
    level: 16,
    from: npcs.envoy,
    to: npcs.envoy,
    ask: '先过这一场小小的考验，让我看看你的剑。',
    thank: '不错。记住，真正的对手，总在下一扇门后。',
    doing: clear(copyRows.find(({ name }) => name === '初试锋芒')!.id),
    gives: [[items.silverBox, 1]],
  },
  {
    title: '百炼成钢',
    level: 20,
    from: npcs.envoy,
    to: npcs.smith,
    ask: '门后的路更险，你这身装备还差些火候。去采些玄铁，找欧冶子商量商量。',
    thank: '这成色，十年难遇！等你到了三十级，我教你强化的门道。',
    doing: gather(collects.ore, 8),
    gives: [[items.strengthStone, 20]],
  },
  {
    title: '千锤百炼',
    level: 30,
    from: npcs.smith,
    to: npcs.smith,
    ask: '火候到了！选一件装备，放上强化石，抡锤！',
    thank: '听这声响，清越悠长，成了！',
    doing: grow(1, 3, openPanel('popupQianghuaPanel')),
    gives: [
      [items.jadeSword, 1, 3, 2, 1],
      [items.jadeFan, 1, 3, 2, 2],
    ],
  },
  {
    title: '修仙之路',
    level: 40,
    from: npcs.smith,
    to: npcs.elder,
    ask: '接引仙使说，修仙之路今日为你敞开。去闯一关，再回来告诉云老头。',
    thank: '一步一险，一险一悟。往后的路，你自己走便是。',
    doing: clear(copyRows.find(({ name }) => name === '修仙之路')!.id),
    gives: [[items.goldenBox, 1]],
  },
]

const anyTime = { endDate: FOR_EVER, maxLv: MAX_LEVEL, needCareer: ANY_CAREER }

function storyTask(task: Task, i: number) {
  const id = 1001 + i
  const { title, level, from, to, ask, thank, doing, gives = [], after } = task
  const next = story[i + 1]?.level ?? level + 5
  const experience = Math.max(40, Math.round((experienceAt(next) - experienceAt(level)) * 0.6))
  return filled(TaskTemplateInfo, {
    ...anyTime,
    id,
    groupId: TaskType.main,
    type: TaskType.main,
    title,
    condition: doing.condition,
    termList: doing.terms,
    acceptNpc: from.id,
    acceptContentId: describe(`taskAccept${id}`, ask),
    finishNpc: to.id,
    finishContentId: describe(`taskFinish${id}`, thank),
    minLv: level,
    isAuto: after !== undefined,
    preTaskIds: i > 0 ? [id - 1] : [],
    acceptTriggers: [doing.go],
    finishTrigger: [walkToNpc(to.id)],
    submitTriggers: after ? [after] : [],
    awardList: [
      new TaskAwardInfo(items.experience, experience),
      new TaskAwardInfo(items.copper, 200 * level + 100),
      ...gives.map(given => new TaskAwardInfo(...given)),
    ],
  })
}

/** Tasks that come by themselves, each kind in a chain of its own; the next one follows when one is done. */
function chain(type: number, firstId: number, title: string, level: number, doings: readonly Doing[]) {
  return doings.map((doing, i) => {
    const experience = Math.round((experienceAt(level + 1) - experienceAt(level)) / 5)
    return filled(TaskTemplateInfo, {
      ...anyTime,
      id: firstId + i,
      groupId: type,
      type,
      title: `${title}（${i + 1}/${doings.length}）`,
      condition: doing.condition,
      termList: doing.terms,
      minLv: level,
      preTaskIds: i > 0 ? [firstId + i - 1] : [],
      acceptTriggers: [doing.go],
      awardList: [
        new TaskAwardInfo(items.experience, experience),
        new TaskAwardInfo(type === TaskType.club ? items.contribution : items.copper, 500 * (i + 1)),
      ],
    })
  })
}

const guideTask = (id: number, title: string, level: number, doing: Doing, gift: number) =>
  filled(TaskTemplateInfo, {
    ...anyTime,
    id,
    groupId: id,
    type: TaskType.guide,
    title,
    condition: doing.condition,
    termList: doing.terms,
    minLv: level,
    acceptTriggers: [doing.go],
    awardList: [new TaskAwardInfo(gift, 10), new TaskAwardInfo(items.copper, 5000)],
  })

const branch = [
  filled(TaskTemplateInfo, {
    ...anyTime,
    id: 2001,
    groupId: 2001,
    type: TaskType.branch,
    title: '炉中缺铁',
    condition: TaskCondition.gather,
    termList: [[collects.ore, 5]],
    acceptNpc: npcs.smith.id,
    acceptContentId: describe('taskAccept2001', '炉子里的铁不够使了。谷南矿脉上还有些，帮我挖几块来？'),
    finishNpc: npcs.smith.id,
    finishContentId: describe('taskFinish2001', '够用三天了，谢了！'),
    minLv: 8,
    acceptTriggers: [walkToCollect(collects.ore)],
    finishTrigger: [walkToNpc(npcs.smith.id)],
    awardList: [new TaskAwardInfo(items.strengthStone, 8), new TaskAwardInfo(items.copper, 2000)],
  }),
  filled(TaskTemplateInfo, {
    ...anyTime,
    id: 2002,
    groupId: 2002,
    type: TaskType.branch,
    title: '高台观云',
    condition: TaskCondition.talk,
    acceptNpc: npcs.herbalist.id,
    acceptContentId: describe(
      'taskAccept2002',
      '听说在北边高台上看云，能看见自己的前世。你替我去瞧瞧，好不好？',
    ),
    finishNpc: npcs.envoy.id,
    finishContentId: describe('taskFinish2002', '看云？苏姑娘又拿这话哄人了。不过既然来了，就多站一会儿吧。'),
    minLv: 6,
    acceptTriggers: [walkToPoint(maps.city.id, cityPlaces.envoy.x, cityPlaces.envoy.y)],
    finishTrigger: [walkToNpc(npcs.envoy.id)],
    awardList: [new TaskAwardInfo(items.speaker, 3), new TaskAwardInfo(items.copper, 1000)],
  }),
]

const ring = [
  kill(monsters.bambooSprite, 10),
  kill(monsters.greyWolf, 10),
  gather(collects.herb, 5),
  kill(monsters.stoneGolem, 10),
  gather(collects.ore, 5),
  kill(monsters.foxSpirit, 10),
]

const forTheClub = [kill(monsters.greyWolf, 15), gather(collects.herb, 8), kill(monsters.foxSpirit, 15)]

export const taskRows = [
  ...story.map(storyTask),
  ...branch,
  ...chain(TaskType.ring, 3001, '除妖卫道', 20, ring),
  ...chain(TaskType.club, 4001, '家族委托', 45, forTheClub),
  guideTask(5001, '强化你的装备', 30, grow(1, 5, openPanel('popupQianghuaPanel')), items.strengthStone),
  guideTask(5002, '唤醒武魂', 48, grow(2, 7, openPanel('popupWuhunPanel')), items.strengthStone),
]

export default {
  taskTemplateList: taskRows,
} satisfies Tables
