import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import { TimedEvent } from '../../../src/data/TimedEvent'
import { TimingActivityTemplateInfo } from '../../../src/data/templates/TimingActivityTemplateList'
import { ClubJob } from '../../../src/features/club/clubRecords'
import { clubWarSigningReply } from '../../../src/features/events/eventMessages'
import { SIGN_UP_GRACE_SECONDS } from '../../../src/features/events/eventRules'
import { SignType } from '../../../src/features/events/JiazuWarInfo'
import { jiazuWarRankingRequest } from '../../../src/features/rank/RankMessageSender'
import { JiazuWarRanking } from '../../../src/features/rank/rankings'
import { RankJiazuWarItemInfo } from '../../../src/features/rank/rankRecords'
import { filled } from '../../../src/net/wire'
import { describeLeader } from '../clubLeaders'
import { type Club, clubOf, clubsOf, type Member } from '../clubs'
import { clubWarRecordsOf, type WarResult } from '../clubWarRecords'
import type { ActivePlayer } from '../Player'
import { rowsOf } from '../rows'
import type { World } from '../World'

const MIN_ACTIVE_MEMBERS = 5
const MIN_CLUB_COMBAT_POWER = 100_000

/** Officers sign their club up for tonight's war, and everybody sees the ranking of the last one. */
export default function addClubWarSigning(world: World) {
  world.dayBegan.listen(() => clubWarRecordsOf(world).signedUpClubs.clear())
  // A club that had too few members, or too few who were online today, may now be able to sign up.
  clubsOf(world).memberJoined.listen((_role, club) => sendSignStateToOfficers(club))
  world.playerEntered.listen(({ role }) => sendSignStateToOfficers(clubOf(role)))
  world.answerCode(ProtocolCodes.JIAZU_WAR_SIGNNUM, player => sendSignState(player))
  world.answerCode(ProtocolCodes.JIAZU_WAR_SIGN, signClubUp)
  world.answer(jiazuWarRankingRequest, sendLastRanking)
  world.eventStateChanged.listen(({ row }, state) => {
    if (row.templateId !== TimedEvent.clubWarSigning || state !== 'over') return
    for (const player of world.activePlayers()) if (clubOf(player.role)) sendSignState(player)
  })
}

/**
 * Whether the club can fight tonight. If no player has signed it up in time, a leader who is a bot does, so that members
 * who come online later can fight, too.
 */
export function isSignedUp(club: Club) {
  if (clubWarRecordsOf(club.world).signedUpClubs.has(club)) return true
  return areSignUpHoursOver(club.world) && !club.isPlayer(club.leader) && findShortage(club) === undefined
}

function sendSignStateToOfficers(club: Club | undefined) {
  if (!club || isSignedUp(club)) return
  for (const officer of club.officers) sendSignState(officer)
}

function signClubUp(player: ActivePlayer) {
  const club = clubOf(player.role)
  if (!club) return sendSignState(player)
  const refusal = findRefusal(player, club)
  // The client shows the reason of the refusal. The next reply with the plain state enables the button again.
  if (refusal !== undefined) return player.post(clubWarSigningReply, { signType: refusal })
  clubWarRecordsOf(club.world).signedUpClubs.add(club)
  for (const member of club.players) sendSignState(member)
}

function sendSignState(player: ActivePlayer) {
  player.post(clubWarSigningReply, { signType: getSignState(clubOf(player.role)) })
}

function getSignState(club: Club | undefined) {
  if (!club) return SignType.noClub
  return isSignedUp(club) ? SignType.signed : SignType.none
}

function findRefusal({ role }: ActivePlayer, club: Club) {
  const { world, self } = role
  return self.clubJob === ClubJob.member || !isOpen(world) ? SignType.closed : findShortage(club)
}

function findShortage(club: Club) {
  if (countActive(club) < MIN_ACTIVE_MEMBERS) return SignType.tooFew
  return club.combatPower < MIN_CLUB_COMBAT_POWER ? SignType.tooWeak : undefined
}

/**
 * Counts the members who are online or were today. Those who exist only in the club's list count, too, since they never
 * log in.
 */
function countActive({ world, members }: Club) {
  const today = world.calendar.midnight()
  const isActive = ({ person: { id }, seenAt }: Member) =>
    !world.roles.has(id) || world.findHero(id) || seenAt >= today
  return members.filter(isActive).length
}

const findSigningRow = () =>
  rowsOf(TimingActivityTemplateInfo).find(({ templateId }) => templateId === TimedEvent.clubWarSigning)!

function isOpen({ calendar, clock }: World) {
  const { day, startTime, endTime } = findSigningRow()
  const now = clock.seconds - calendar.midnight()
  return day.includes(calendar.weekDay()) && now >= startTime && now <= endTime + SIGN_UP_GRACE_SECONDS
}

const areSignUpHoursOver = ({ calendar, clock }: World) =>
  clock.seconds - calendar.midnight() >= findSigningRow().endTime

function sendLastRanking(player: ActivePlayer, { page, count }: { page: number; count: number }) {
  const { ranking } = clubWarRecordsOf(player.role.world)
  const ownIndex = ranking.findIndex(({ club }) => club === clubOf(player.role))
  const reply = filled(JiazuWarRanking, {
    page,
    rows: count,
    selfScore: ranking[ownIndex]?.score ?? 0,
    selfRank: ownIndex + 1,
    ranks: ranking.map((result, i) => describeResult(result, i + 1)),
  })
  player.send(ProtocolCodes.JIAZU_WAR_SIGNRANK, out => reply.writeTo(out))
}

function describeResult({ club, score, fighters }: WarResult, rank: number) {
  return filled(RankJiazuWarItemInfo, {
    rank,
    fight: club.combatPower,
    score,
    playerNum: fighters,
    clubName: club.name,
    ...describeLeader(club),
  })
}
