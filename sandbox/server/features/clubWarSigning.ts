import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { TimingActivityTemplateInfo } from '../../../src/data/templates/TimingActivityTemplateList'
import { ClubJob } from '../../../src/features/club/clubRecords'
import { jiazuSignReply } from '../../../src/features/events/eventMessages'
import { SIGNING_GRACE } from '../../../src/features/events/eventRules'
import { SignType } from '../../../src/features/events/JiazuWarInfo'
import { jiazuWarRankingRequest } from '../../../src/features/rank/RankMessageSender'
import { JiazuWarRanking } from '../../../src/features/rank/rankings'
import { RankJiazuWarItemInfo } from '../../../src/features/rank/rankRecords'
import { filled } from '../../../src/net/wire'
import { describeLeader } from '../clubLeaders'
import { type Club, clubOf, clubsOf, type Member } from '../clubs'
import { clubWarOf, type WarPlace } from '../clubWar'
import type { Playing } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'

const LEAST_ACTIVE = 5
const LEAST_FIGHT = 100_000

/** Officers sign their club up for tonight's war, and everybody sees how the last one ended. */
export default function addClubWarSigning(world: World) {
  const war = clubWarOf(world)
  world.day.follow(() => war.signed.clear())
  // Its officers may have been refused for too few members, or for too few who were there today.
  const tellOfficers = (club: Club | undefined) => {
    if (club && !war.signed.has(club)) for (const officer of club.officers) tell(officer)
  }
  clubsOf(world).joined.follow((_role, club) => tellOfficers(club))
  world.entered.follow(({ role }) => tellOfficers(clubOf(role)))
  world.register(ProtocolCodes.JIAZU_WAR_SIGNNUM, player => {
    if (player.isPlaying()) tell(player)
  })
  world.register(ProtocolCodes.JIAZU_WAR_SIGN, player => {
    if (!player.isPlaying()) return
    const club = clubOf(player.role)
    const refusal = findRefusal(player, club)
    if (refusal !== undefined || !club) return tell(player, refusal)
    war.signed.add(club)
    for (const member of club.players) tell(member)
  })
  world.answer(jiazuWarRankingRequest, (player, { page, count }) => {
    const own = war.ranking.findIndex(({ club }) => club === clubOf(player.role))
    const ranking = filled(JiazuWarRanking, {
      page,
      rows: count,
      selfScore: war.ranking[own]?.score ?? 0,
      selfRank: own + 1,
      ranks: war.ranking.map((place, i) => describe(place, i + 1)),
    })
    player.send(ProtocolCodes.JIAZU_WAR_SIGNRANK, out => ranking.writeTo(out))
  })
}

/** Why he cannot sign up was told once; whoever asks later can try again. */
function tell(player: Playing, refusal?: number) {
  const club = clubOf(player.role)
  const isSigned = club && clubWarOf(player.role.world).signed.has(club)
  const state = club ? (isSigned ? SignType.signed : SignType.none) : SignType.noClub
  player.post(jiazuSignReply, { signType: refusal ?? state })
}

function findRefusal({ role }: Playing, club: Club | undefined) {
  const { world, self } = role
  if (!club) return SignType.noClub
  if (self.clubJob === ClubJob.member || !isOpen(world)) return SignType.closed
  if (countActive(club) < LEAST_ACTIVE) return SignType.tooFew
  return club.fight < LEAST_FIGHT ? SignType.tooWeak : undefined
}

/** Those who are there, who were today, or who exist only in its list: nobody ever sees them come. */
function countActive({ world, members }: Club) {
  const today = world.calendar.midnight()
  const isActive = ({ person: { id }, seenAt }: Member) =>
    !world.roles.has(id) || world.findHero(id) || seenAt >= today
  return members.filter(isActive).length
}

function isOpen({ calendar, clock }: World) {
  const { day, startTime, endTime } = rowsOf(TimingActivityTemplateInfo).find(
    ({ templateId }) => templateId === TimedEvent.clubWarSigning,
  )!
  const now = clock.seconds - calendar.midnight()
  return day.includes(calendar.weekDay()) && now >= startTime && now <= endTime + SIGNING_GRACE
}

function describe({ club, score, fighters }: WarPlace, rank: number) {
  return filled(RankJiazuWarItemInfo, {
    rank,
    fight: club.fight,
    score,
    playerNum: fighters,
    clubName: club.name,
    ...describeLeader(club),
  })
}
