import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { ResetType } from '../../../src/data/templates/CopyTemplateList'
import { CopySweepInfo, SweepItem } from '../../../src/features/copy/CopySweepInfo'
import * as messages from '../../../src/features/copy/copyMessages'
import { SWEEP_PRICE } from '../../../src/features/copy/copyRules'
import { copyRankingRequest } from '../../../src/features/rank/RankMessageSender'
import { YaotaRanking } from '../../../src/features/rank/rankings'
import { CopyBazhuInfo } from '../../../src/features/rank/rankRecords'
import { filled } from '../../../src/net/wire'
import { copies } from '../../content/copies'
import { deliver, pay, trade } from '../goods'
import type { Gift } from '../Inventory'
import type { ActivePlayer } from '../Player'
import type { World } from '../World'
import { CopyInstance } from '../world/CopyInstance'
import { AwardType, awardsFor, findAwardById, listAwards, sumUp } from './copies/awards'
import { type CopyBook, copyBookOf, findCopy, idAfter } from './copies/CopyBook'
import { enterCopy } from './copies/enter'
import { showResultsOutside } from './copies/Trial'
import {
  sendCopyProgress,
  sendEntries,
  sendPersonalBosses,
  sendResets,
  sendStarsAndBoxes,
} from './copies/updates'

const { XIUXIAN_COPYID: ROAD, YAOTA_COPYID: DEMON_TOWER, TONGTIAN_COPYID: SKY_TOWER } = copies
const ALL_STARS = 3

/** Everyday copies, those of the story, and bosses for a single player. */
const soloCopies = [
  ROAD,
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
    for (const role of world.roles.values()) copyBookOf(role).beginDay()
  })
  world.veteransCreated.listen(crane => {
    const old = copyBookOf(crane)
    for (const { id } of findCopy(ROAD).missions.slice(0, 24)) old.stars.set(id, ALL_STARS)
    old.setDone(ROAD, 24)
    for (const { id, condition } of listAwards(AwardType.road))
      if (Number(condition) < 60) old.noteOpened(ROAD, id)
    old.setDone(DEMON_TOWER, 40)
    old.setDone(SKY_TOWER, findCopy(SKY_TOWER).missions.length)
    // Today he has not climbed yet.
    old.get(DEMON_TOWER).todayMaxMission = 0
  })

  world.whenEntering(soloCopies, enterCopy)
  world.answer(messages.copyCountsRequest, (player, { copyIds }) => sendCopyProgress(player, copyIds))
  world.answer(messages.copyAwardsRequest, sendStarsAndBoxes)
  world.answer(messages.takeCopyAwardRequest, (player, { copyId, awardId }) => {
    openBox(player, copyId, awardId)
    sendStarsAndBoxes(player)
  })
  world.answer(messages.sweepCopyRequest, (player, { copyId, mission }) => {
    if (copyId === ROAD) sweepRoad(player, mission - 1)
    if (copyId === DEMON_TOWER) sweepTower(player)
  })
  world.answer(messages.resetCopyRequest, (player, { type }) => {
    if (type === ResetType.tongtian) resetSkyTower(player)
  })
  world.answer(copyRankingRequest, sendTowerRanking)
  world.register(ProtocolCodes.COPY_RESTINFO, player => {
    if (player.isPlaying()) sendResets(player)
  })

  for (const [code, sendProgress] of [
    [ProtocolCodes.COPY_TIMEUPDATE, 'sendTime'],
    [ProtocolCodes.COPY_MONSTERUPDATE, 'sendMonsterCounts'],
    [ProtocolCodes.COPY_SHOWHU_UPDATE, 'sendWaves'],
  ] as const) {
    zones.register(code, (_hero, zone, _input, player) => {
      if (zone instanceof CopyInstance) zone[sendProgress](player)
    })
  }
}

function openBox(player: ActivePlayer, copyId: number, awardId: number) {
  const book = copyBookOf(player.role)
  const row = findAwardById(awardId)
  if (!row || countProgress(book, copyId, row.type) < Number(row.condition))
    return player.tip('尚未达到领取条件')
  if (book.opened.get(copyId)?.has(awardId)) return player.tip('奖励已领取')
  if (trade(player, {}, row.awardList)) book.noteOpened(copyId, awardId)
}

/**
 * What opens boxes: stars on the road of cultivation, and levels that were won today in the demon tower. It is -1 where
 * boxes of this type do not exist.
 */
