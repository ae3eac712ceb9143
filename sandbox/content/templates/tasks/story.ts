import { CategoryType } from '../../../../src/data/CategoryType'
import type { TriggerInfo } from '../../../../src/data/TriggerInfo'
import { TaskAwardInfo, TaskType } from '../../../../src/data/templates/TaskTemplateList'
import { copies } from '../../copies'
import { Career, collectPoints, companionEquipId, equipId, items, monsters, npcs, pills } from '../../ids'
import type { Tables } from '../../rows'
import { clearCopy, gather, kill, type Objective, talk, taskRow, totalExperienceAt } from '../../tasks'
import { addText } from '../../texts/descriptions'
import { showGuide, showRiderTip, walkToNpc } from '../../triggers'
import { guides } from './guide'

/** The id of the last main task. The client opens the material copy after the task with this id. */
const LAST_TASK_ID = 104110

type Gift = [templateId: number, count: number, strength?: number, quality?: number, career?: number]

/** A weapon for each career. A player gets only the weapon of his own career. */
const weapons = (sword: number, fan: number, { strength = 0, quality = 1 } = {}): Gift[] => [
  [sword, 1, strength, quality, Career.swordsman],
  [fan, 1, strength, quality, Career.maiden],
]

interface Task {
  title: string
  level: number
  /** The NPC who gives the task, and what he says. */
  from: { id: number }
  ask: string
  /** The NPC to whom the player reports the finished task, and what he says. */
  to: { id: number }
  thank: string
  objective: Objective
  /** The items of the reward. */
  gives?: Gift[]
  /** Runs when the player hands the task in. */
  after?: TriggerInfo
}

/** The objective to finish one of the newcomers' copies, by its index in `trials.ts`. */
const finishTrial = (index: number) => clearCopy(copies.NEWLY_COPYIDLIST[index])

/** Few players have reached this level when they finish the task before. */
const LAST_TASK_LEVEL = 45

