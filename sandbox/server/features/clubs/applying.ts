import { AnswerMode, applicationAnsweredReply, JoinTip } from '../../../../src/features/club/clubMessages'
import { ClubAdmission } from '../../../../src/features/club/clubRecords'
import { MOST_APPLICATIONS } from '../../../../src/features/club/clubRules'
import { DAY } from '../../Clock'
import { type Club, clubHistoryOf, clubOf, clubsOf } from '../../clubs'
import type { ActivePlayer } from '../../Player'
import type { Role } from '../../Role'
import type { World } from '../../World'
import { clubOfOfficer, dismiss, enrol } from './membership'
import { sendApplicants, sendJoinTip, sendOwnApplications } from './updates'

const AUTO_LEVEL = 60
/** How long a leader without a player takes to answer an application, in milliseconds. */
const ANSWER_DELAY = 6000
/** Bots that apply to a player's new club. */
const NEW_CLUB_BOTS = 4
/** Bots that join an old club to help a player. */
const OLD_CLUB_BOTS = 2
/** Between the applications of two bots, in milliseconds. */
const APPLICATION_INTERVAL = 20_000

export function applyFor(player: ActivePlayer, clubId: number) {
  const { role } = player
  const club = clubsOf(role.world).byId.get(clubId)
  const standing = clubHistoryOf(role)
  if (clubOf(role)) return
  if (standing.applications >= MOST_APPLICATIONS) return sendJoinTip(player, JoinTip.tooMany)
  if (hasJustLeft(role)) return sendJoinTip(player, JoinTip.tooSoon)
  if (!club || club.isFull) player.tip('该家族已无法加入')
  else if (!club.applicants.has(role)) {
    standing.applications++
    if (admitsAtOnce(club, role)) return enrol(role, club)
    addApplicant(role, club)
  }
  sendOwnApplications(player)
}

/** Joins the strongest club that admits him without an application. */
export function joinAnyClub(player: ActivePlayer) {
  const { role } = player
  if (clubOf(role)) return
  if (hasJustLeft(role)) return sendJoinTip(player, JoinTip.tooSoon)
  const club = clubsOf(role.world)
    .list()
    .find(each => !each.isFull && admitsAtOnce(each, role))
  if (club) enrol(role, club)
  else sendJoinTip(player, JoinTip.noClub)
}

/** The officers see the application at once. A leader without a player answers it by himself. */
function addApplicant(role: Role, club: Club) {
  club.applicants.add(role)
  for (const officer of club.officers) sendApplicants(officer)
  answerWithoutPlayer(club)
}

/** A leader without a player answers all open applications, also those that a player has left to him. */
export function answerWithoutPlayer(club: Club) {
  club.world.clock.after(ANSWER_DELAY, () => {
    for (const role of club.applicants)
      if (!club.hasPlayer(club.master)) answerApplicant(club, role, club.acceptsApplicants)
  })
}

export function answerApplication(officer: ActivePlayer, userId: number, isWelcome: boolean, mode: number) {
  const club = clubOfOfficer(officer.role)
  const applicant = officer.role.world.roles.get(userId)
  if (!club || !applicant || !club.applicants.has(applicant)) return
  const isAlone = mode === AnswerMode.one
  if (isWelcome && club.isFull) return isAlone ? officer.tip('家族成员已满') : undefined
  answerApplicant(club, applicant, isWelcome)
  if (isWelcome && isAlone) sendJoinTip(officer, JoinTip.agreed)
}

/** A new member is removed from all lists of applicants by `enrol`; a refused one is told. */
function answerApplicant(club: Club, role: Role, isWelcome: boolean) {
  if (!club.applicants.has(role)) return
  if (isWelcome && !club.isFull) return enrol(role, club)
  club.applicants.delete(role)
  for (const officer of club.officers) officer.post(applicationAnsweredReply, { userId: role.id })
  const player = role.world.findPlayer(role.id)
  if (!player) return
  player.tip(`${club.name}未通过你的申请`)
  sendOwnApplications(player)
}

export function hasJustLeft(role: Role) {
  return role.world.clock.seconds - clubHistoryOf(role).leftAt < DAY
}

function admitsAtOnce({ admission }: Club, { self }: Role) {
  if (admission === ClubAdmission.level60) return self.level >= AUTO_LEVEL
  return admission === ClubAdmission.vip && self.vipLevel > 0
}

/** Bots apply one after the other to a club in which a player would be alone. */
export function sendBotApplicants(club: Club, most = NEW_CLUB_BOTS) {
  const { id, world } = club
  const asked = new Set<Role>()
  for (let i = 1; i <= most; i++) {
    world.clock.after(i * APPLICATION_INTERVAL, () => {
      const present = world.bots.filter(({ role }) => role.self.clubId === id)
      const role = findBotToApply(world, asked)
      if (!role || present.length >= most || !hasPlayers(club)) return
      asked.add(role)
      const former = clubOf(role)
      if (former) dismiss(former.findMember(role.id)!, former)
      addApplicant(role, club)
    })
  }
}

/** Most members of an old club exist only in its list and never help a player, so bots join it. */
export function sendBotHelpers(club: Club) {
  if (!club.hasPlayer(club.master)) sendBotApplicants(club, OLD_CLUB_BOTS)
}

/**
 * Bots that already have a player in their club stay there. Of the others, those without a club come first, and those
 * that wait for another club's answer last: two players who need bots at the same time both find some.
 */
function findBotToApply(world: World, asked: ReadonlySet<Role>) {
  const clubs = clubsOf(world).list()
  const reluctance = (role: Role) =>
    clubs.some(({ applicants }) => applicants.has(role)) ? 2 : Number(clubOf(role) !== undefined)
  const free = world.bots.flatMap(({ role, acceptsInvitations }) => {
    const club = clubOf(role)
    return acceptsInvitations && !(club && hasPlayers(club)) && !asked.has(role) ? role : []
  })
  return free.sort((one, other) => reluctance(one) - reluctance(other))[0]
}

const hasPlayers = (club: Club) => club.members.some(member => club.hasPlayer(member))
