import { applicationAnsweredReply, JoinTip } from '../../../../src/features/club/clubMessages'
import { ClubAdmission } from '../../../../src/features/club/clubRecords'
import { MAX_DAILY_APPLICATIONS, REJOIN_HOURS } from '../../../../src/features/club/clubRules'
import { HOUR } from '../../Clock'
import { type Club, clubHistoryOf, clubOf, clubsOf } from '../../clubs'
import type { ActivePlayer } from '../../Player'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import { dismiss, enrol } from './membership'
import { sendApplicants, sendJoinTip, sendOwnApplications } from './updates'

/** The level that a role needs for clubs with the admission `level60`. */
const ADMISSION_LEVEL = 60
/** A leader who is not a player takes this long to answer an application. */
const ANSWER_DELAY_MS = 6000
/** How many bots apply to a club that a player has founded. */
const NEW_CLUB_BOT_COUNT = 4
/** How many bots apply to a club that the server has created, when a player has joined it. */
const INITIAL_CLUB_BOT_COUNT = 2
const BOT_APPLICATION_INTERVAL_MS = 20_000

const recruitmentOf = perOwner((_club: Club) => ({
  /** Whether the next bot is about to apply. */
  isRunning: false,
  /** The bots that the club has refused or expelled today. */
  unwantedBots: new Set<Role>(),
}))

export function applyFor(player: ActivePlayer, clubId: number) {
  const { role } = player
  const club = clubsOf(role.world).byId.get(clubId)
  const history = clubHistoryOf(role)
  if (clubOf(role)) return
  if (history.applications >= MAX_DAILY_APPLICATIONS) return sendJoinTip(player, JoinTip.tooMany)
  if (hasJustLeftClub(role)) return sendJoinTip(player, JoinTip.tooSoon)
  if (!club || club.isFull) player.tip('该家族已无法加入')
  else if (!club.applicants.has(role)) {
    history.applications++
    if (admitsAtOnce(club, role)) return enrol(role, club)
    addApplicant(role, club)
  }
  sendOwnApplications(player)
}

/** The player joins the strongest club that admits him without an application. */
export function joinAnyClub(player: ActivePlayer) {
  const { role } = player
  if (clubOf(role)) return
  if (hasJustLeftClub(role)) return sendJoinTip(player, JoinTip.tooSoon)
  const club = clubsOf(role.world)
    .list()
    .find(each => !each.isFull && admitsAtOnce(each, role))
  if (club) enrol(role, club)
  else sendJoinTip(player, JoinTip.noClub)
}

/** Sends the application to the officers who are online. A leader who is not a player answers it after a moment. */
function addApplicant(role: Role, club: Club) {
  club.applicants.add(role)
  for (const officer of club.officers) {
    sendApplicants(officer)
    officer.tip(`${role.self.nick}申请加入家族`)
  }
  answerAutomatically(club)
}

/**
 * Lets a leader who is not a player answer all open applications, also those from the time when a player led the club.
 */
export function answerAutomatically(club: Club) {
  club.world.clock.after(ANSWER_DELAY_MS, () => {
    for (const role of club.applicants) {
      if (!club.isPlayer(club.leader)) answerApplicant(club, role, { isAccepted: club.acceptsApplicants })
    }
  })
}

/** Accepts or refuses an applicant. A full club refuses everybody. */
export function answerApplicant(club: Club, role: Role, { isAccepted }: { isAccepted: boolean }) {
  if (!club.applicants.has(role)) return
  if (isAccepted && !club.isFull) {
    leaveFormerClub(role)
    return enrol(role, club)
  }
  club.applicants.delete(role)
  for (const officer of club.officers) officer.post(applicationAnsweredReply, { userId: role.id })
  if (!isAccepted) replaceBot(role, club)
  const player = role.world.findPlayer(role.id)
  if (!player) return
  player.tip(`${club.name}未通过你的申请`)
  sendOwnApplications(player)
}

/** Bots also apply while they are in another club, and stay there until they are accepted. */
function leaveFormerClub(role: Role) {
  const club = clubOf(role)
  if (club) dismiss(club.findMember(role.id)!, club)
}

export function hasJustLeftClub(role: Role) {
  return role.world.clock.seconds - clubHistoryOf(role).leftAt < REJOIN_HOURS * HOUR
}

function admitsAtOnce({ admission }: Club, { self }: Role) {
  if (admission === ClubAdmission.level60) return self.level >= ADMISSION_LEVEL
  return admission === ClubAdmission.vip && self.vipLevel > 0
}

/**
 * Bots apply to a club one after the other, until it has enough of them: a player should not be alone in it, and a club
 * needs five members for the club war. Does nothing while bots are already on their way.
 */
export function sendBotApplicants(club: Club) {
  const recruitment = recruitmentOf(club)
  if (recruitment.isRunning) return
  recruitment.isRunning = true
  club.world.clock.after(BOT_APPLICATION_INTERVAL_MS, () => {
    recruitment.isRunning = false
    const role = isMissingBots(club) ? findBotToApply(club) : undefined
    if (!role) return
    addApplicant(role, club)
    sendBotApplicants(club)
  })
}

function isMissingBots(club: Club) {
  const { world, members, applicants } = club
  // Members who exist only in the club's list never help a player, but count as members in the club war.
  const hasListedMembers = members.some(({ person }) => !world.roles.has(person.id))
  const wantedBots = hasListedMembers ? INITIAL_CLUB_BOT_COUNT : NEW_CLUB_BOT_COUNT
  const bots = world.bots.filter(({ role }) => clubOf(role) === club || applicants.has(role))
  return hasPlayers(club) && !club.isFull && bots.length < wantedBots
}

/** Another bot applies after a club has refused or expelled one. */
export function replaceBot(role: Role, club: Club) {
  if (role.account) return
  recruitmentOf(club).unwantedBots.add(role)
  sendBotApplicants(club)
}

/** A new day: bots that were refused or expelled may apply again, so that the club never runs out of them. */
export function forgetRefusals(club: Club) {
  recruitmentOf(club).unwantedBots.clear()
  sendBotApplicants(club)
}

/**
 * Bots that already have a player in their club stay there. Of the others, those without a club come first, and those
 * that wait for another club's answer last: two players who need bots at the same time both find some.
 */
function findBotToApply(newClub: Club): Role | undefined {
  const { world, applicants } = newClub
  const freeRoles = world.bots.flatMap(({ role, acceptsInvitations }) => {
    const club = clubOf(role)
    const helpsPlayers = club !== undefined && hasPlayers(club)
    const hasAsked = applicants.has(role) || recruitmentOf(newClub).unwantedBots.has(role)
    return acceptsInvitations && !helpsPlayers && !hasAsked ? role : []
  })
  const isApplicant = (role: Role) =>
    [...clubsOf(world).byId.values()].some(({ applicants }) => applicants.has(role))
  return (
    freeRoles.find(role => !isApplicant(role) && !clubOf(role)) ??
    freeRoles.find(role => !isApplicant(role)) ??
    freeRoles[0]
  )
}

export function hasPlayers(club: Club) {
  return club.members.some(member => club.isPlayer(member))
}
