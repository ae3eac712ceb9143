import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { getAtlasFight, getAtlasStars, getFashionFight } from '../../../src/features/player/bonuses'
import { rankingRequest } from '../../../src/features/rank/RankMessageSender'
import { CommonRanking, RankType } from '../../../src/features/rank/rankings'
import { RankItemInfo } from '../../../src/features/rank/rankRecords'
import { filled } from '../../../src/net/wire'
import { describeAdvance, findStage } from '../advance'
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

const HOUR = 3600
/** Rankings change at ten minutes to each hour. */
const RENEWAL_TIME = 50 * 60

const COMPANIONS: Readonly<Record<number, number>> = {
  [RankType.rider]: CommonStaticType.style_Horse,
  [RankType.pet]: CommonStaticType.style_Pet,
  [RankType.wing]: CommonStaticType.style_Wind,
  [RankType.footPrint]: CommonStaticType.style_Foot,
  [RankType.fabao]: CommonStaticType.style_FaBao,
  [RankType.zhenLing]: CommonStaticType.style_ZhengLing,
  [RankType.shenJiang]: CommonStaticType.style_ShenJian,
}

for (const [type, style] of Object.entries(COMPANIONS)) {
  rankedBy[Number(type)] = role => (starsOf(role).has(style) ? describeAdvance(role, style).fight : 0)
}

rankedBy[RankType.fashion] = role =>
  Object.values(describeFashions(role)).reduce((sum, fight) => sum + fight, 0)
rankedBy[RankType.check] = role => getAtlasFight(clientTables, starLookupOf(role))

const rankingsOf = perOwner(
  (_world: World) => new Map<number, { edition: number; rows: readonly RankItemInfo[] }>(),
)

/** The latest ranking. It is only computed when it is asked for. */
export function getRanking(world: World, type: number) {
  const drawn = rankingsOf(world)
  const edition = Math.floor((world.clock.seconds - RENEWAL_TIME) / HOUR)
  const known = drawn.get(type)
  if (known?.edition === edition) return known.rows
  const rows =
    type === RankType.club
      ? clubsOf(world).list().map(makeClubRow)
      : listRanking(world, type).map((role, i) => makeRow(role, type, i + 1))
  drawn.set(type, { edition, rows })
  return rows
}

/** The lists in the ranking window. */
export default function addRankings(world: World) {
  world.answer(rankingRequest, (player, { type, page, count }) => {
    const { role } = player
    const rows = getRanking(world, type)
    const first = Math.max(0, page - 1) * count
    const ownId = type === RankType.club ? role.self.clubId : role.id
    const ranking = filled(CommonRanking, {
      type,
      selfRank: rows.findIndex(({ userId }) => userId === ownId) + 1,
      totalPage: Math.ceil(rows.length / Math.max(1, count)),
      ranks: rows.slice(first, first + count),
    })
    player.send(ProtocolCodes.COMMONRANK_INFO, out => ranking.writeTo(out))
  })
}

/** `userId` and `level` are those of the club, not of a player. */
function makeClubRow(club: Club, index: number) {
  const { id, name, combatPower: fight, level, members } = club
  const { nick, career, styles } = describeLeader(club)
  return filled(RankItemInfo, {
    userId: id,
    rank: index + 1,
    level,
    serverId: HOME_SERVER,
    otherStage: members.length,
    otherFight: fight,
    userName: nick,
    clubName: name,
    career,
    styles,
  })
}

function makeRow(role: Role, type: number, place: number) {
  const { self } = role
  const style = COMPANIONS[type]
  return filled(RankItemInfo, {
    userId: role.id,
    rank: place,
    level: self.level,
    career: self.career,
    fightValue: self.combat,
    serverId: self.serverId,
    vipLevel: self.vipLevel,
    userName: self.nick,
    clubName: self.clubName,
    xianWei: self.xianwei,
    styles: { ...self.styles },
    ...(style ? describeCompanion(role, style) : {}),
    ...(type === RankType.fashion ? describeFashions(role) : {}),
    ...(type === RankType.check ? describeAtlas(role) : {}),
  })
}

/** Combat power from each type of fashion, in the fields in which the client expects it. */
function describeFashions(role: Role) {
  const fightOf = (type: number) => getFashionFight(clientTables, type, starLookupOf(role))
  return {
    otherFight: fightOf(CommonStaticType.style_fashion_horse),
    otherStage: fightOf(CommonStaticType.style_fashion_pet),
    xianWei: fightOf(CommonStaticType.style_fashion_wing),
    fightValue: fightOf(CommonStaticType.style_fashion_cloth),
  }
}

function describeAtlas(role: Role) {
  const stars = starLookupOf(role)
  return { otherStage: getAtlasStars(clientTables, stars), fightValue: getAtlasFight(clientTables, stars) }
}

function describeCompanion(role: Role, style: number) {
  const { starCount, fight } = describeAdvance(role, style)
  return { petName: findStage(style, starCount)?.name ?? '', otherStage: starCount, otherFight: fight }
}
