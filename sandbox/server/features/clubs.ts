import { ProtocolCodes } from '../../../src/data/ProtocolCodes'
import * as messages from '../../../src/features/club/clubMessages'
import { ClubAdmission, ClubJob } from '../../../src/features/club/clubRecords'
import {
  FOUNDING_PRICE,
  giftRules,
  NAME_WIDTH,
  noticeRules,
  UPKEEP,
} from '../../../src/features/club/clubRules'
import { copies } from '../../content/copies'
import { DAY } from '../Clock'
import { type Club, clubHistoryOf, clubOf, clubsOf } from '../clubs'
import { pay } from '../goods'
import { changeMoney } from '../money'
import { isPlainName } from '../names'
import { announce } from '../notices'
import type { ActivePlayer } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import {
  answerApplication,
  answerWithoutPlayer,
  applyFor,
  hasJustLeft,
  joinAnyClub,
  sendBotApplicants,
  sendBotHelpers,
} from './clubs/applying'
import {
  appoint,
  clubOfOfficer,
  dissolve,
  expel,
  foundClub,
  leaveClub,
  withdrawApplications,
} from './clubs/membership'
import { addOldPlayer, foundOldClubs } from './clubs/oldClubs'
import {
  sendApplicants,
  sendClub,
  sendClubPage,
  sendClubToPlayers,
  sendJoinTip,
  sendMembers,
  sendMembersToPlayers,
  sendOwnApplications,
  sendOwnClubData,
  showClubNamesOnArrival,
  updatePersonInLists,
} from './clubs/updates'

const NEW_CLUB_NOTICE = 97
const { Donation, JoinTip } = messages

const LEGAL_NAME = /^[\p{L}\p{N}^]+$/u
/** A club with more debts than this is dissolved. */
const LOWEST_WEALTH = -10_000

const CLUB_COPIES: readonly number[] = [
  ...copies.clubExpeditionCopyList,
  copies.CLUBBOSS_COPYID,
  copies.CLUBBOSS_SHILIANID,
  copies.JIAZUWAR_COPYID,
]

const { diamonds: DIAMOND_GIFT, copper: COPPER_GIFT } = giftRules

/** Clubs: their members, applications and donations. */
export default function addClubs(world: World) {
  const { loginData } = world
  const clubs = clubsOf(world)
  loginData.addDaily('CLUB_INFO', sendClub)
  loginData.addDaily('CLUB_MYDATA', sendOwnClubData)
  loginData.addDaily('CLUB_APPLY_LIST', sendApplicants)
  world.contributionChanged.listen(sendOwnClubData)
  world.contributionChanged.listen(sendMembersToPlayers)
  world.entered.listen(sendMembersToPlayers)
  showClubNamesOnArrival(world)
  world.botsCreated.listen(() => foundOldClubs(world))
  world.veteransCreated.listen(crane => addOldPlayer(crane))
  world.left.listen(player => {
    const { role } = player
    const member = clubOf(role)?.findMember(role.id)
    if (member) member.seenAt = world.clock.seconds
    sendMembersToPlayers(player)
  })
  clubs.joined.listen((role, club) => {
    if (role.account) sendBotHelpers(club)
  })
  clubs.left.listen(leaveClubCopies)
  clubs.left.listen((_role, club) => answerWithoutPlayer(club))
  world.nameOrLevelChanged.listen(updatePersonInLists)
  world.roleDeleted.listen(role => {
    withdrawApplications(role)
    leaveClub(role)
  })
  world.dayBegan.listen(() => beginDay(world))

  answerRequests(world)
  answerOfficers(world)
}

/** Requests that any player can send. */
function answerRequests(world: World) {
  const requests: readonly (readonly [code: number, answer: (player: ActivePlayer) => void])[] = [
    [ProtocolCodes.CLUB_INFO, sendClub],
    [ProtocolCodes.CLUB_MEMBER_LIST, sendMembers],
    [ProtocolCodes.CLUB_APPLY_LIST, sendApplicants],
    [ProtocolCodes.CLUB_REQUTENUM, sendOwnApplications],
    [ProtocolCodes.CLUB_AUTO_JOIN, joinAnyClub],
    [ProtocolCodes.CLUB_LEAVE, ({ role }) => leaveClub(role)],
  ]
  for (const [code, answer] of requests) {
    world.register(code, player => {
      if (player.isPlaying()) answer(player)
    })
  }
  world.answer(messages.clubPageRequest, (player, { page }) => {
    clubHistoryOf(player.role).page = Math.max(1, page)
    sendClubPage(player)
  })
  world.answer(messages.applyClubRequest, (player, { clubId }) => applyFor(player, clubId))
  world.answer(messages.createClubRequest, (player, { name }) => createClub(player, name.trim()))
  world.answer(messages.donateRequest, (player, { kind }) => donate(player, kind))
}