function countProgress(book: CopyBook, copyId: number, boxType: number) {
  if (copyId === ROAD && boxType === AwardType.road)
    return [...book.stars.values()].reduce((sum, count) => sum + count, 0)
  if (copyId === DEMON_TOWER && boxType === AwardType.demonTower)
    return book.countDone(DEMON_TOWER, 'todayMaxMission')
  return -1
}

/** A mission that was won with all stars can be won again without a fight. */
function sweepRoad(player: ActivePlayer, index: number) {
  const { role } = player
  const book = copyBookOf(role)
  const mission = findCopy(ROAD).missions[index]
  if (!mission || book.stars.get(mission.id) !== ALL_STARS) player.tip('只能扫荡已通关关卡')
  else if (book.countLeft(ROAD) <= 0) player.tip('副本次数不足')
  else {
    book.addEntry(ROAD)
    tellSweep(player, ROAD, mission.id, awardsFor(role, ROAD, mission))
  }
  sendEntries(player, ROAD)
}

/** A climb goes on from the level at which it began, so the tower can neither be swept nor reset meanwhile. */
const isClimbing = ({ hero }: ActivePlayer, tower: number) => hero.assignedZone?.copyId === tower

/** Wins all levels between today's and the highest one that the player has ever reached. */
function sweepTower(player: ActivePlayer) {
  const { role } = player
  const book = copyBookOf(role)
  const today = book.countDone(DEMON_TOWER, 'todayMaxMission')
  const best = book.countDone(DEMON_TOWER, 'maxMission')
  const levels = findCopy(DEMON_TOWER).missions.slice(today, best)
  if (isClimbing(player, DEMON_TOWER)) player.tip('请先离开副本')
  else if (levels.length === 0) player.tip('没有可扫荡的关卡')
  else if (pay(player, { anyDiamonds: SWEEP_PRICE })) {
    book.setDone(DEMON_TOWER, best)
    const gains = levels.flatMap(mission => awardsFor(role, DEMON_TOWER, mission))
    tellSweep(player, DEMON_TOWER, levels.at(-1)!.id, sumUp(gains))
  }
  sendCopyProgress(player, [DEMON_TOWER])
}

function tellSweep(player: ActivePlayer, copyId: number, missionId: number, gains: readonly Gift[]) {
  deliver(player.role, gains, { title: '扫荡奖励', text: '背包已满，扫荡奖励随信附上。' })
  player.role.world.deedDone.emit(player, 'copy', copyId, 1)
  const itemList = gains.map(([templateId, count]) => filled(SweepItem, { templateId, count }))
  const sweep = filled(CopySweepInfo, { copyId, missionId, itemList })
  player.send(ProtocolCodes.COPY_SWEEP_COMPLATE, out => sweep.writeTo(out))
}

function resetSkyTower(player: ActivePlayer) {
  const book = copyBookOf(player.role)
  const price = copies.TONGTIAN_RESETCOST[book.skyResets] ?? 0
  if (isClimbing(player, SKY_TOWER)) player.tip('请先离开副本')
  else if (book.skyResets <= 0 || book.get(SKY_TOWER).todayMaxMission === 0) player.tip('现在无法重置')
  else if (pay(player, { anyDiamonds: price })) {
    book.skyResets--
    book.get(SKY_TOWER).todayMaxMission = 0
  }
  sendResets(player)
  sendCopyProgress(player, [SKY_TOWER])
}

/** The best role in the demon tower, and the player's own rank. */
function sendTowerRanking(player: ActivePlayer) {
  const { role } = player
  const height = (each: typeof role) => copyBookOf(each).countDone(DEMON_TOWER, 'maxMission')
  const climbers = [...role.world.roles.values()]
    .filter(each => height(each) > 0)
    .sort((one, other) => height(other) - height(one))
  const [first] = climbers
  const describe = ({ self: { nick, career, combat, styles } }: typeof role) =>
    filled(CopyBazhuInfo, {
      nick,
      career,
      combat,
      styles,
      // The last level that he has won.
      record: idAfter(DEMON_TOWER, height(first!) - 1),
    })
  const ranking = filled(YaotaRanking, {
    selfRank: climbers.indexOf(role) + 1,
    bazhu: first ? [describe(first)] : [],
  })
  player.send(ProtocolCodes.COPYRANK_BAZHU, out => ranking.writeTo(out))
}
