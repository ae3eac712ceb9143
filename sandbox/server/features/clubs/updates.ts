import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { ClubListItem, ClubPageRecord } from '../../../../src/features/club/ClubList'
import * as messages from '../../../../src/features/club/clubMessages'
import * as records from '../../../../src/features/club/clubRecords'
import { BriefPlayerRecord } from '../../../../src/features/social/BriefPlayerRecord'
import type { ByteArray } from '../../../../src/net/ByteArray'
import { filled } from '../../../../src/net/wire'
import { type Club, clubHistoryOf, clubOf, clubsOf, type Member } from '../../clubs'
import { HOME_SERVER } from '../../gameServers'
import { countMoney, earnedContributionOf } from '../../money'
import type { ActivePlayer } from '../../Player'
import { perOwner } from '../../perOwner'
import type { Role } from '../../Role'
import type { World } from '../../World'
import { refuseEntry } from '../../world/travel'

const CLUBS_ON_PAGE = 6
/**
 * An officer gets a list of at most this many applicants, the longest waiting first. The next ones appear when he opens
 * the window again.
 */
const MAX_LISTED_APPLICANTS = 100

/** The messages that are sent again when a player joins or leaves a club or gets another job in it. */
const CLUB_MESSAGES = new Set([
  'CLUB_INFO',
  'CLUB_MYDATA',
  'CLUB_APPLY_LIST',
  'CLUB_XINFA_INFO',
  'CLUB_BOSS_COPYINFO',
  'CLUB_EXPEDITION_BOSS_HP',
  'FAMILY_TREASURES_BASE_INFO',
  'FAMILY_TREASURES_MY_TRE',
  'FAMILY_TREASURES_HELP_LIST',
] as const)

// ---- to one player

export function sendClub(player: ActivePlayer) {
  const club = clubOf(player.role)
  player.post(messages.clubReply, club ? describeClub(club) : new records.ClubRecord())
}

/** Sends the player's job, contribution and donations, and the rewards of the club's tree that he has claimed. */
export function sendOwnClubData(player: ActivePlayer) {
  const { role } = player
  const history = clubHistoryOf(role)
  player.post(
    messages.ownClubReply,
    filled(records.OwnClubRecord, {
      job: role.self.clubJob,
      contribution: countMoney(role, 'contribution'),
      totalContribution: earnedContributionOf(role),
      yuanbaoCount: history.diamondDonations,
      copperCount: history.copperDonations,
      godTreeAwards: [...history.claimedTreeAwards],
    }),
  )
}

/** Only officers see the applicants. */
export function sendApplicants(player: ActivePlayer) {
  const { role } = player
  const club = role.self.clubJob === records.ClubJob.member ? undefined : clubOf(role)
  const applys = [...(club?.applicants ?? [])].slice(0, MAX_LISTED_APPLICANTS).map(({ id, self }) => {
    const { serverId, nick: name, level, career, vipLevel, combat: fight } = self
    return filled(BriefPlayerRecord, { serverId, userId: id, name, level, career, vipLevel, fight })
  })
  player.post(messages.applicationsReply, filled(records.ClubApplicationsRecord, { applys }))
}

export function sendMembers(player: ActivePlayer) {
  const members = clubOf(player.role)?.members.map(member => describeMember(player.role.world, member))
  player.post(messages.clubMembersReply, filled(records.ClubMembersRecord, { members: members ?? [] }))
}

/**
 * Sends a player's open applications. The page of the club list that he looks at is sent again after them, since the
 * client returns to page 1.
 */
export function sendOwnApplications(player: ActivePlayer) {
  const { role } = player
  const applied = clubsOf(role.world)
    .list()
    .filter(({ applicants }) => applicants.has(role))
  player.post(
    messages.ownApplicationsReply,
    filled(records.ClubRequestsRecord, {
      selfRequteList: applied.map(({ id }) => id),
      selfRequteNum: clubHistoryOf(role).applications,
    }),
  )
  sendClubPage(player)
}

export function sendClubPage(player: ActivePlayer) {
  const { page } = clubHistoryOf(player.role)
  const clubs = clubsOf(player.role.world).list()
  const first = (page - 1) * CLUBS_ON_PAGE
  player.post(
    messages.clubPageReply,
    filled(ClubPageRecord, {
      totalClubCount: clubs.length,
      page,
      clubs: clubs
        .slice(first, first + CLUBS_ON_PAGE)
        .map((club, i) => describeListedClub(club, first + i + 1)),
    }),
  )
}

/** Shows one of the texts about clubs that the client has itself. `type` is one of `JoinTip`. */
export function sendJoinTip(player: ActivePlayer | undefined, type: number, club = '') {
  player?.post(messages.joinTipReply, { type, club })
}