/** Requests of leaders and deputies. */
function answerOfficers(world: World) {
  world.answer(messages.answerApplicationRequest, (player, { decision, userId, mode }) =>
    answerApplication(player, userId, decision === 1, mode),
  )
  world.answer(messages.admissionRequest, ({ role }, { admission }) => {
    const club = clubOfOfficer(role)
    if (!club) return
    if (Object.values<number>(ClubAdmission).includes(admission)) club.admission = admission
    sendClubToPlayers(club)
  })
  world.answer(messages.saveNoticeRequest, ({ role }, { text }) => {
    const club = clubOfOfficer(role)
    if (!club || role.self.vipLevel < noticeRules.vipLevel || text.length > noticeRules.length) return
    club.notice = text
    sendClubToPlayers(club)
  })

  const findOther = ({ role }: ActivePlayer, userId: number) =>
    userId === role.id ? undefined : clubOf(role)?.findMember(userId)
  world.answer(messages.changeJobRequest, (player, { userId, job }) => {
    const { role } = player
    const member = findOther(player, userId)
    if (!member || role.self.clubJob !== ClubJob.leader || member.job === job) return
    if (job === ClubJob.deputy || job === ClubJob.member) appoint(member, job, clubOf(role)!)
  })
  world.answer(messages.changeMasterRequest, (player, { userId }) => {
    const { role } = player
    const club = clubOf(role)
    const heir = findOther(player, userId)
    if (!club || role.self.clubJob !== ClubJob.leader || heir?.job !== ClubJob.deputy) return
    appoint(heir, ClubJob.leader, club)
    appoint(club.findMember(role.id)!, ClubJob.member, club)
    sendClubToPlayers(club)
    answerWithoutPlayer(club)
  })
  world.answer(messages.expelRequest, (player, { userId }) => {
    const { clubJob } = player.role.self
    const member = findOther(player, userId)
    const isAbove =
      clubJob === ClubJob.leader || (clubJob === ClubJob.deputy && member?.job === ClubJob.member)
    if (member && isAbove) expel(member, clubOf(player.role)!)
  })
}

/** A second press on the button finds that the player has a club, and does nothing. */
function createClub(player: ActivePlayer, name: string) {
  const { role } = player
  const { world } = role
  if (clubOf(role)) return
  const width = countWidth(name)
  const isLegal =
    LEGAL_NAME.test(name) && isPlainName(name) && width >= NAME_WIDTH.least && width <= NAME_WIDTH.most
  const clubs = clubsOf(world).list()
  if (hasJustLeft(role)) return sendJoinTip(player, JoinTip.tooSoon)
  if (!isLegal) return sendJoinTip(player, JoinTip.nameIllegal)
  if (clubs.some(club => club.name === name)) return sendJoinTip(player, JoinTip.nameTaken)
  if (!pay(player, { anyDiamonds: FOUNDING_PRICE })) return
  const club = foundClub(role, name)
  player.post(messages.createClubReply, { isDone: true })
  announce(world.activePlayers(), NEW_CLUB_NOTICE, [role.self.nick, name])
  sendBotApplicants(club)
}

/** Chinese characters count twice, and so does `^`. */
function countWidth(name: string) {
  return [...name].reduce((sum, letter) => sum + (letter > '\x7f' || letter === '^' ? 2 : 1), 0)
}

/** A player who leaves his club has to leave its copies. Bots may stay, since they help anybody. */
function leaveClubCopies({ world, id }: Role) {
  const hero = world.findPlayer(id)?.hero
  if (hero?.assignedZone && CLUB_COPIES.includes(hero.assignedZone.copyId)) hero.comeHome()
}

function donate(player: ActivePlayer, kind: number) {
  const club = clubOf(player.role)
  if (!club) return sendJoinTip(player, JoinTip.joinFirst)
  const worth = payDonation(player, club, kind)
  if (worth === 0) return
  club.addWealth(worth)
  changeMoney(player, 'contribution', worth)
  player.post(messages.donateReply, { kind })
  sendClubToPlayers(club)
}

/** Returns what the donation is worth to the club, or 0 if it was refused. */
function payDonation(player: ActivePlayer, club: Club, kind: number) {
  const { role } = player
  const standing = clubHistoryOf(role)
  if (kind === Donation.diamonds) {
    const { vipLevel, price, worth } = DIAMOND_GIFT
    if (role.self.vipLevel < vipLevel || !pay(player, { anyDiamonds: price })) return 0
    standing.diamondGifts++
    return worth
  }
  if (kind !== Donation.copper) return 0
  const { price, worth, mostADay, mostOfClub } = COPPER_GIFT
  if (standing.copperGifts >= mostADay || club.copperDonations >= mostOfClub) {
    player.tip('已达今日最高捐献次数!')
    return 0
  }
  if (!pay(player, { copper: price })) return 0
  standing.copperGifts++
  club.copperDonations++
  return worth
}

function beginDay(world: World) {
  for (const role of world.roles.values()) clubHistoryOf(role).beginDay()
  // The number of applications is limited by the day, so players may apply again.
  for (const player of world.activePlayers()) if (!clubOf(player.role)) sendOwnApplications(player)
  for (const club of clubsOf(world).list()) {
    club.copperDonations = club.treeGrowth = 0
    // Members who exist only in the list seem to come as often as before.
    for (const member of club.members) if (!world.roles.has(member.person.id)) member.seenAt += DAY
    const others = club.members.filter(member => !club.hasPlayer(member)).length
    // Clubs without players neither earn nor pay anything.
    if (others === club.members.length) continue
    // Members without a player donate as much as a day allows.
    club.addWealth(others * COPPER_GIFT.mostADay * COPPER_GIFT.worth)
    club.addWealth(-UPKEEP)
    if (club.wealth < LOWEST_WEALTH) dissolve(club)
  }
}
