import { gameData } from '../../../core/roots'
import { CommonStaticType } from '../../../data/CommonStaticType'
import { getText } from '../../../data/getText'
import { NameType } from '../../../data/NameType'
import { RankType } from '../rankings'
import type { RankItemInfo } from '../rankRecords'
import { getAtlasFight, getFashionFight } from './ownScores'

/** The texts of a row after the rank, column by column. */
type Columns = readonly (string | number)[]

export interface RankKind {
  /** One of `RankType`. */
  type: number
  title: string
  icon: string
  captions: readonly string[]
  /** The rows of this ranking have five columns instead of four. */
  isWide?: boolean
  getColumns(row: RankItemInfo): Columns
  /** The player's own row if the list does not contain him; null if he has nothing that this ranking compares. */
  getOwnColumns(): Columns | null
}

const NOTHING_TEXT = '无'

const getSelf = () => gameData.selfPlayerInfo!
const formatMembers = (count: number) => `${count}/${gameData.clubItemList.clubMemberNums}`

function formatStage(stars: number) {
  const { advanceTemplateList: table } = gameData.allTemplates
  const stage = NameType.getChineseNumber2(table.getStageByStar(stars))
  return getText('PlayerNoticeManager.text2', stage, table.getCurrentStar(stars))
}

/** The rankings of mounts, pets, wings and the like only differ in their names. */
function makeCompanionRanking(type: number, companionType: number, name: string): RankKind {
  // The icon numbers begin with 1 for the mount, which is the first companion in `RankType`.
  const iconNumber = type - RankType.rider + 1
  return {
    type,
    title: `${name}榜`,
    icon: `icon/ui_waixingIcon${iconNumber}.png`,
    captions: ['玩家名称', `${name}名称`, `${name}品阶`, `${name}战力`],
    getColumns: row => [row.userName, row.petName, formatStage(row.otherStage), row.otherFight],
    getOwnColumns() {
      const companion = gameData.advanceItemList.getItemByType(companionType)
      if (!companion) return null
      const { starCount, fight } = companion
      const stage = gameData.allTemplates.advanceTemplateList.getStageInfo(companionType, starCount)
      return [getSelf().nick, stage?.name ?? NOTHING_TEXT, formatStage(starCount), fight]
    },
  }
}

/** All rankings, in the order of their tabs. */
export const rankKinds: readonly RankKind[] = [
  {
    type: RankType.xianWei,
    title: '战力榜',
    icon: 'icon/ui_rankIcon2.png',
    captions: ['玩家名称', '家族', '仙位', '等级', '战力'],
    isWide: true,
    getColumns: row => [
      row.userName,
      row.clubName,
      NameType.getXianweiName(row.xianWei),
      row.level,
      row.fightValue,
    ],
    getOwnColumns() {
      const { nick, clubName, level, combat } = getSelf()
      return [nick, clubName || NOTHING_TEXT, NameType.getSelfXianweiName(), level, combat]
    },
  },
  {
    type: RankType.club,
    title: '家族榜',
    icon: 'icon/ui_rankIcon1.png',
    captions: ['家族', '族长', '人数', '实力'],
    getColumns: row => [row.clubName, row.userName, formatMembers(row.otherStage), row.otherFight],
    getOwnColumns() {
      const { id, masterName, memberCount, fight } = gameData.clubInfo
      return id > 0 ? [getSelf().clubName, masterName, formatMembers(memberCount), fight] : null
    },
  },
  {
    type: RankType.check,
    title: '图鉴榜',
    icon: 'icon/ui_rankIcon5.png',
    captions: ['玩家名称', '家族', '仙位', '总星数', '图鉴战力'],
    isWide: true,
    getColumns: row => [
      row.userName,
      row.clubName,
      NameType.getXianweiName(row.xianWei),
      row.otherStage,
      row.fightValue,
    ],
    getOwnColumns() {
      const { stars, fight } = getAtlasFight()
      return [getSelf().nick, getSelf().clubName || NOTHING_TEXT, NameType.getSelfXianweiName(), stars, fight]
    },
  },
  {
    type: RankType.fashion,
    title: '幻装榜',
    icon: 'icon/ui_rankIcon4.png',
    captions: ['玩家名称', '幻骑', '幻宠', '幻羽', '时装'],
    isWide: true,
    getColumns: row => [row.userName, row.riderValue, row.petValue, row.wingValue, row.fashionValue],
    getOwnColumns: () => [
      getSelf().nick,
      getFashionFight(CommonStaticType.style_fashion_horse),
      getFashionFight(CommonStaticType.style_fashion_pet),
      getFashionFight(CommonStaticType.style_fashion_wing),
      getFashionFight(CommonStaticType.style_fashion_cloth),
    ],
  },
  makeCompanionRanking(RankType.rider, CommonStaticType.style_Horse, '坐骑'),
  makeCompanionRanking(RankType.pet, CommonStaticType.style_Pet, '仙宠'),
  makeCompanionRanking(RankType.wing, CommonStaticType.style_Wind, '飞羽'),
  makeCompanionRanking(RankType.footPrint, CommonStaticType.style_Foot, '足迹'),
  makeCompanionRanking(RankType.fabao, CommonStaticType.style_FaBao, '法宝'),
  makeCompanionRanking(RankType.zhenLing, CommonStaticType.style_ZhengLing, '阵灵'),
  makeCompanionRanking(RankType.shenJiang, CommonStaticType.style_ShenJian, '神剑'),
]