/** Refuses to take the player into a copy. The reason is one of `JoinTip`. */
export function refuseWithJoinTip(player: ActivePlayer, type: number) {
  sendJoinTip(player, type)
  refuseEntry(player)
}

// ---- to the whole club

export function sendClubToPlayers(club: Club) {
  club.postToPlayers(messages.clubReply, describeClub(club))
}

/**
 * Sends the list of members to all players in the role's club. It shows each member's contribution and whether he is
 * online.
 */
export function sendMembersToPlayers({ role }: { role: Role }) {
  for (const player of clubOf(role)?.players ?? []) sendMembers(player)
}

/** Updates a role in the lists of members and applicants that show it. */
export function updatePersonInLists(role: Role) {
  const club = clubOf(role)
  sendMembersToPlayers({ role })
  if (club) sendClubToPlayers(club)
  for (const { applicants, officers } of clubsOf(role.world).byId.values()) {
    if (applicants.has(role)) officers.forEach(sendApplicants)
  }
}

// ---- the club's name over a character's head

/** The club that the player's client shows. `isOutdated` is set if it changed while he was between two maps. */
const shownClubOf = perOwner((player: ActivePlayer) => ({
  clubKey: clubKeyOf(player.role),
  isOutdated: false,
}))

/**
 * Sends a character's new club or job to everybody who sees him, and all data of the new club to his own client. Between
 * two maps the client ignores this, so it is sent when he arrives.
 */
export function sendClubChange(role: Role) {
  const hero = role.world.findHero(role.id)
  if (!hero) return
  const { player } = hero
  if (!player) return hero.broadcast(ProtocolCodes.PLAYER_CLUB_UPDATE, out => writeClub(role, out))
  const shown = shownClubOf(player)
  const clubKey = clubKeyOf(role)
  const isBetweenMaps = !hero.zone
  shown.isOutdated = isBetweenMaps
  // The message opens the player's club window, so it is only sent when something has changed.
  if (isBetweenMaps || shown.clubKey === clubKey) return
  shown.clubKey = clubKey
  hero.broadcast(ProtocolCodes.PLAYER_CLUB_UPDATE, out => writeClub(role, out))
  role.world.loginData.send(player, CLUB_MESSAGES)
}

export function sendClubChangesOnArrival(world: World) {
  // Notes which club the login reply contains.
  world.playerEntered.listen(player => shownClubOf(player))
  world.playerArrived.listen(player => {
    if (shownClubOf(player).isOutdated) sendClubChange(player.role)
  })
}

/** Equal keys mean that the message about a character's club would be the same. */
function clubKeyOf({ self: { clubId, clubName, clubJob } }: Role) {
  return `${clubId} ${clubName} ${clubJob}`
}

function writeClub({ id, self }: Role, out: ByteArray) {
  out.writeNumber(id)
  out.writeNumber(self.clubId)
  out.writeString(self.clubName)
  out.writeByte(self.clubJob)
}

// ---- records

function describeClub(club: Club) {
  const { id, level, name, wealth, notice: descript, combatPower: fight, members, leader, admission } = club
  return filled(records.ClubRecord, {
    serverId: HOME_SERVER,
    id,
    level,
    name,
    wealth,
    descript,
    rank: clubsOf(club.world).list().indexOf(club) + 1,
    fight,
    memberCount: members.length,
    masterName: leader.person.self.nick,
    autoInFightLevel: admission,
    totalCopperCount: club.copperDonations,
    godTreeNum: club.treeGrowth,
  })
}

function describeListedClub(club: Club, rank: number) {
  const { id: clubId, name: clubName, level: clubLevel, combatPower: totalFight, leader, admission } = club
  return filled(ClubListItem, {
    serverId: HOME_SERVER,
    clubId,
    clubName,
    clubLevel,
    rank,
    totalFight,
    memberCount: club.members.length,
    masterId: leader.person.id,
    masterName: leader.person.self.nick,
    autoInFightLevel: admission,
  })
}

function describeMember(world: World, { person, job, seenAt }: Member) {
  const { nick: name, level, combat: fight, vipLevel, serverId } = person.self
  const role = world.roles.get(person.id)
  return filled(records.ClubMemberInfo, {
    serverId,
    userId: person.id,
    name,
    level,
    // Only players earn contribution. For other members the list shows a number that suits their strength.
    gongxian: role?.account ? earnedContributionOf(role) : Math.floor(fight / 32),
    fight,
    onlineState: world.findHero(person.id) !== undefined,
    lastOnlineTime: seenAt,
    job,
    vipLevel,
  })
}
