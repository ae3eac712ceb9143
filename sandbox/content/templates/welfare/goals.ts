import type { TriggerInfo } from '../../../../src/data/TriggerInfo'
import { FeiXianTemplateInfo } from '../../../../src/data/templates/FeiXianTemplateList'
import { boundDiamonds, copper } from '../../awards'
import { companions } from '../../companions'
import { goalKinds } from '../../goals'
import { items, monsters, pills } from '../../ids'
import { numbersUpTo, rows, type Tables } from '../../rows'
import { hunt, openPanel } from '../../triggers'

const GOAL_DAYS = 7

interface Goal {
  text: string
  icon: string
  /** The number that the player must reach on each day. */
  targets: readonly number[]
  go: TriggerInfo[]
}

/** The goals for each of a character's first seven days. */
const goals: Record<(typeof goalKinds)[number], Goal> = {
  level: {
    text: '角色等级达到{0}级',
    icon: 'icon/goal_level.png',
    targets: [20, 35, 45, 50, 55, 60, 65],
    go: [openPanel('popupActivePanel')],
  },
  combat: {
    text: '战力达到{0}',
    icon: 'icon/goal_combat.png',
    targets: [15000, 30000, 50000, 70000, 90000, 150000, 250000],
    go: [openPanel('popupWaiguanPanel', { page: companions.mount.page })],
  },
  strengthened: {
    text: '累计强化装备{0}次',
    icon: 'icon/goal_strengthened.png',
    targets: [5, 20, 40, 64, 90, 120, 160],
    go: [openPanel('popupQianghuaPanel')],
  },
  kills: {
    text: '累计击败{0}只妖怪',
    icon: 'icon/goal_kills.png',
    targets: [50, 200, 500, 1000, 1800, 2800, 4000],
    go: hunt(monsters.greyWolf.id),
  },
}

/** Each goal needs a type of its own: its tens digit stands for what the goal counts, its last digit for the day. */
const goalRows = rows(
  FeiXianTemplateInfo,
  numbersUpTo(GOAL_DAYS).flatMap(day =>
    goalKinds.map((kind, i) => {
      const { text, icon, targets, go } = goals[kind]
      const condition = targets[day - 1]
      return {
        id: day * 100 + i + 1,
        type: (i + 1) * 10 + day,
        days: day,
        condition,
        content: text.replace('{0}', String(condition)),
        awardList: [
          [items.silverBox, day],
          [items.strengthStone, 10 * day],
          [pills.advance.universal, 5 * day],
        ],
        picPath: icon,
        typeAwardList: [copper(5000 * day), boundDiamonds(10 * day)],
        deploy: go,
      }
    }),
  ),
)

export default {
  feiXianTemplateList: goalRows,
} satisfies Tables
