import {
  applicationAnsweredReply,
  JoinTip,
  jobReply,
  memberGoneReply,
} from '../../../../src/features/club/clubMessages'
import { ClubJob } from '../../../../src/features/club/clubRecords'
import { Club, clubOf, clubsOf, type Member, standingOf } from '../../clubs'
import { tellLoss } from '../../letters'
import type { Role } from '../../Role'
import { joinTip, showClub, tellEverybody, tellMates, tellOwnApplications } from './tell'

const NEWS = '家族通知'

/** Whoever founds a club leads it. */
export function found(role: Role, name: string) {
  const { world } = role
  const club = new Club(world, world.nextId(), name, world.clock.seconds)
  clubsOf(world).byId.set(club.id, club)
  enrol(role, club, ClubJob.leader)
  return club
}

export function enrol(role: Role, club: Club, job = firstJob(role, club)) {
  const { world } = role
  const now = world.clock.seconds
  club.members.push({ person: role, joinedAt: now, job, seenAt: now })
  const applied = withdraw(role)
  wear(role, club, job)
  showClub(role)
  tellMates({ role })
  tellEverybody(club)
  const player = world.findPlayer(role.id)
  if (player && applied) tellOwnApplications(player)
  if (job !== ClubJob.leader) joinTip(player, JoinTip.joined, club.name)
  clubsOf(world).joined.tell(role, club)
}

/** Where nobody plays the leader, every player who joins has an office, or no boss is ever called there. */
function firstJob({ account }: Role, club: Club): number {
  return account && !club.hasPlayer(club.master) ? ClubJob.deputy : ClubJob.member
}

/** An officer wants it so. */
export function expel(member: Member, club: Club) {
  dismiss(member, club)
  const role = club.world.roles.get(member.person.id)
  if (role) tellLoss(role, NEWS, `你已被请出家族「${club.name}」`)
}

/** On his own, or since an officer wants it so. */
export function dismiss(member: Member, club: Club) {
  const { world } = club
  const { person } = member
  const wasLeader = member.job === ClubJob.leader
  club.tell(memberGoneReply, { userId: person.id })
  club.members.splice(club.members.indexOf(member), 1)
  const role = world.roles.get(person.id)
  if (role) {
    wear(role, undefined, ClubJob.member)
    showClub(role)
    clubsOf(world).left.tell(role, club)
  }
  if (club.members.length === 0) return end(club)
  if (wasLeader) appoint(findHeir(club), ClubJob.leader, club)
  tellEverybody(club)
}

export function appoint(member: Member, job: number, club: Club) {
  member.job = job
  club.tell(jobReply, { userId: member.person.id, job })
  const role = club.world.roles.get(member.person.id)
  if (!role) return
  role.self.clubJob = job
  showClub(role)
}

/** Nobody is in it any more, or its debts are too high. */
export function end(club: Club) {
  const { world } = club
  clubsOf(world).byId.delete(club.id)
  const applicants = [...club.applicants]
  club.applicants.clear()
  for (const member of [...club.members]) {
    const role = world.roles.get(member.person.id)
    club.members.splice(club.members.indexOf(member), 1)
    if (!role) continue
    wear(role, undefined, ClubJob.member)
    showClub(role)
    clubsOf(world).left.tell(role, club)
    tellLoss(role, NEWS, `家族「${club.name}」因负债过多，已经解散`)
  }
  for (const { id } of applicants) {
    const player = world.findPlayer(id)
    if (player) tellOwnApplications(player)
  }
}

/** No club need answer him any more. Says whether one had to. */
export function withdraw(role: Role) {
  const clubs = clubsOf(role.world)
    .list()
    .filter(({ applicants }) => applicants.delete(role))
  for (const club of clubs) {
    for (const officer of club.officers) officer.post(applicationAnsweredReply, { userId: role.id })
  }
  return clubs.length > 0
}

function wear({ self }: Role, club: Club | undefined, job: number) {
  self.clubId = club?.id ?? 0
  self.clubName = club?.name ?? ''
  self.clubLevel = club?.level ?? 0
  self.clubJob = job
}

/** The strongest deputy, else the strongest member. One without a player would never call anybody. */
function findHeir(club: Club) {
  return [...club.members].sort(
    (one, other) =>
      Number(club.hasPlayer(other)) - Number(club.hasPlayer(one)) ||
      other.job - one.job ||
      other.person.self.combat - one.person.self.combat,
  )[0]!
}

/** The club that he has an office in. */
export function clubLedBy(role: Role) {
  return role.self.clubJob === ClubJob.member ? undefined : clubOf(role)
}

export function leaveClub(role: Role) {
  const club = clubOf(role)
  const member = club?.find(role.id)
  if (!club || !member) return
  standingOf(role).leftAt = role.world.clock.seconds
  dismiss(member, club)
}
