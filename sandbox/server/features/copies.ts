import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AwardType } from '../../../src/data/templates/AwardTemplateList'
import { ResettableCopy } from '../../../src/data/templates/CopyTemplateList'
import { CopySweepInfo, SweepItem } from '../../../src/features/copy/CopySweepInfo'
import * as messages from '../../../src/features/copy/copyMessages'
import { DEMON_TOWER_SWEEP_PRICE } from '../../../src/features/copy/copyRules'
import { copyRankingRequest } from '../../../src/features/rank/RankMessageSender'
import { YaotaRanking } from '../../../src/features/rank/rankings'
import { CopyBazhuInfo } from '../../../src/features/rank/rankRecords'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { deliver, give, pay, sumUp } from '../goods'
import type { Gift } from '../Inventory'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import { CopyInstance } from '../world/CopyInstance'
import { awardsFor, findAwardById, listAwards } from './copies/awards'
import { type CopyBook, copyBookOf, findCopy, missionIdAt } from './copies/CopyBook'
import { enterCopy } from './copies/enter'
import { showResultsOutside } from './copies/Trial'
import { mailUnopenedTowerBoxes } from './copies/towerBoxes'
import {
  sendCopyProgress,
  sendEntries,
  sendPersonalBosses,
  sendResets,
  sendStarsAndBoxes,
} from './copies/updates'

const { XIUXIAN_COPYID: CULTIVATION_COPY, YAOTA_COPYID: DEMON_TOWER, TONGTIAN_COPYID: SKY_TOWER } = copies
const MAX_MISSION_STARS = 3

/** Copies for a single player: everyday copies, those of the story, and those with a boss. */
const soloCopies = [
  CULTIVATION_COPY,
  DEMON_TOWER,
  SKY_TOWER,
  copies.WAIGUAN_COPYID,
  copies.CAILIAO_COPYID,
  copies.SHOUHU_COPYID,
  copies.XIANYUAN_COPYID,
  copies.JIEYI_COPYID,
  ...copies.NEWLY_COPYIDLIST,
  ...copies.WORLDBOSSPERSON_IDLIST,
  ...copies.WORLDBOSSGOD_IDLIST,
]

/** Copies for single players: entries, progress, boxes, sweeps and resets. */
export default function addCopies(world: World) {
  const { loginData, zones } = world
  showResultsOutside(world)
  loginData.addDaily('COPY_INFO_UPDATE', sendCopyProgress)
  loginData.addDaily('COPY_RESTINFO', sendResets)
  loginData.addDaily('COPY_STARCOUNT', sendStarsAndBoxes)
  loginData.addDaily('COPY_PERSONBOSS_INFO', sendPersonalBosses)
  world.dayBegan.listen(() => {
    for (const role of world.roles.values()) {
      mailUnopenedTowerBoxes(role)
      copyBookOf(role).beginDay()
    }
  })
  world.veteransCreated.listen(addVeteranProgress)

  world.whenEntering(soloCopies, enterCopy)
  world.answer(messages.copyProgressRequest, (player, { copyIds }) => sendCopyProgress(player, copyIds))
  world.answer(messages.copyAwardsRequest, sendStarsAndBoxes)
  world.answer(messages.takeCopyAwardRequest, (player, { copyId, awardId }) => {
    openBox(player, copyId, awardId)
    sendStarsAndBoxes(player)
  })
  world.answer(messages.sweepCopyRequest, (player, { copyId, mission }) => {
    if (copyId === CULTIVATION_COPY) sweepCultivationCopy(player, mission - 1)
    if (copyId === DEMON_TOWER) sweepTower(player)
  })
  world.answer(messages.resetCopyRequest, (player, { type }) => {
    if (type === ResettableCopy.skyTower) resetSkyTower(player)
  })
  world.answer(copyRankingRequest, sendTowerRanking)
  world.answerCode(ProtocolCodes.COPY_RESTINFO, sendResets)

  const answerInCopies = (code: number, send: (copy: CopyInstance, player: ActivePlayer) => void) =>
    zones.register(code, (_hero, zone, _input, player) => {
      if (zone instanceof CopyInstance) send(zone, player)
    })
  answerInCopies(ProtocolCodes.COPY_TIMEUPDATE, (copy, player) => copy.sendTime(player))
  answerInCopies(ProtocolCodes.COPY_MONSTERUPDATE, (copy, player) => copy.sendMonsterCounts(player))
  answerInCopies(ProtocolCodes.COPY_SHOWHU_UPDATE, (copy, player) => copy.sendWaveProgress(player))
}

/** The veteran has won much, but has not climbed the demon tower today. */
function addVeteranProgress(veteran: Role) {
  const book = copyBookOf(veteran)
  const wonMissions = findCopy(CULTIVATION_COPY).missions.slice(0, 24)
  for (const { id } of wonMissions) book.stars.set(id, MAX_MISSION_STARS)
  book.setWonMissions(CULTIVATION_COPY, wonMissions.length)
  for (const { id, condition } of listAwards(AwardType.cultivation)) {
    if (Number(condition) < 60) book.markBoxOpened(CULTIVATION_COPY, id)
  }
  book.setWonMissions(DEMON_TOWER, 40, { isOfToday: false })
  book.setWonMissions(SKY_TOWER, findCopy(SKY_TOWER).missions.length)
}

