import { TimedEvent } from '../../../../src/data/TimedEvent'
import type { TriggerInfo } from '../../../../src/data/TriggerInfo'
import { DailyActivityTemplateInfo } from '../../../../src/data/templates/DailyActivityTemplateList'
import { LilianTemplateInfo } from '../../../../src/data/templates/LilianTemplateList'
import { TimingActivityTemplateInfo } from '../../../../src/data/templates/TimingActivityTemplateList'
import { filled } from '../../../../src/net/wire'
import type { EventIcon } from '../../../art/interface/icons'
import { copies } from '../../copies'
import { items, monsters } from '../../ids'
import { properties } from '../../properties'
import { rows, type Tables } from '../../rows'
import { enterCopy, hunt, openPanel, pages } from '../../triggers'

/** The client knows these two activities by their ids, and offers to finish their remaining tasks for diamonds. */
const RING_TASKS_ID = 18
const CLUB_TASKS_ID = 19

/** The activities that earn activity points. Players can open the last reward box without doing all activities. */
const dailyActivityRows = rows(DailyActivityTemplateInfo, [
  {
    templateId: 1,
    name: '击败妖怪',
    count: 20,
    level: 1,
    activity: 1,
    triggers: hunt(monsters.greyWolf.id),
  },
  {
    templateId: RING_TASKS_ID,
    name: '环任务',
    count: 10,
    level: 20,
    activity: 2,
    triggers: [openPanel('popupActivePanel')],
  },
  {
    templateId: 3,
    name: '强化装备',
    count: 3,
    level: 30,
    activity: 5,
    triggers: [openPanel('popupQianghuaPanel')],
  },
  {
    templateId: 4,
    name: '修仙之路',
    count: 5,
    level: 40,
    activity: 4,
    triggers: [openPanel('popupCopyPanel', { page: pages.copies.cultivation })],
  },
  {
    templateId: 5,
    name: '外观进阶',
    count: 3,
    level: 45,
    activity: 5,
    triggers: [openPanel('popupCopyPanel', { page: pages.copies.materials })],
  },
  {
    templateId: CLUB_TASKS_ID,
    name: '家族任务',
    count: 5,
    level: 45,
    activity: 4,
    triggers: [openPanel('popupClubPanel')],
  },
  {
    templateId: 7,
    name: '挑战斗神坛',
    count: 5,
    level: 45,
    activity: 3,
    triggers: [openPanel('popupWarPanel', { page: pages.battlefield.duels })],
  },
  {
    templateId: 8,
    name: '挑战个人BOSS',
    count: 3,
    level: 50,
    activity: 5,
    triggers: [openPanel('popupPersonBossPanel')],
  },
  { templateId: 9, name: '仙园播种', count: 3, level: 60, activity: 5, triggers: [openPanel('popupHome')] },
  {
    templateId: 10,
    name: '商城购物',
    count: 1,
    level: 1,
    activity: 10,
    triggers: [openPanel('popupShopPanel')],
  },
])

const ALL_WEEK = [1, 2, 3, 4, 5, 6, 7]

interface Event {
  name: string
  icon: EventIcon
  /** The start and the end, in hours and minutes. */
  from: readonly [number, number]
  to: readonly [number, number]
  text: string
  /** Weekdays from 1 (Monday) to 7. Without them, the event takes place every day. */
  days?: number[]
  /** The level that players need. */
  level?: number
  /** The items that the calendar shows as rewards. */
  award?: number[]
  /** Leads the player to the event. */
  go: TriggerInfo
}

const toSeconds = ([hours, minutes]: readonly [number, number]) => hours * 3600 + minutes * 60

function eventRow(templateId: number, event: Event) {
  return filled(TimingActivityTemplateInfo, {
    templateId,
    level: event.level ?? 45,
    name: event.name,
    startTime: toSeconds(event.from),
    endTime: toSeconds(event.to),
    dec: event.text,
    day: event.days ?? ALL_WEEK,
    award: event.award ?? [items.honour, items.copper],
    triggers: [event.go],
    path: event.icon,
  })
}

