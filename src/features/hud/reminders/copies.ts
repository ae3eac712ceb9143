import { gameData } from '../../../core/roots'
import { LevelType } from '../../../data/LevelType'
import type { Reminder } from '../../../data/ReminderType'
import { type AwardTemplateInfo, AwardType } from '../../../data/templates/AwardTemplateList'
import { XiuxianCopyInfo } from '../../copy/XiuxianCopyInfo'
import type { ReminderCheck } from './Check'
import { hasLevel } from './Check'

/** Free entries into the material copy per day. Further entries cost diamonds. */
const FREE_MATERIAL_ENTRIES = 2
/** The number of personal bosses that the server offers each player. A boss without a record has never been fought. */
const PERSONAL_BOSS_COUNT = 3

const getCopyTemplates = () => gameData.allTemplates.copyTemplateList
const getCopyRecord = (copyId: number) => gameData.statInfo.statCopyList.get(copyId)
const countEntriesToday = (copyId: number) => gameData.statInfo.countEntries(copyId)
const canEnter = (copyId: number) => gameData.statInfo.countEntriesLeft(copyId) > 0

/** The red dots on the pages of the copy window, each with the level that opens its page. */
const COPY_PAGES: readonly { level: number; reminder: Reminder; hasRedDot: () => boolean }[] = [
  { level: LevelType.xiuxianCopyLevel, reminder: 'copyXiuxianNum', hasRedDot: hasCultivationRedDot },
  { level: LevelType.waiguanCopyLevel, reminder: 'copyWaiguanNum', hasRedDot: hasEquipmentCopyRedDot },
  { level: LevelType.cailiaoCopyLevel, reminder: 'copyCailiaoNum', hasRedDot: hasMaterialCopyRedDot },
  { level: LevelType.yaotaCopyLevel, reminder: 'copyYaotaNum', hasRedDot: hasDemonTowerRedDot },
  { level: LevelType.tongtianLevel, reminder: 'copyTongtianNum', hasRedDot: hasSkyTowerRedDot },
  { level: LevelType.shouhuLevel, reminder: 'copyShouhuNum', hasRedDot: hasGuardCopyRedDot },
  { level: LevelType.xianjieLevel, reminder: 'copyXianJieNum', hasRedDot: hasBondCopyRedDot },
]

export const checkCopies: ReminderCheck = () => {
  const openPages = COPY_PAGES.filter(({ level }) => hasLevel(level))
  return Object.fromEntries(openPages.map(({ reminder, hasRedDot }) => [reminder, hasRedDot()]))
}

/** Cultivation copy (修仙之路): lit while an entry is left, or an award for its stars can be claimed. */
function hasCultivationRedDot() {
  const { XIUXIAN_COPYID } = getCopyTemplates()
  if (canEnter(XIUXIAN_COPYID)) return true
  const copy = gameData.copyInfo.getCopyInfo(XIUXIAN_COPYID)
  return (
    copy instanceof XiuxianCopyInfo && isAwardLeft(AwardType.cultivation, copy.starCount, copy.awardStarList)
  )
}

/** The copy for appearance equipment (外观): lit while an entry is left. */
function hasEquipmentCopyRedDot() {
  return canEnter(getCopyTemplates().WAIGUAN_COPYID)
}

/** The copy for materials (材料): lit while a free entry is left. */
function hasMaterialCopyRedDot() {
  return countEntriesToday(getCopyTemplates().CAILIAO_COPYID) < FREE_MATERIAL_ENTRIES
}

/** Demon tower (妖塔): lit until the player has repeated his highest mission today and claimed the mission awards. */
function hasDemonTowerRedDot() {
  const { YAOTA_COPYID } = getCopyTemplates()
  const record = getCopyRecord(YAOTA_COPYID)
  if (!record || record.maxMission > record.todayMaxMission) return true
  const missionsDone = getCopyTemplates().getCopy(YAOTA_COPYID)?.countDone(record.todayMaxMission) ?? 0
  const claimedIds = gameData.copyInfo.getCopyInfo(YAOTA_COPYID).boxAcceptState
  return isAwardLeft(AwardType.demonTower, missionsDone, claimedIds)
}

/** Sky tower (通天塔): lit until the player has repeated his highest mission today. */
function hasSkyTowerRedDot() {
  const record = getCopyRecord(getCopyTemplates().TONGTIAN_COPYID)
  return !record || record.maxMission === 0 || record.maxMission > record.todayMaxMission
}

/** The guard copy (守护): lit while an entry is left. */
function hasGuardCopyRedDot() {
  return canEnter(getCopyTemplates().SHOUHU_COPYID)
}

/** The copies for couples and for sworn brothers: lit while the player has not yet entered one of his copies today. */
function hasBondCopyRedDot() {
  const { XIANYUAN_COPYID, JIEYI_COPYID } = getCopyTemplates()
  const { marryType, oathType } = gameData.selfPlayerInfo!
  const canEnterAsCouple = marryType > 0 && countEntriesToday(XIANYUAN_COPYID) === 0
  const canEnterAsBrothers = oathType > 0 && countEntriesToday(JIEYI_COPYID) === 0
  return canEnterAsCouple || canEnterAsBrothers
}

function isAwardLeft(awardType: number, reached: number, claimedIds: ReadonlySet<number>) {
  const awards: readonly AwardTemplateInfo[] =
    gameData.allTemplates.awardTemplateList.getTypeList(awardType) ?? []
  return awards.some(({ id, condition }) => Number(condition) <= reached && !claimedIds.has(id))
}

// ---- bosses

/** Respawn times of the personal bosses that the player has fought, in seconds of the server's clock. */
export function listBossRespawnTimes() {
  const { personBossCopyList } = gameData.bossItemList
  return getCopyTemplates()
    .WORLDBOSSPERSON_IDLIST.filter(copyId => personBossCopyList.includes(copyId))
    .flatMap(copyId => getCopyRecord(copyId)?.lastRevertTime ?? [])
}

/** Whether one of the player's personal bosses can be fought. */
export const checkPersonBoss: ReminderCheck = () => {
  if (!hasLevel(LevelType.bossLevel)) return undefined
  const now = gameData.serverTime.getSystemTimeSec()
  const respawnTimes = listBossRespawnTimes()
  const hasUnfoughtBoss = respawnTimes.length < PERSONAL_BOSS_COUNT
  return { personBossNum: hasUnfoughtBoss || respawnTimes.some(time => time <= now) }
}

/** Whether one of the divine generals (神将), who are bosses, is alive. */
export const checkShenjiangBoss: ReminderCheck = () => {
  if (!hasLevel(LevelType.bossLevel)) return undefined
  const now = gameData.serverTime.getSystemTimeSec()
  const { godBossList } = gameData.bossItemList
  const isAlive = (copyId: number) => (godBossList.get(copyId)?.time ?? 0) <= now
  return { shenjiangNum: getCopyTemplates().WORLDBOSSGOD_IDLIST.some(isAlive) }
}
