import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import {
  getAtlasCombatPower,
  getAtlasStars,
  getFashionCombatPower,
} from '../../../src/features/player/bonuses'
import { rankingRequest } from '../../../src/features/rank/RankMessageSender'
import { CommonRanking, RankType } from '../../../src/features/rank/rankings'
import { RankItemInfo } from '../../../src/features/rank/rankRecords'
import { filled } from '../../../src/net/wire'
import { describeAdvance, findStage } from '../advance'
import { HOUR } from '../Clock'
import { clientTables } from '../clientTables'
import { describeLeader } from '../clubLeaders'
import { type Club, clubsOf } from '../clubs'
import { HOME_SERVER } from '../gameServers'
import { perOwner } from '../perOwner'
import type { Role } from '../Role'
import { listRanking, rankedBy } from '../rankings'
import { starsOf } from '../stars'
import type { World } from '../World'
import { starLookupOf } from '../wardrobe'

/** Rankings change at ten minutes to each hour. */
const UPDATE_SECOND_OF_HOUR = 50 * 60

/** For each ranking of companions: the companion whose combat power is compared. */
const companionByRanking: Readonly<Record<number, number>> = {
  [RankType.rider]: CommonStaticType.style_Horse,
  [RankType.pet]: CommonStaticType.style_Pet,
  [RankType.wing]: CommonStaticType.style_Wind,
  [RankType.footPrint]: CommonStaticType.style_Foot,
  [RankType.fabao]: CommonStaticType.style_FaBao,
  [RankType.zhenLing]: CommonStaticType.style_ZhengLing,
  [RankType.shenJiang]: CommonStaticType.style_ShenJian,
}

// The values by which `listRanking` sorts the roles in each ranking
for (const [type, companion] of Object.entries(companionByRanking)) {
  rankedBy[Number(type)] = role => (starsOf(role).has(companion) ? describeAdvance(role, companion).fight : 0)
}
rankedBy[RankType.fashion] = role =>
  Object.values(describeFashions(role)).reduce((sum, fight) => sum + fight, 0)
rankedBy[RankType.check] = role => getAtlasCombatPower(clientTables, starLookupOf(role))

interface Ranking {
  /** The number of the hour for which the ranking is valid. It begins ten minutes before the full hour. */
  hour: number
  rows: readonly RankItemInfo[]
}

const rankingsOf = perOwner((_world: World) => new Map<number, Ranking>())

/** The lists in the ranking window. */
export default function addRankings(world: World) {
  world.answer(rankingRequest, (player, { type, page, count }) => {
    const { role } = player
    const rows = getRanking(world, type)
    const firstIndex = Math.max(0, page - 1) * count
    const ownId = type === RankType.club ? role.self.clubId : role.id
    const ranking = filled(CommonRanking, {
      type,
      selfRank: rows.findIndex(({ userId }) => userId === ownId) + 1,
      totalPage: Math.ceil(rows.length / Math.max(1, count)),
      ranks: rows.slice(firstIndex, firstIndex + count),
    })
    player.send(ProtocolCodes.COMMONRANK_INFO, out => ranking.writeTo(out))
  })
}

/** The present ranking. It is only computed when it is asked for, and then stays the same until the next update. */
export function getRanking(world: World, type: number) {
  const rankings = rankingsOf(world)
  const hour = Math.floor((world.clock.seconds - UPDATE_SECOND_OF_HOUR) / HOUR)
  const known = rankings.get(type)
  if (known?.hour === hour) return known.rows
  const rows = type === RankType.club ? rankClubs(world) : rankRoles(world, type)
  rankings.set(type, { hour, rows })
  return rows
}

function rankClubs(world: World) {
  return clubsOf(world)
    .list()
    .map((club, i) => makeClubRow(club, i + 1))
}

function rankRoles(world: World, type: number) {
  return listRanking(world, type).map((role, i) => makeRoleRow(role, type, i + 1))
}

/** `userId` and `level` are those of the club, not of a player. */
function makeClubRow(club: Club, rank: number) {
  const { id, name, combatPower, level, members } = club
  const { nick, career, styles } = describeLeader(club)
  return filled(RankItemInfo, {
    userId: id,
    rank,
    level,
    serverId: HOME_SERVER,
    otherStage: members.length,
    otherFight: combatPower,
    userName: nick,
    clubName: name,
    career,
    styles,
  })
}

function makeRoleRow(role: Role, type: number, rank: number) {
  const { self } = role
  return filled(RankItemInfo, {
    userId: role.id,
    rank,
    level: self.level,
    career: self.career,
    fightValue: self.combat,
    serverId: self.serverId,
    vipLevel: self.vipLevel,
    userName: self.nick,
    clubName: self.clubName,
    xianWei: self.xianwei,
    styles: { ...self.styles },
    ...describeRankedValues(role, type),
  })
}

/** The values that only this type of ranking shows. Some of them replace the character's own. */
function describeRankedValues(role: Role, type: number): Partial<RankItemInfo> {
  if (type === RankType.fashion) return describeFashions(role)
  if (type === RankType.check) return describeAtlas(role)
  const companion = companionByRanking[type]
  return companion ? describeCompanion(role, companion) : {}
}

/** Combat power from each type of fashion, in the fields in which the client expects it. */
function describeFashions(role: Role) {
  const fightOf = (type: number) => getFashionCombatPower(clientTables, type, starLookupOf(role))
  return {
    otherFight: fightOf(CommonStaticType.style_fashion_horse),
    otherStage: fightOf(CommonStaticType.style_fashion_pet),
    xianWei: fightOf(CommonStaticType.style_fashion_wing),
    fightValue: fightOf(CommonStaticType.style_fashion_cloth),
  }
}

function describeAtlas(role: Role) {
  const stars = starLookupOf(role)
  return {
    otherStage: getAtlasStars(clientTables, stars),
    fightValue: getAtlasCombatPower(clientTables, stars),
  }
}

function describeCompanion(role: Role, companion: number) {
  const { starCount, fight } = describeAdvance(role, companion)
  return { petName: findStage(companion, starCount)?.name ?? '', otherStage: starCount, otherFight: fight }
}
