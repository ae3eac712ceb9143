import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import * as messages from '../../../src/features/club/clubMessages'
import { DAILY_UPKEEP, donationRules, FOUNDING_PRICE, NAME_WIDTH } from '../../../src/features/club/clubRules'
import { NoticeType } from '../../../src/features/social/PlayerNoticeMessageSender'
import { copies } from '../../content/copies'
import { DAY } from '../Clock'
import { type Club, clubHistoryOf, clubOf, clubsOf } from '../clubs'
import { pay } from '../goods'
import { isPlainName } from '../names'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import {
  answerAutomatically,
  applyFor,
  forgetRefusals,
  hasJustLeftClub,
  hasPlayers,
  joinAnyClub,
  sendBotApplicants,
} from './clubs/applying'
import { donate } from './clubs/donations'
import { addVeteranToClub, createInitialClubs } from './clubs/initialClubs'
import { dissolve, foundClub, leaveClub, withdrawApplications } from './clubs/membership'
import {
  answerApplication,
  changeJob,
  expelMember,
  handOver,
  saveNotice,
  setAdmission,
} from './clubs/officers'
import {
  sendApplicants,
  sendClub,
  sendClubChangesOnArrival,
  sendClubPage,
  sendJoinTip,
  sendMembers,
  sendMembersToPlayers,
  sendOwnApplications,
  sendOwnClubData,
  updatePersonInLists,
} from './clubs/updates'

const { JoinTip } = messages

const LEGAL_NAME = /^[\p{L}\p{N}^]+$/u
/** A club with more debts than this is dissolved. */
const LOWEST_WEALTH = -10_000

/** Copies that only members may be in. */
const CLUB_COPIES: readonly number[] = [
  ...copies.clubExpeditionCopyList,
  copies.CLUBBOSS_COPYID,
  copies.CLUBBOSS_SHILIANID,
  copies.JIAZUWAR_COPYID,
]

/** Clubs: their members, applications and donations. */
export default function addClubs(world: World) {
  const { loginData } = world
  const clubs = clubsOf(world)
  loginData.addDaily('CLUB_INFO', sendClub)
  loginData.addDaily('CLUB_MYDATA', sendOwnClubData)
  loginData.addDaily('CLUB_APPLY_LIST', sendApplicants)
  world.contributionChanged.listen(sendOwnClubData)
  world.contributionChanged.listen(sendMembersToPlayers)
  world.playerEntered.listen(sendMembersToPlayers)
  sendClubChangesOnArrival(world)
  world.botsCreated.listen(() => createInitialClubs(world))
  world.veteransCreated.listen(veteran => addVeteranToClub(veteran))
  world.playerLeft.listen(player => {
    const { role } = player
    const member = clubOf(role)?.findMember(role.id)
    if (member) member.seenAt = world.clock.seconds
    sendMembersToPlayers(player)
  })
  clubs.memberJoined.listen((role, club) => {
    if (role.account) sendBotApplicants(club)
  })
  clubs.memberLeft.listen(leaveClubCopies)
  clubs.memberLeft.listen((_role, club) => {
    answerAutomatically(club)
    sendBotApplicants(club)
  })
  world.nameOrLevelChanged.listen(updatePersonInLists)
  world.roleDeleted.listen(role => {
    withdrawApplications(role)
    leaveClub(role)
  })
  world.dayBegan.listen(() => beginDay(world))

  registerPlayerRequests(world)
  registerOfficerRequests(world)
}

function registerPlayerRequests(world: World) {
  world.answerCode(ProtocolCodes.CLUB_INFO, sendClub)
  world.answerCode(ProtocolCodes.CLUB_MEMBER_LIST, sendMembers)
  world.answerCode(ProtocolCodes.CLUB_APPLY_LIST, sendApplicants)
  world.answerCode(ProtocolCodes.CLUB_REQUTENUM, sendOwnApplications)
  world.answerCode(ProtocolCodes.CLUB_AUTO_JOIN, joinAnyClub)
  world.answerCode(ProtocolCodes.CLUB_LEAVE, ({ role }) => leaveClub(role))
  world.answer(messages.clubPageRequest, (player, { page }) => {
    clubHistoryOf(player.role).page = Math.max(1, page)
    sendClubPage(player)
  })
  world.answer(messages.applyClubRequest, (player, { clubId }) => applyFor(player, clubId))
  world.answer(messages.createClubRequest, (player, { name }) => createClub(player, name.trim()))
  world.answer(messages.donateRequest, donate)
}

function registerOfficerRequests(world: World) {
  world.answer(messages.answerApplicationRequest, answerApplication)
  world.answer(messages.admissionRequest, setAdmission)
  world.answer(messages.saveNoticeRequest, saveNotice)
  world.answer(messages.changeJobRequest, changeJob)
  world.answer(messages.changeMasterRequest, handOver)
  world.answer(messages.expelRequest, expelMember)
}

/** Does nothing if the player is already in a club: he may have pressed the button twice. */
function createClub(player: ActivePlayer, name: string) {
  const { role } = player
  const { world } = role
  if (clubOf(role)) return
  const isTaken = [...clubsOf(world).byId.values()].some(club => club.name === name)
  if (hasJustLeftClub(role)) return sendJoinTip(player, JoinTip.tooSoon)
  if (!isLegalName(name)) return sendJoinTip(player, JoinTip.nameIllegal)
  if (isTaken) return sendJoinTip(player, JoinTip.nameTaken)
  if (!pay(player, { anyDiamonds: FOUNDING_PRICE })) return
  foundClub(role, name)
  player.post(messages.createClubReply, { isDone: true })
  announce(world.activePlayers(), NoticeType.clubCreated, [role.self.nick, name])
}

function isLegalName(name: string) {
  const width = countWidth(name)
  const hasLegalWidth = width >= NAME_WIDTH.min && width <= NAME_WIDTH.max
  return hasLegalWidth && LEGAL_NAME.test(name) && isPlainName(name)
}

/** Chinese characters count twice, and so does `^`. */
function countWidth(name: string) {
  const isWide = (letter: string) => letter > '\x7f' || letter === '^'
  return [...name].reduce((sum, letter) => sum + (isWide(letter) ? 2 : 1), 0)
}

/** A player who leaves his club has to leave its copies. Bots may stay, since they help anybody. */
function leaveClubCopies({ world, id }: Role) {
  const hero = world.findPlayer(id)?.hero
  if (hero?.assignedZone && CLUB_COPIES.includes(hero.assignedZone.copyId)) hero.comeHome()
}

function beginDay(world: World) {
  for (const role of world.roles.values()) clubHistoryOf(role).beginDay()
  // The daily limit of applications starts anew, which the windows of the players show.
  for (const player of world.activePlayers()) if (!clubOf(player.role)) sendOwnApplications(player)
  for (const club of clubsOf(world).list()) {
    club.copperDonations = 0
    club.treeGrowth = 0
    // Members who exist only in the list never log in. This keeps their last visit the same number of days ago.
    const listedMembers = club.members.filter(({ person }) => !world.roles.has(person.id))
    for (const member of listedMembers) member.seenAt += DAY
    forgetRefusals(club)
    // Clubs without players neither earn nor pay anything.
    if (hasPlayers(club)) payUpkeep(club)
  }
}

function payUpkeep(club: Club) {
  const { maxPerMember, worth } = donationRules.copper
  const others = club.members.filter(member => !club.isPlayer(member))
  // Members who are not players donate as much copper as a day allows.
  club.addWealth(others.length * maxPerMember * worth)
  club.addWealth(-DAILY_UPKEEP)
  if (club.wealth < LOWEST_WEALTH) dissolve(club)
}
