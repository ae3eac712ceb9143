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
import { clubOf, clubsOf, DAY, standingOf } from '../clubs'
import { pay } from '../goods'
import { changeMoney } from '../money'
import { isPlainName } from '../names'
import { announce } from '../notices'
import type { Playing } from '../Player'
import type { Role } from '../Role'
import type { World } from '../World'
import {
  answerApplication,
  applyFor,
  consider,
  hasJustLeft,
  joinAny,
  sendApplicants,
  sendHelpers,
} from './clubs/applying'
import { appoint, clubLedBy, end, expel, found, leaveClub, withdraw } from './clubs/membership'
import { foundOldClubs, receive } from './clubs/oldClubs'
import * as tell from './clubs/tell'

const { Donation, JoinTip } = messages

const LEGAL_NAME = /^[\p{L}\p{N}^]+$/u
/** A club that owes more is no more. */
const DEEPEST_DEBT = -10_000

const CLUB_COPIES: readonly number[] = [
  ...copies.clubExpeditionCopyList,
  copies.CLUBBOSS_COPYID,
  copies.CLUBBOSS_SHILIANID,
  copies.JIAZUWAR_COPYID,
]

const { diamonds: DIAMOND_GIFT, copper: COPPER_GIFT } = giftRules

/** Clubs: who is in them, who would like to be, and what their members give. */
export default function addClubs(world: World) {
  const { ownData } = world
  const clubs = clubsOf(world)
  ownData.addDaily('CLUB_INFO', tell.tellClub)
  ownData.addDaily('CLUB_MYDATA', tell.tellStanding)
  ownData.addDaily('CLUB_APPLY_LIST', tell.tellApplicants)
  world.contributionChanged.follow(tell.tellStanding)
  world.contributionChanged.follow(tell.tellMates)
  world.entered.follow(tell.tellMates)
  tell.followArrivals(world)
  world.peopled.follow(() => foundOldClubs(world))
  world.spoilt.follow(crane => receive(crane))
  world.left.follow(player => {
    const { role } = player
    const member = clubOf(role)?.find(role.id)
    if (member) member.seenAt = world.clock.seconds
    tell.tellMates(player)
  })
  clubs.joined.follow((role, club) => {
    if (role.account) sendHelpers(club)
  })
  clubs.left.follow(leadOut)
  clubs.left.follow((_role, club) => consider(club))
  world.nameOrLevelChanged.follow(tell.tellPerson)
  world.roleDeleted.follow(role => {
    withdraw(role)
    leaveClub(role)
  })
  world.day.follow(() => beginDay(world))

  const questions: readonly (readonly [code: number, tell: (player: Playing) => void])[] = [
    [ProtocolCodes.CLUB_INFO, tell.tellClub],
    [ProtocolCodes.CLUB_MEMBER_LIST, tell.tellMembers],
    [ProtocolCodes.CLUB_APPLY_LIST, tell.tellApplicants],
    [ProtocolCodes.CLUB_REQUTENUM, tell.tellOwnApplications],
    [ProtocolCodes.CLUB_AUTO_JOIN, joinAny],
    [ProtocolCodes.CLUB_LEAVE, ({ role }) => leaveClub(role)],
  ]
  for (const [code, answer] of questions) {
    world.register(code, player => {
      if (player.isPlaying()) answer(player)
    })
  }
  world.answer(messages.clubPageRequest, (player, { page }) => {
    standingOf(player.role).page = Math.max(1, page)
    tell.tellPage(player)
  })
  world.answer(messages.applyClubRequest, (player, { clubId }) => applyFor(player, clubId))
  world.answer(messages.createClubRequest, (player, { name }) => create(player, name.trim()))

  world.answer(messages.answerApplicationRequest, (player, { decision, userId, mode }) =>
    answerApplication(player, userId, decision === 1, mode),
  )
  world.answer(messages.admissionRequest, ({ role }, { admission }) => {
    const club = clubLedBy(role)
    if (!club) return
    if (Object.values<number>(ClubAdmission).includes(admission)) club.admission = admission
    tell.tellEverybody(club)
  })
  world.answer(messages.saveNoticeRequest, ({ role }, { text }) => {
    const club = clubLedBy(role)
    if (!club || role.self.vipLevel < noticeRules.vipLevel || text.length > noticeRules.length) return
    club.notice = text
    tell.tellEverybody(club)
  })
  world.answer(messages.donateRequest, (player, { kind }) => donate(player, kind))

  const findOther = ({ role }: Playing, userId: number) =>
    userId === role.id ? undefined : clubOf(role)?.find(userId)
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
    appoint(club.find(role.id)!, ClubJob.member, club)
    tell.tellEverybody(club)
    consider(club)
  })
  world.answer(messages.expelRequest, (player, { userId }) => {
    const { clubJob } = player.role.self
    const member = findOther(player, userId)
    const isAbove =
      clubJob === ClubJob.leader || (clubJob === ClubJob.deputy && member?.job === ClubJob.member)
    if (member && isAbove) expel(member, clubOf(player.role)!)
  })

  /** A second press finds that he has a club. */
  function create(player: Playing, name: string) {
    const { role } = player
    if (clubOf(role)) return
    const width = [...name].reduce((sum, letter) => sum + (letter > '\x7f' || letter === '^' ? 2 : 1), 0)
    const isLegal =
      LEGAL_NAME.test(name) && isPlainName(name) && width >= NAME_WIDTH.least && width <= NAME_WIDTH.most
    if (hasJustLeft(role)) return tell.joinTip(player, JoinTip.tooSoon)
    if (!isLegal) return tell.joinTip(player, JoinTip.nameIllegal)
    if (clubs.list().some(club => club.name === name)) return tell.joinTip(player, JoinTip.nameTaken)
    if (!pay(player, { anyDiamonds: FOUNDING_PRICE })) return
    const club = found(role, name)
    player.post(messages.createClubReply, { isDone: true })
    announce(world.playing(), 97, [role.self.nick, name])
    sendApplicants(club)
  }
}