function openBox(player: ActivePlayer, copyId: number, awardId: number) {
  const book = copyBookOf(player.role)
  const row = findAwardById(awardId)
  const isReached = row && countProgress(book, copyId, row.type) >= Number(row.condition)
  if (!isReached) return player.tip('尚未达到领取条件')
  if (book.openedBoxes.get(copyId)?.has(awardId)) return player.tip('奖励已领取')
  if (give(player, row.awardList)) book.markBoxOpened(copyId, awardId)
}

/**
 * How far the player is on the way to the boxes of a copy: his stars in the cultivation copy, or the levels that he
 * has won today in the demon tower. -1 if the copy has no such boxes.
 */
function countProgress(book: CopyBook, copyId: number, boxType: number) {
  const isStarBox = copyId === CULTIVATION_COPY && boxType === AwardType.cultivation
  if (isStarBox) return [...book.stars.values()].reduce((sum, count) => sum + count, 0)
  const isTowerBox = copyId === DEMON_TOWER && boxType === AwardType.demonTower
  return isTowerBox ? book.countDoneToday(DEMON_TOWER) : -1
}

/** A mission that was won with all stars can be won again without a fight. */
function sweepCultivationCopy(player: ActivePlayer, missionIndex: number) {
  const { role } = player
  const book = copyBookOf(role)
  const mission = findCopy(CULTIVATION_COPY).missions[missionIndex]
  if (!mission || book.stars.get(mission.id) !== MAX_MISSION_STARS) player.tip('只能扫荡已通关关卡')
  else if (book.countLeft(CULTIVATION_COPY) <= 0) player.tip('副本次数不足')
  else {
    book.addEntry(CULTIVATION_COPY)
    rewardSweep(player, CULTIVATION_COPY, mission.id, awardsFor(role, CULTIVATION_COPY, mission))
  }
  sendEntries(player, CULTIVATION_COPY)
}

/**
 * Whether the player is in this tower. Meanwhile it cannot be swept or reset, since his climb counts its levels from
 * the one at which he entered.
 */
const isClimbing = ({ hero }: ActivePlayer, tower: number) => hero.assignedZone?.copyId === tower

/** The player wins all levels again, without a fight, that he has won on earlier days but not today. */
function sweepTower(player: ActivePlayer) {
  const { role } = player
  const book = copyBookOf(role)
  const today = book.countDoneToday(DEMON_TOWER)
  const best = book.countDoneEver(DEMON_TOWER)
  const levels = findCopy(DEMON_TOWER).missions.slice(today, best)
  if (isClimbing(player, DEMON_TOWER)) player.tip('请先离开副本')
  else if (levels.length === 0) player.tip('没有可扫荡的关卡')
  else if (pay(player, { anyDiamonds: DEMON_TOWER_SWEEP_PRICE })) {
    book.setWonMissions(DEMON_TOWER, best)
    const gains = levels.flatMap(mission => awardsFor(role, DEMON_TOWER, mission))
    rewardSweep(player, DEMON_TOWER, levels.at(-1)!.id, sumUp(gains))
  }
  sendCopyProgress(player, [DEMON_TOWER])
}

function rewardSweep(player: ActivePlayer, copyId: number, missionId: number, gains: readonly Gift[]) {
  deliver(player.role, gains, { title: '扫荡奖励', text: '背包已满，扫荡奖励随信附上。' })
  player.role.world.actionDone.emit(player, 'copy', copyId, 1)
  const itemList = gains.map(([templateId, count]) => filled(SweepItem, { templateId, count }))
  const sweep = filled(CopySweepInfo, { copyId, missionId, itemList })
  player.send(ProtocolCodes.COPY_SWEEP_COMPLATE, out => sweep.writeTo(out))
}

function resetSkyTower(player: ActivePlayer) {
  const book = copyBookOf(player.role)
  const price = copies.TONGTIAN_RESETCOST[book.skyTowerResetsLeft] ?? 0
  if (isClimbing(player, SKY_TOWER)) player.tip('请先离开副本')
  else if (book.skyTowerResetsLeft <= 0 || book.get(SKY_TOWER).todayMaxMission === 0)
    player.tip('现在无法重置')
  else if (pay(player, { anyDiamonds: price })) {
    book.skyTowerResetsLeft--
    book.get(SKY_TOWER).todayMaxMission = 0
  }
  sendResets(player)
  sendCopyProgress(player, [SKY_TOWER])
}

/** Sends who has climbed highest in the demon tower, and the player's own rank. */
function sendTowerRanking(player: ActivePlayer) {
  const { role } = player
  const climbers = [...role.world.roles.values()]
    .filter(each => countTowerLevels(each) > 0)
    .sort((one, other) => countTowerLevels(other) - countTowerLevels(one))
  const ranking = filled(YaotaRanking, {
    selfRank: climbers.indexOf(role) + 1,
    bazhu: climbers.slice(0, 1).map(describeClimber),
  })
  player.send(ProtocolCodes.COPYRANK_BAZHU, out => ranking.writeTo(out))
}

function describeClimber(role: Role) {
  const { nick, career, combat, styles } = role.self
  const lastWonLevel = missionIdAt(DEMON_TOWER, countTowerLevels(role) - 1)
  return filled(CopyBazhuInfo, { nick, career, combat, styles, record: lastWonLevel })
}

const countTowerLevels = (role: Role) => copyBookOf(role).countDoneEver(DEMON_TOWER)
