import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { Reminder } from '../../../data/ReminderType'
import type { AwardTemplateInfo } from '../../../data/templates/AwardTemplateList'
import { XiuxianCopyInfo } from '../../copy/XiuxianCopyInfo'
import type { Check } from './Check'
import { hasLevel } from './Check'

const STAR_AWARDS = 1
const TOWER_AWARDS = 2
/** Further entries of the material copy cost diamonds. */
const FREE_MATERIAL_ENTRIES = 2
/** So many bosses of his own a player can fight at once. */
const PERSONAL_BOSSES = 3

const templates = () => gameData.allTemplates.copyTemplateList
const getRecord = (copyId: number) => gameData.statInfo.statCopyList.get(copyId)
const countEntries = (copyId: number) => gameData.statInfo.countEntries(copyId)
const canEnter = (copyId: number) => gameData.statInfo.countEntriesLeft(copyId) > 0

/** A dot for each page of the copy window. */
const COPIES: readonly (readonly [level: number, reminder: Reminder, isWaiting: () => boolean])[] = [
  [LevelType.xiuxianCopyLevel, 'copyXiuxianNum', isRoadWaiting],
  [LevelType.waiguanCopyLevel, 'copyWaiguanNum', () => canEnter(templates().WAIGUAN_COPYID)],
  [
    LevelType.cailiaoCopyLevel,
    'copyCailiaoNum',
    () => countEntries(templates().CAILIAO_COPYID) < FREE_MATERIAL_ENTRIES,
  ],
  [LevelType.yaotaCopyLevel, 'copyYaotaNum', isTowerWaiting],
  [LevelType.tongtianLevel, 'copyTongtianNum', isTrialWaiting],
  [LevelType.shouhuLevel, 'copyShouhuNum', () => canEnter(templates().SHOUHU_COPYID)],
  [LevelType.xianjieLevel, 'copyXianJieNum', isBondCopyWaiting],
]

export const checkCopies: Check = () => {
  const open = COPIES.filter(([level]) => hasLevel(level))
  return Object.fromEntries(open.map(([, reminder, isWaiting]) => [reminder, isWaiting()]))
}

/** The road of cultivation. */
function isRoadWaiting() {
  const { XIUXIAN_COPYID } = templates()
  if (canEnter(XIUXIAN_COPYID)) return true
  const road = gameData.copyInfo.getCopyInfo(XIUXIAN_COPYID)
  return road instanceof XiuxianCopyInfo && isAwardLeft(STAR_AWARDS, road.starCount, road.awardStarList)
}

function isTowerWaiting() {
  const { YAOTA_COPYID } = templates()
  const record = getRecord(YAOTA_COPYID)
  if (!record || record.maxMission > record.todayMaxMission) return true
  const floor = templates().getCopy(YAOTA_COPYID)?.missionIds.indexOf(record.todayMaxMission) ?? -1
  return isAwardLeft(TOWER_AWARDS, floor, gameData.copyInfo.getCopyInfo(YAOTA_COPYID).boxAcceptState)
}

/** The trial of the sky tower. */
function isTrialWaiting() {
  const record = getRecord(templates().TONGTIAN_COPYID)
  return !record || record.maxMission === 0 || record.maxMission > record.todayMaxMission
}

/** The copies for couples and for sworn brothers. */
function isBondCopyWaiting() {
  const { XIANYUAN_COPYID, JIEYI_COPYID } = templates()
  const { marryType, oathType } = gameData.selfPlayerInfo!
  return (
    (marryType > 0 && countEntries(XIANYUAN_COPYID) === 0) ||
    (oathType > 0 && countEntries(JIEYI_COPYID) === 0)
  )
}

function isAwardLeft(type: number, reached: number, taken: ReadonlySet<number>) {
  const awards: readonly AwardTemplateInfo[] = gameData.allTemplates.awardTemplateList.getTypeList(type) ?? []
  return awards.some(({ id, condition }) => Number(condition) <= reached && !taken.has(id))
}

// ---- bosses

/** When each boss that the player has fought is back. */
export function listBossTimes() {
  const { personBossCopyList } = gameData.bossItemList
  return templates()
    .WORLDBOSSPERSON_IDLIST.filter(copyId => personBossCopyList.includes(copyId))
    .flatMap(copyId => getRecord(copyId)?.lastRevertTime ?? [])
}

export const checkPersonBoss: Check = () => {
  if (!hasLevel(LevelType.bossLevel)) return undefined
  const now = gameData.serverTime.getSystemTimeSec()
  const times = listBossTimes()
  return { personBossNum: times.length < PERSONAL_BOSSES || times.some(time => time <= now) }
}

export const checkShenjiangBoss: Check = () => {
  if (!hasLevel(LevelType.bossLevel)) return undefined
  const now = gameData.serverTime.getSystemTimeSec()
  const { godBossList } = gameData.bossItemList
  const isBack = (copyId: number) => (godBossList.get(copyId)?.time ?? 0) <= now
  return { shenjiangNum: templates().WORLDBOSSGOD_IDLIST.some(isBack) }
}