/** The main tasks, in their order. They teach the game and lead through the trials that win the seven companions. */
const story: Task[] = [
  {
    title: '初入仙途',
    level: 1,
    from: npcs.elder,
    to: npcs.smith,
    ask: '你来了。要入仙途，先得有件趁手的兵器。去城西找欧冶子，就说是老夫让你去的。',
    thank: '云老头让你来的？嗯，手上有茧，是个肯下苦功的。兵器我替你修整好了，这几瓶药也带上！',
    objective: talk(npcs.smith),
    gives: [[items.healingPotion, 5]],
  },
  {
    title: '竹林试剑',
    level: 1,
    from: npcs.smith,
    to: npcs.hunter,
    ask: '兵器趁不趁手，用过才知道。出东门便是翠竹谷，谷口的竹灵近来不太安分，去试试身手！',
    thank: '好利落的身手！我是谷里的猎户阿虎，这双云履送你，山路难走。',
    objective: kill(monsters.bambooSprite, 5),
    gives: [[equipId(CategoryType.SHOES, 1), 1]],
  },
  {
    title: '苍狼夜啸',
    level: 2,
    from: npcs.hunter,
    to: npcs.hunter,
    ask: '昨夜狼群又摸到了谷口。帮我把它们赶远些！',
    thank: '今晚能睡个安稳觉了！这枚青竹指环归你。',
    objective: kill(monsters.greyWolf, 6),
    gives: [[equipId(CategoryType.RING, 1), 1]],
  },
  {
    title: '岸上灵草',
    level: 4,
    from: npcs.hunter,
    to: npcs.herbalist,
    ask: '城里的苏姑娘托我采些灵草，就长在北边水岸上。你腿脚快，替我跑一趟吧。',
    thank: '露水都还在，真好。这条青竹项链是我亲手编的，送给你。',
    objective: gather(collectPoints.herb, 5),
    gives: [[equipId(CategoryType.NECKLACK, 1), 1]],
  },
  {
    title: '初试锋芒',
    level: 5,
    from: npcs.herbalist,
    to: npcs.beastMaster,
    ask: '白泽先生说，山洞深处有一只灵鹿与你有缘，只是被妖兽困住了。快去看看！',
    thank: '它肯随你回来，便是认了你。往后赶路只管骑上它，风会托着你。',
    objective: finishTrial(0),
    gives: [[items.petFood, 5]],
    after: showRiderTip(),
  },
  {
    title: '乱石成魔',
    level: 6,
    from: npcs.beastMaster,
    to: npcs.smith,
    ask: '谷南采石场的石头活了过来，吓得我的马都不敢往那边走。欧冶子倒是眼馋它们身上的矿。',
    thank: '哈哈，上好的石心！这件青竹仙衣，算是谢礼。白泽托我捎来几颗丹药，喂给你的灵鹿吧。',
    objective: kill(monsters.stoneGolem, 6),
    gives: [
      [equipId(CategoryType.CLOTH, 1), 1],
      [pills.advance.mount, 10],
    ],
    after: showGuide(guides.appearance),
  },
  {
    title: '赤狐迷踪',
    level: 9,
    from: npcs.smith,
    to: npcs.hunter,
    ask: '阿虎捎来口信：赤狐林的狐妖又在作祟，他一进林子就认不清路。我这炉火离不开人，你替我去把它们赶散吧。',
    thank: '多亏你把它们赶散，我才辨得清路。这件旧兵器送你洗炼，能把一条属性移到你手中那件上。',
    objective: kill(monsters.foxSpirit, 8),
    gives: [
      [equipId(CategoryType.CUFF, 1), 1],
      ...weapons(items.ironSword, items.silkFan),
      [items.rerollStone, 10],
    ],
    after: showGuide(guides.rerolling),
  },
  {
    title: '仙宠试炼',
    level: 10,
    from: npcs.hunter,
    to: npcs.beastMaster,
    ask: '听，竹林深处的洞里有什么在哭！像是只小竹熊。你去救它出来，带给白泽先生瞧瞧。',
    thank: '它认准你了。从今往后，你们便是同伴。这副鞍，给你的灵鹿配上。',
    objective: finishTrial(1),
    gives: [
      [companionEquipId('mount', 1), 1],
      [pills.advance.pet, 10],
    ],
    after: showGuide(guides.saddle),
  },
  {
    title: '九尾狐仙',
    level: 12,
    from: npcs.beastMaster,
    to: npcs.elder,
    ask: '狐狸们都听林后洼地里那只九尾狐的。能降住她的，怕是只有你了。',
    thank: '她本是修行中人，一念成妖，可惜了。你心性已定，老夫也放心了。',
    objective: kill(monsters.foxQueen, 1),
    gives: [
      [items.silverBox, 1],
      [equipId(CategoryType.CAESTUS, 1), 1],
    ],
  },
  {
    title: '振翅高飞',
    level: 15,
    from: npcs.elder,
    to: npcs.envoy,
    ask: '狐妖偷走了一对鹤羽，藏在洞中。你去夺回来，带给北边高台上的接引仙使。',
    thank: '鹤羽认主，穿着它来的，果然是你。洞天之门，自此为你而开。',
    objective: finishTrial(2),
    gives: [[equipId(CategoryType.AMULET, 1), 1]],
  },
  {
    title: '百炼成钢',
    level: 18,
    from: npcs.envoy,
    to: npcs.smith,
    ask: '门后的路更险，你这身装备还差些火候。去采些玄铁，找欧冶子商量商量。',
    thank: '这成色，十年难遇！等你再历练些时日，我教你强化的门道。',
    objective: gather(collectPoints.ore, 8),
    gives: [[items.strengthStone, 20]],
  },
  {
    title: '步步生莲',
    level: 20,
    from: npcs.smith,
    to: npcs.envoy,
    ask: '接引仙使捎话来：幽冥洞里不见天光，也没有回头路，问你敢不敢走一走。',
    thank: '幽冥洞也困不住你。从今往后，你走到哪里，这足迹便亮到哪里。',
    objective: finishTrial(3),
    gives: [[items.silverBox, 1]],
  },
  {
    title: '法宝显威',
    level: 25,
    from: npcs.envoy,
    to: npcs.herbalist,
    ask: '苏姑娘的师父留下一只葫芦，封在洞中多年。你去替她取来吧。',
    thank: '是师父的葫芦……它自己往你手里钻呢。那便是你的了。',
    objective: finishTrial(4),
    gives: [[items.silverBox, 1]],
  },
  {
    title: '阵法初成',
    level: 30,
    from: npcs.herbalist,
    to: npcs.elder,
    ask: '云老前辈布下一座迷阵，说只等一个人去破。我猜，就是你。',
    thank: '阵由心生，亦由心破。这阵灵，随你去罢。',
    objective: finishTrial(5),
    gives: [[items.goldenBox, 1]],
  },
  {
    title: '神剑出鞘',
    level: 35,
    from: npcs.elder,
    to: npcs.smith,
    ask: '欧冶子的新剑在洞中淬了三天三夜，剑鸣把牛魔王的妖兵也引来了。快去助他一臂之力！',
    thank: '听这声响，清越悠长，成了！这件也是我得意之作，比你手中的强，到背包里换上吧。',
    objective: finishTrial(6),
    gives: weapons(items.jadeSword, items.jadeFan, { strength: 3, quality: 2 }),
  },
  {
    title: '云海之上',
    level: 40,
    from: npcs.smith,
    to: npcs.envoy,
    ask: '接引仙使说，修仙之路今日为你敞开。去高台上见她吧。',
    thank: `一步一险，一险一悟。满${LAST_TASK_LEVEL}级再来寻我；修为若还差些，便去除妖卫道吧。`,
    objective: talk(npcs.envoy),
    gives: [[items.goldenBox, 1]],
    after: showGuide(guides.cultivation),
  },
  {
    title: '修仙之路',
    level: LAST_TASK_LEVEL,
    from: npcs.envoy,
    to: npcs.elder,
    ask: '修仙之路，先过一关，再去见云游子。他有话对你说。',
    thank: '好，好！老夫能教的都教完了。往后每日的功课，都记在“历练”里。先去副本取进阶丹吧！',
    objective: clearCopy(copies.XIUXIAN_COPYID),
    gives: [[items.goldenBox, 1]],
    after: showGuide(guides.materials),
  },
]

