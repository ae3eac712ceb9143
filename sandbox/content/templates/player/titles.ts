import { XianWeiTemplateInfo } from '../../../../src/data/templates/XianWeiTemplateList'
import { titleId, type titlePictures } from '../../ids'
import { rows, type Tables } from '../../rows'
import { TitleTab, titleRow, WEEK_SECONDS } from '../../titles'

type RankTitle = Extract<keyof typeof titlePictures, `rank${number}`>

/** The immortal ranks, with the level and the combat power that each requires. New players have the first one. */
const ranks: readonly [name: string, level: number, fight: number, title?: RankTitle][] = [
  ['无仙位', 1, 0],
  ['散仙', 40, 22000, 'rank2'],
  ['游仙', 50, 60000, 'rank3'],
  ['上仙', 55, 150000, 'rank4'],
  ['星君', 60, 350000, 'rank5'],
  ['灵君', 65, 600000, 'rank6'],
  ['真君', 70, 900000, 'rank7'],
  ['大帝', 78, 1200000, 'rank8'],
  ['圣祖', 86, 1500000, 'rank9'],
  ['天尊', 95, 1800000, 'rank10'],
]

const rankTitles = ranks.flatMap(([name, , , picture], i) =>
  picture ? [titleRow(picture, TitleTab.rank, { text: `仙位达到${name}时获得。`, propertyFactor: i })] : [],
)

const titleRows = [
  ...rankTitles,
  titleRow('newcomer', TitleTab.personal, { text: '踏上仙途的第一步。', propertyFactor: 1 }),
  titleRow('darling', TitleTab.personal, { text: '第一次打开福袋时获得。', propertyFactor: 4 }),
  titleRow('champion', TitleTab.event, { text: '斗神坛上无人能敌。', propertyFactor: 8, time: WEEK_SECONDS }),
  titleRow('duelSecond', TitleTab.event, {
    text: '斗神坛上位列第二。',
    propertyFactor: 5,
    time: WEEK_SECONDS,
  }),
  titleRow('duelThird', TitleTab.event, {
    text: '斗神坛上位列第三。',
    propertyFactor: 4,
    time: WEEK_SECONDS,
  }),
  titleRow('melee', TitleTab.event, { text: '在大乱斗中夺魁。', propertyFactor: 6, time: WEEK_SECONDS }),
  titleRow('kingOfWar', TitleTab.event, {
    text: '在王者之战中夺魁。',
    propertyFactor: 6,
    time: WEEK_SECONDS,
  }),
  titleRow('demonSlayer', TitleTab.discovery, {
    text: '在一场全民捉妖中捉住一百只小妖时获得。',
    propertyFactor: 3,
  }),
  titleRow('explorer', TitleTab.discovery, { text: '45级起，完成一天的环任务时获得。', propertyFactor: 2 }),
]

const immortalRankRows = rows(
  XianWeiTemplateInfo,
  ranks.map(([name, level, fightValue, picture], i) => ({
    id: i + 1,
    name,
    level,
    fightValue,
    titleId: picture ? titleId(picture) : 0,
  })),
)

export default {
  titleTemplateList: titleRows,
  xianWeiTemplateList: immortalRankRows,
} satisfies Tables
