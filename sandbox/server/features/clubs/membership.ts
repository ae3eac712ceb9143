import {
  applicationAnsweredReply,
  JoinTip,
  memberGoneReply,
  memberJobReply,
} from '../../../../src/features/club/clubMessages'
import { ClubJob } from '../../../../src/features/club/clubRecords'
import { Club, clubHistoryOf, clubOf, clubsOf, type Member } from '../../clubs'
import { notify, notifyOfLoss } from '../../mails'
import type { Role } from '../../Role'
import {
  sendClubChange,
  sendClubToPlayers,
  sendJoinTip,
  sendMembersToPlayers,
  sendOwnApplications,
} from './updates'

const CLUB_MAIL_TITLE = '家族通知'
const JOB_MAIL_TITLE = '家族职务'
/** Tells a member that somebody else has changed his job. */
const JOB_TEXTS: Readonly<Record<number, string>> = {
  [ClubJob.leader]: '你已成为家族族长',
  [ClubJob.deputy]: '你已成为家族副族长',
  [ClubJob.member]: '你已不再担任家族职务',
}

export function foundClub(role: Role, name: string) {
  const { world } = role
  const club = new Club(world, world.nextId(), name, world.clock.seconds)
  clubsOf(world).byId.set(club.id, club)
  enrol(role, club, ClubJob.leader)
  return club
}

/** Adds a member to the club, and sends the change to all players who see it. */
export function enrol(role: Role, club: Club, job = chooseJob(role, club)) {
  const { world } = role
  const now = world.clock.seconds
  club.members.push({ person: role, joinedAt: now, job, seenAt: now })
  const hadApplied = withdrawApplications(role)
  setClub(role, club, job)
  sendClubChange(role)
  sendMembersToPlayers({ role })
  sendClubToPlayers(club)
  const player = world.findPlayer(role.id)
  if (player && hadApplied) sendOwnApplications(player)
  if (job !== ClubJob.leader) sendJoinTip(player, JoinTip.joined, club.name)
  clubsOf(world).memberJoined.emit(role, club)
}

/** Only officers can call a boss. If the leader is not a player, every player who joins becomes a deputy. */
function chooseJob({ account }: Role, club: Club): number {
  return account && !club.isPlayer(club.leader) ? ClubJob.deputy : ClubJob.member
}

/** Removes a member by an officer's decision. */
export function expel(member: Member, club: Club) {
  dismiss(member, club)
  const role = club.world.roles.get(member.person.id)
  if (role) notifyOfLoss(role, CLUB_MAIL_TITLE, `你已被请出家族「${club.name}」`)
}

/** Removes a member who leaves or is expelled. */
export function dismiss(member: Member, club: Club) {
  const { world } = club
  const { person } = member
  const wasLeader = member.job === ClubJob.leader
  club.postToPlayers(memberGoneReply, { userId: person.id })
  club.members.splice(club.members.indexOf(member), 1)
  const role = world.roles.get(person.id)
  if (role) clearClubOf(role, club)
  if (club.members.length === 0) return dissolve(club)
  if (wasLeader) appoint(findHeir(club), ClubJob.leader, club)
  sendClubToPlayers(club)
}

export function appoint(member: Member, job: number, club: Club) {
  member.job = job
  club.postToPlayers(memberJobReply, { userId: member.person.id, job })
  const role = club.world.roles.get(member.person.id)
  if (!role) return
  role.self.clubJob = job
  sendClubChange(role)
  notify(role, JOB_MAIL_TITLE, JOB_TEXTS[job])
}

/** Dissolves a club that has no members any more, or too many debts. */
export function dissolve(club: Club) {
  const { world } = club
  clubsOf(world).byId.delete(club.id)
  const applicants = [...club.applicants]
  club.applicants.clear()
  // The members leave one after the other, since some features update those who are left.
  for (const member of [...club.members]) {
    const role = world.roles.get(member.person.id)
    club.members.splice(club.members.indexOf(member), 1)
    if (!role) continue
    clearClubOf(role, club)
    notifyOfLoss(role, CLUB_MAIL_TITLE, `家族「${club.name}」因负债过多，已经解散`)
  }
  for (const { id } of applicants) {
    const player = world.findPlayer(id)
    if (player) sendOwnApplications(player)
  }
}

function clearClubOf(role: Role, club: Club) {
  setClub(role, undefined, ClubJob.member)
  sendClubChange(role)
  clubsOf(role.world).memberLeft.emit(role, club)
}

/** Withdraws all applications of a role. Returns whether there were any. */
export function withdrawApplications(role: Role) {
  const clubs = [...clubsOf(role.world).byId.values()].filter(({ applicants }) => applicants.has(role))
  for (const club of clubs) {
    club.applicants.delete(role)
    for (const officer of club.officers) officer.post(applicationAnsweredReply, { userId: role.id })
  }
  return clubs.length > 0
}

function setClub({ self }: Role, club: Club | undefined, job: number) {
  self.clubId = club?.id ?? 0
  self.clubName = club?.name ?? ''
  self.clubLevel = club?.level ?? 0
  self.clubJob = job
}

/** The next leader. Players come first, since bots never call a boss; then deputies, then the strongest member. */
function findHeir(club: Club) {
  const playerRank = (member: Member) => Number(club.isPlayer(member))
  const [heir] = club.members.toSorted(
    (one, other) =>
      playerRank(other) - playerRank(one) ||
      other.job - one.job ||
      other.person.self.combat - one.person.self.combat,
  )
  return heir
}

/** The club in which the role is leader or deputy. */
export function findClubLedBy(role: Role) {
  return role.self.clubJob === ClubJob.member ? undefined : clubOf(role)
}

/** Called when a player leaves of his own accord, or deletes the role. */
export function leaveClub(role: Role) {
  const club = clubOf(role)
  const member = club?.findMember(role.id)
  if (!club || !member) return
  clubHistoryOf(role).leftAt = role.world.clock.seconds
  dismiss(member, club)
}