/**
 * Up to this level, a main task gives all the experience that the player needs for the next one. Later tasks give only
 * a part of it.
 */
const FULL_EXPERIENCE_LEVEL = 20
const LATER_TASK_EXPERIENCE_SHARE = 0.9
const MIN_TASK_EXPERIENCE = 40

const FIRST_TASK_ID = LAST_TASK_ID - story.length + 1

/** The experience that a task gives, by its own level and the level of the next task. */
function experienceBetween(level: number, nextLevel: number) {
  const neededExperience = totalExperienceAt(nextLevel) - totalExperienceAt(level)
  const share = nextLevel <= FULL_EXPERIENCE_LEVEL ? 1 : LATER_TASK_EXPERIENCE_SHARE
  return Math.max(MIN_TASK_EXPERIENCE, Math.round(neededExperience * share))
}

function storyTask({ title, level, from, to, ask, thank, objective, gives = [], after }: Task, i: number) {
  const id = FIRST_TASK_ID + i
  const nextLevel = story[i + 1]?.level ?? level + 5
  return taskRow({
    id,
    objective,
    groupId: TaskType.main,
    type: TaskType.main,
    title,
    acceptNpc: from.id,
    acceptContentId: addText(`taskAccept${id}`, ask),
    finishNpc: to.id,
    finishContentId: addText(`taskFinish${id}`, thank),
    minLv: level,
    isAuto: after !== undefined,
    preTaskIds: i > 0 ? [id - 1] : [],
    finishTrigger: [walkToNpc(to.id)],
    submitTriggers: after ? [after] : [],
    awardList: [
      new TaskAwardInfo(items.experience, experienceBetween(level, nextLevel)),
      new TaskAwardInfo(items.copper, 200 * level + 100),
      ...gives.map(given => new TaskAwardInfo(...given)),
    ],
  })
}

export const storyRows = story.map(storyTask)

export default { taskTemplateList: storyRows } satisfies Tables
