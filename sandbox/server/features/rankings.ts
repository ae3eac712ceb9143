import { CommonStaticType } from '../../../src/data/CommonStaticType'
import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { AdvanceTypeTemplate } from '../../../src/data/templates/AdvanceTemplateList'
import { ClubJob } from '../../../src/features/club/clubRecords'
import { getAtlasFight, getAtlasStars, getFashionFight } from '../../../src/features/player/gains'
import { rankingRequest } from '../../../src/features/shop/RankMessageSender'
import { CommonRanking, RankType } from '../../../src/features/shop/rankings'
import { RankItemInfo } from '../../../src/features/shop/rankRecords'
import { filled } from '../../../src/net/wire'
import { fightOf } from '../../content/properties'
import { clientTables } from '../clientTables'
import { type Club, clubOf, clubsOf } from '../clubs'
import { HOME_SERVER } from '../gameServers'
import type { Role } from '../Role'
import { rank, rankedBy } from '../rankings'
import { rowsOf } from '../rows'
import { starsOf } from '../stars'
import type { World } from '../World'
import { starOf } from '../wardrobe'

const HOUR = 3600
/** Rankings are drawn up anew at ten minutes to each hour. */
const DRAWN_AT = 50 * 60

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
  rankedBy[Number(type)] ??= role => countStars(role, style)
}

/** The leader stands for his club. */
rankedBy[RankType.club] = role => (role.self.clubJob === ClubJob.leader ? (clubOf(role)?.fight ?? 0) : 0)
rankedBy[RankType.fashion] = role =>
  Object.values(describeFashions(role)).reduce((sum, fight) => sum + fight, 0)
rankedBy[RankType.check] = role => getAtlasFight(clientTables, starOf(role))

/** The lists of the rank window. */
export default function addRankings(world: World) {
  const drawn = new Map<number, { edition: number; roles: readonly Role[]; rows: readonly RankItemInfo[] }>()
  const draw = (type: number) => {
    const edition = Math.floor((world.clock.seconds - DRAWN_AT) / HOUR)
    const known = drawn.get(type)
    if (known?.edition === edition) return known
    const roles = rank(world, type)
    const rows =
      type === RankType.club
        ? clubsOf(world).list().map(makeClubRow)
        : roles.map((role, i) => makeRow(role, type, i + 1))
    const made = { edition, roles, rows }
    drawn.set(type, made)
    return made
  }
  world.answer(rankingRequest, (player, { type, page, count }) => {
    const { roles, rows } = draw(type)
    const first = Math.max(0, page - 1) * count
    const ranking = filled(CommonRanking, {
      type,
      selfRank:
        type === RankType.club
          ? rows.findIndex(({ userId }) => userId === player.role.self.clubId) + 1
          : roles.indexOf(player.role) + 1,
      totalPage: Math.ceil(rows.length / Math.max(1, count)),
      ranks: rows.slice(first, first + count),
    })
    player.send(ProtocolCodes.COMMONRANK_INFO, out => ranking.writeTo(out))
  })
}

/** Its row names the club in place of a player. */
function makeClubRow({ id, name, fight, level, members, master }: Club, index: number) {
  return filled(RankItemInfo, {
    userId: id,
    rank: index + 1,
    level,
    serverId: HOME_SERVER,
    otherStage: members.length,
    otherFight: fight,
    userName: master.person.self.nick,
    clubName: name,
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

/** What the looks of each type are worth, in the fields where the client reads them. */
function describeFashions(role: Role) {
  const fightOf = (type: number) => getFashionFight(clientTables, type, starOf(role))
  return {
    otherFight: fightOf(CommonStaticType.style_fashion_horse),
    otherStage: fightOf(CommonStaticType.style_fashion_pet),
    xianWei: fightOf(CommonStaticType.style_fashion_wing),
    fightValue: fightOf(CommonStaticType.style_fashion_cloth),
  }
}

function describeAtlas(role: Role) {
  const stars = starOf(role)
  return { otherStage: getAtlasStars(clientTables, stars), fightValue: getAtlasFight(clientTables, stars) }
}

function describeCompanion(role: Role, style: number) {
  const stars = countStars(role, style)
  const stages = rowsOf(AdvanceTypeTemplate).find(({ type }) => type === style)?.stages ?? []
  const stage = stages.find(({ stars: list }) => list.some(({ starIndex }) => starIndex === stars))
  const gains = stage?.getStarInfo(stars)?.baseAttrs ?? []
  return { petName: stage?.name ?? '', otherStage: stars, otherFight: fightOf(gains) }
}

function countStars(role: Role, style: number) {
  return starsOf(role).get(style) ?? 0
}