/** The timed events. Their ids are hard-coded in the client, and its own texts mention the hours of most events. */
const timingActivityRows = [
  eventRow(TimedEvent.impHunt, {
    name: '全民捉妖',
    icon: 'demonCatching',
    from: [10, 30],
    to: [11, 0],
    text: '小妖四处逃窜，捉得越多，经验越多。',
    award: [items.copper, items.strengthStone, items.silverBox],
    go: openPanel('popupZhuoYaoMatchPanel'),
  }),
  eventRow(TimedEvent.treasureHunt, {
    name: '全民夺宝',
    icon: 'treasureHunt',
    from: [11, 0],
    to: [11, 30],
    text: '藏宝神兽出没，掉落的金锭人人可拾。',
    award: [items.copper, items.goldIngot, items.silverBox],
    go: openPanel('popupXunBaoMatchPanel'),
  }),
  eventRow(TimedEvent.peoplesBoss, {
    name: '全民征伐',
    icon: 'peopleBoss',
    from: [11, 30],
    to: [12, 0],
    text: '妖王现世，人人皆可一战。妖王倒下后，参战者皆有奖励。',
    award: [items.silverBox],
    go: enterCopy(copies.QMZF_COPYID),
  }),
  eventRow(TimedEvent.bounties, {
    name: '天宫悬赏',
    icon: 'bounty',
    from: [14, 30],
    to: [16, 0],
    text: '揭下悬赏令，邀上好友一同擒妖。',
    award: [items.copper, items.strengthStone, items.rerollStone],
    go: openPanel('popupTGXSPanel'),
  }),
  eventRow(TimedEvent.illusion, {
    name: '天宫幻境',
    icon: 'palaceMaze',
    from: [14, 30],
    to: [15, 0],
    text: '寻找钥匙，开启幻境深处的宝箱。',
    award: [items.palaceKey, items.palaceGoldKey],
    go: openPanel('popupTGHJMatchPanel'),
  }),
  eventRow(TimedEvent.demonHunt, {
    name: '天宫猎魔',
    icon: 'demonHunt',
    from: [15, 0],
    to: [15, 30],
    text: '猎取妖魔之魂，兑换珍宝。活动结束时另得大量经验。',
    award: [items.experience, items.demonSoul, items.devilSoul],
    go: openPanel('popupLieMoMatch'),
  }),
  eventRow(TimedEvent.merchants, {
    name: '天宫跑商',
    icon: 'merchantRun',
    from: [15, 30],
    to: [16, 0],
    text: '护送仙货穿过险路，提防劫匪。',
    award: [items.copper],
    go: enterCopy(copies.TGPS_COPYID),
  }),
  eventRow(TimedEvent.eveningBoss, {
    name: '黄昏征伐',
    icon: 'peopleBoss',
    from: [18, 0],
    to: [18, 30],
    text: '黄昏时分，妖王再临。妖王倒下后，参战者皆有奖励。',
    award: [items.silverBox],
    go: enterCopy(copies.QMZF_COPYID),
  }),
  eventRow(TimedEvent.clubTrial, {
    name: '家族试炼',
    icon: 'clubTrial',
    from: [18, 30],
    to: [18, 45],
    text: '与家族成员连战三位妖王，累计伤害越高，奖励越多。',
    award: [items.contribution, items.nectar],
    go: enterCopy(copies.CLUBBOSS_SHILIANID),
  }),
  eventRow(TimedEvent.warGods, {
    name: '武神争霸',
    icon: 'warGod',
    from: [19, 0],
    to: [19, 20],
    text: '闯过试炼层，到武神层争夺圣剑。',
    go: openPanel('popupWuShenMatchPanel'),
  }),
  eventRow(TimedEvent.clubWarSigning, {
    name: '家族大战报名',
    icon: 'clubWarSigning',
    from: [19, 30],
    to: [19, 55],
    text: '族长与副族长可为家族报名今晚的大战，参战的家族成员都有奖励。',
    award: [items.contribution],
    go: openPanel('popupWarPanel', { page: pages.battlefield.clubWar }),
  }),
  eventRow(TimedEvent.clubWar, {
    name: '家族大战',
    icon: 'clubWar',
    from: [20, 0],
    to: [21, 15],
    text: '八点与九点各战一场：采集战场中央的水晶，送回本方营地得分。',
    award: [items.contribution, items.nectar],
    go: openPanel('popupWarPanel', { page: pages.battlefield.clubWar }),
  }),
  eventRow(TimedEvent.kings, {
    name: '王者之战',
    icon: 'kings',
    from: [21, 30],
    to: [21, 50],
    text: '一对一，积分最高者为王。',
    go: openPanel('popupWarPanel', { page: pages.battlefield.kings }),
  }),
  eventRow(TimedEvent.campMelee, {
    name: '三界混战',
    icon: 'greatMelee',
    from: [22, 0],
    to: [22, 15],
    days: [6, 7],
    text: '三方对垒，助你的一方取胜。',
    go: enterCopy(copies.DALUANDOU_COPYID),
  }),
  eventRow(TimedEvent.melee, {
    name: '大乱斗',
    icon: 'melee',
    from: [22, 30],
    to: [22, 45],
    text: '没有朋友，只有对手。',
    go: openPanel('popupWarPanel', { page: pages.battlefield.melee }),
  }),
]

/** Offers whose icons the server shows and hides. They are not in the calendar. */
const offers: readonly (readonly [id: number, name: string, icon: EventIcon, level: number])[] = [
  [TimedEvent.prePay, '预充福利', 'prePay', 20],
  [TimedEvent.luckyTreasure, '幸运寻宝', 'luckyTreasure', 20],
  [TimedEvent.clubTreasures, '家族寻宝', 'familyTreasure', 45],
]

timingActivityRows.push(
  ...rows(
    TimingActivityTemplateInfo,
    offers.map(([templateId, name, path, level]) => ({ templateId, name, path, level })),
  ),
)

/** The properties of a daily activity level, in the order in which the panel shows them around a hexagon. */
const propertiesOfActivityLevel = (level: number) =>
  properties({
    attack: 10 * level,
    defence: 8 * level,
    critical: 2 * level,
    toughness: 2 * level,
    hit: 2 * level,
    dodge: 2 * level,
  })

/** The levels of daily activity. The activities of one day are enough for three low levels or for half a high one. */
const activityLevelRows = rows(
  LilianTemplateInfo,
  [60, 120, 180, 240, 300].map((maxLevel, i) => ({
    maxLevel,
    addAtts: propertiesOfActivityLevel(i + 1),
    needLilian: 50 * (i + 1),
  })),
)

export default {
  dailyActivityTemplateList: dailyActivityRows,
  timingActivityTemplateList: timingActivityRows,
  lilianTemplateList: activityLevelRows,
} satisfies Tables