/** Who has lost his club has nothing more to do in its copies. Wayfarers are there for whoever fights. */
function leadOut({ world, id }: Role) {
  const hero = world.findPlayer(id)?.hero
  if (hero?.ownZone && CLUB_COPIES.includes(hero.ownZone.copyId)) hero.comeHome()
}

function donate(player: Playing, kind: number) {
  const { role } = player
  const club = clubOf(role)
  if (!club) return tell.joinTip(player, JoinTip.joinFirst)
  const standing = standingOf(role)
  let worth: number
  if (kind === Donation.diamonds) {
    if (role.self.vipLevel < DIAMOND_GIFT.vipLevel || !pay(player, { anyDiamonds: DIAMOND_GIFT.price }))
      return
    standing.diamondGifts++
    worth = DIAMOND_GIFT.worth
  } else if (kind === Donation.copper) {
    const { price, mostADay, mostOfClub } = COPPER_GIFT
    if (standing.copperGifts >= mostADay || club.copperCount >= mostOfClub)
      return player.tip('已达今日最高捐献次数!')
    if (!pay(player, { copper: price })) return
    standing.copperGifts++
    club.copperCount++
    worth = COPPER_GIFT.worth
  } else return
  club.gain(worth)
  changeMoney(player, 'contribution', worth)
  player.post(messages.donateReply, { kind })
  tell.tellEverybody(club)
}

function beginDay(world: World) {
  for (const role of world.roles.values()) standingOf(role).beginDay()
  // Who has asked too many clubs may go on.
  for (const player of world.playing()) if (!clubOf(player.role)) tell.tellOwnApplications(player)
  for (const club of clubsOf(world).list()) {
    club.copperCount = club.growth = 0
    // Who exists only in its list comes as often as ever.
    for (const member of club.members) if (!world.roles.has(member.person.id)) member.seenAt += DAY
    const others = club.members.filter(member => !club.hasPlayer(member)).length
    // Clubs without players keep house by themselves.
    if (others === club.members.length) continue
    // Members without a player give what a day allows.
    club.gain(others * COPPER_GIFT.mostADay * COPPER_GIFT.worth)
    club.gain(-UPKEEP)
    if (club.wealth < DEEPEST_DEBT) end(club)
  }
}
