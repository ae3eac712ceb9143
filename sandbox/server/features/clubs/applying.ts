import { AnswerMode, applicationAnsweredReply, JoinTip } from '../../../../src/features/club/clubMessages'
import { ClubAdmission } from '../../../../src/features/club/clubRecords'
import { MOST_APPLICATIONS } from '../../../../src/features/club/clubRules'
import { type Club, clubOf, clubsOf, DAY, standingOf } from '../../clubs'
import type { Playing } from '../../Player'
import type { Role } from '../../Role'
import type { World } from '../../World'
import { clubLedBy, dismiss, enrol } from './membership'
import { joinTip, tellApplicants, tellOwnApplications } from './tell'

const AUTO_LEVEL = 60
/** Until a leader without a player has thought about it, in milliseconds. */
const THOUGHT = 6000
/** So many wayfarers keep a new club alive, and so many are there for a player in an old one. */
const [FOLLOWERS, HELPERS] = [4, 2]
/** How long after each other they apply, in milliseconds. */
const APART = 20_000

export function applyFor(player: Playing, clubId: number) {
  const { role } = player
  const club = clubsOf(role.world).byId.get(clubId)
  const standing = standingOf(role)
  if (clubOf(role)) return
  if (standing.applications >= MOST_APPLICATIONS) return joinTip(player, JoinTip.tooMany)
  if (hasJustLeft(role)) return joinTip(player, JoinTip.tooSoon)
  if (!club || club.isFull) player.tip('该家族已无法加入')
  else if (!club.applicants.has(role)) {
    standing.applications++
    if (admits(club, role)) return enrol(role, club)
    file(role, club)
  }
  tellOwnApplications(player)
}

/** Into the strongest club that takes him without asking. */
export function joinAny(player: Playing) {
  const { role } = player
  if (clubOf(role)) return
  if (hasJustLeft(role)) return joinTip(player, JoinTip.tooSoon)
  const club = clubsOf(role.world)
    .list()
    .find(each => !each.isFull && admits(each, role))
  if (club) enrol(role, club)
  else joinTip(player, JoinTip.noClub)
}

/** The officers read his name, or a leader without a player decides. */
function file(role: Role, club: Club) {
  club.applicants.add(role)
  for (const officer of club.officers) tellApplicants(officer)
  consider(club)
}

/** A leader without a player answers all who wait, also those whom he has taken over from a player. */
export function consider(club: Club) {
  club.world.clock.after(THOUGHT, () => {
    for (const role of club.applicants) if (!club.hasPlayer(club.master)) answer(club, role, club.isKind)
  })
}

export function answerApplication(officer: Playing, userId: number, isWelcome: boolean, mode: number) {
  const club = clubLedBy(officer.role)
  const applicant = officer.role.world.roles.get(userId)
  if (!club || !applicant || !club.applicants.has(applicant)) return
  const isAlone = mode === AnswerMode.one
  if (isWelcome && club.isFull) return isAlone ? officer.tip('家族成员已满') : undefined
  answer(club, applicant, isWelcome)
  if (isWelcome && isAlone) joinTip(officer, JoinTip.agreed)
}

/** Who joins is taken from all lists with that; the others hear that they were not taken. */
function answer(club: Club, role: Role, isWelcome: boolean) {
  if (!club.applicants.has(role)) return
  if (isWelcome && !club.isFull) return enrol(role, club)
  club.applicants.delete(role)
  for (const officer of club.officers) officer.post(applicationAnsweredReply, { userId: role.id })
  const player = role.world.findPlayer(role.id)
  if (!player) return
  player.tip(`${club.name}未通过你的申请`)
  tellOwnApplications(player)
}

export function hasJustLeft(role: Role) {
  return role.world.clock.seconds - standingOf(role).leftAt < DAY
}

function admits({ admission }: Club, { self }: Role) {
  if (admission === ClubAdmission.level60) return self.level >= AUTO_LEVEL
  return admission === ClubAdmission.vip && self.vipLevel > 0
}

/** Some wayfarers would like to be where a player is alone, one after the other. */
export function sendApplicants(club: Club, most = FOLLOWERS) {
  const { id, world } = club
  const asked = new Set<Role>()
  for (let i = 1; i <= most; i++) {
    world.clock.after(i * APART, () => {
      const present = world.wayfarers.filter(({ role }) => role.self.clubId === id)
      const role = findApplicant(world, asked)
      if (!role || present.length >= most || !hasPlayers(club)) return
      asked.add(role)
      const former = clubOf(role)
      if (former) dismiss(former.find(role.id)!, former)
      file(role, club)
    })
  }
}

/** Of those who exist only in the list of an old club, nobody ever helps a player. */
export function sendHelpers(club: Club) {
  if (!club.hasPlayer(club.master)) sendApplicants(club, HELPERS)
}

/**
 * Who has a player beside him stays. Of the others, who has no club comes first, and who waits for another answer last:
 * two players who need some at once both find them.
 */
function findApplicant(world: World, asked: ReadonlySet<Role>) {
  const clubs = clubsOf(world).list()
  const reluctance = (role: Role) =>
    clubs.some(({ applicants }) => applicants.has(role)) ? 2 : Number(clubOf(role) !== undefined)
  const free = world.wayfarers.flatMap(({ role, isWilling }) => {
    const club = clubOf(role)
    return isWilling && !(club && hasPlayers(club)) && !asked.has(role) ? role : []
  })
  return free.sort((one, other) => reluctance(one) - reluctance(other))[0]
}

const hasPlayers = (club: Club) => club.members.some(member => club.hasPlayer(member))
