import { copper, experience, honour } from '../../awards'
import { copies, copyRow, eventMissions } from '../../copies'
import { items } from '../../ids'
import type { Tables } from '../../rows'
import { addText } from '../../texts/descriptions'

export default {
  copyTemplateList: [
    copyRow(copies.DALUANDOU_COPYID, {
      name: '三界混战',
      text: '三方对垒，各为其主。',
      missions: eventMissions(15, [honour(500)]),
    }),
    copyRow(copies.LUANDOU2_COPYID, {
      name: '大乱斗',
      text: '没有朋友，只有对手。',
      missions: eventMissions(15, [honour(600)]),
    }),
    copyRow(copies.JIAZUWAR_COPYID, {
      name: '家族大战',
      text: '夺取水晶，为家族而战。',
      missions: eventMissions(15, [[items.contribution, 800]]),
    }),
    copyRow(copies.WUSHEN_COPYID, {
      name: '武神争霸',
      text: '夺得圣剑者，方为武神。',
      missions: eventMissions(20, [honour(1000)]),
    }),
    copyRow(copies.WANGZHE_COPYID, {
      name: '王者之战',
      text: '一对一，高下立判。',
      missions: eventMissions(5, [honour(300)]),
    }),
    copyRow(copies.ZUOYAO_COPYID, {
      name: '全民捉妖',
      text: '小妖四散，看谁捉得多。',
      missions: eventMissions(10, [copper(80000)]),
    }),
    copyRow(copies.XUNBAO_COPYID, {
      name: '全民夺宝',
      text: '遍地是宝，手快有，手慢无。',
      missions: eventMissions(10, [copper(100000)]),
    }),
    copyRow(copies.TGHJ_COPYID, {
      name: '天宫幻境',
      text: '钥匙与宝箱，都藏在幻象之后。',
      missions: eventMissions(15, [[items.palaceKey, 2]]),
    }),
    copyRow(copies.TGXS_COPYID, {
      name: '天宫悬赏',
      text: '揭下悬赏令，与队友一同擒妖。',
      times: 3,
      missions: eventMissions(10, [[items.goldenBox, 1]]),
    }),
    copyRow(copies.TGPS_COPYID, {
      name: '天宫跑商',
      text: '护送货物，提防劫匪。',
      missions: eventMissions(10, [copper(150000)]),
    }),
    copyRow(copies.LIEMO_COPYID, {
      name: '天宫猎魔',
      text: '猎得妖魔之魂，可兑换珍宝。',
      missions: eventMissions(15, [experience(200000)]),
    }),
    copyRow(copies.QMZF_COPYID, {
      name: '全民征伐',
      text: '妖王现世，人人皆可一战。',
      missions: eventMissions(15, [[items.silverBox, 2]]),
    }),
  ],
} satisfies Tables

const exitQuestions: Record<number, string> = {
  [copies.LUANDOU2_COPYID]: '乱斗尚未结束，若结束时已离场，将无法获得奖励。确定退出吗？',
  [copies.DALUANDOU_COPYID]: '战友还在奋战，若结束时已离场，将无法获得奖励。确定退出吗？',
  [copies.JIAZUWAR_COPYID]: '家族正需要你，若结束时已离场，将无法获得奖励。确定退出吗？',
  [copies.WUSHEN_COPYID]: '退出时会掉落携带的全部圣剑；若结束时已离场，将无法获得奖励。确定退出武神争霸吗？',
  [copies.WANGZHE_COPYID]: '临阵退出视为战败。确定退出吗？',
  [copies.TGPS_COPYID]: '货物尚未送达，若结束时仍未送达，将无法获得奖励。确定退出吗？',
  [copies.ZUOYAO_COPYID]: '还有小妖在逃，确定退出捉妖吗？',
  [copies.XUNBAO_COPYID]: '还有宝物未找到，确定退出夺宝吗？',
  [copies.TGHJ_COPYID]: '活动结束后，未开启的宝箱将会消失。确定退出吗？',
}
for (const [id, text] of Object.entries(exitQuestions)) addText(`copy_exit_${id}`, text)
