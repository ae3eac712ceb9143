import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { ClubListItem, ClubPageRecord } from '../../../../src/features/club/ClubList'
import * as messages from '../../../../src/features/club/clubMessages'
import * as records from '../../../../src/features/club/clubRecords'
import { BriefPlayerRecord } from '../../../../src/features/social/BriefPlayerRecord'
import { filled } from '../../../../src/net/wire'
import { type Club, clubOf, clubsOf, type Member, standingOf } from '../../clubs'
import { HOME_SERVER } from '../../gameServers'
import { keep } from '../../keep'
import { countMoney } from '../../money'
import type { Playing } from '../../Player'
import type { Role } from '../../Role'
import type { World } from '../../World'

const CLUBS_ON_PAGE = 6
/** Nobody may look for months: who has waited longest is read first, the others when the window is opened anew. */
const MOST_APPLICANTS = 100

/** What a change of his club makes new for a player. */
const clubData = new Set([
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

export function tellClub(player: Playing) {
  const club = clubOf(player.role)
  player.post(messages.clubReply, club ? describe(club) : new records.ClubRecord())
}

export function tellStanding(player: Playing) {
  const { role } = player
  const standing = standingOf(role)
  player.post(
    messages.ownClubReply,
    filled(records.OwnClubRecord, {
      job: role.self.clubJob,
      contribution: countMoney(role, 'contribution'),
      totalContribution: standing.contribution,
      yuanbaoCount: standing.diamondGifts,
      copperCount: standing.copperGifts,
      godTreeAwards: [...standing.treeAwards],
    }),
  )
}

/** Only who has an office reads who would like to join. */
export function tellApplicants(player: Playing) {
  const { role } = player
  const club = role.self.clubJob === records.ClubJob.member ? undefined : clubOf(role)
  const applys = [...(club?.applicants ?? [])].slice(0, MOST_APPLICANTS).map(({ id, self }) => {
    const { serverId, nick: name, level, career, vipLevel, combat: fight } = self
    return filled(BriefPlayerRecord, { serverId, userId: id, name, level, career, vipLevel, fight })
  })
  player.post(messages.applicationsReply, filled(records.ClubApplicationsRecord, { applys }))
}

export function tellMembers(player: Playing) {
  const members = clubOf(player.role)?.members.map(member => describeMember(player.role.world, member))
  player.post(messages.clubMembersReply, filled(records.ClubMembersRecord, { members: members ?? [] }))
}

/** To which clubs he has applied, and then the page that he looks at: the first leads his client back to page 1. */
export function tellOwnApplications(player: Playing) {
  const { role } = player
  const applied = clubsOf(role.world)
    .list()
    .filter(({ applicants }) => applicants.has(role))
  player.post(
    messages.ownApplicationsReply,
    filled(records.ClubRequestsRecord, {
      selfRequteList: applied.map(({ id }) => id),
      selfRequteNum: standingOf(role).applications,
    }),
  )
  tellPage(player)
}

export function tellPage(player: Playing) {
  const { page } = standingOf(player.role)
  const clubs = clubsOf(player.role.world).list()
  const first = (page - 1) * CLUBS_ON_PAGE
  player.post(
    messages.clubPageReply,
    filled(ClubPageRecord, {
      totalClubCount: clubs.length,
      page,
      clubs: clubs.slice(first, first + CLUBS_ON_PAGE).map((club, i) => {
        const { id: clubId, name: clubName, level: clubLevel, fight: totalFight, master, admission } = club
        return filled(ClubListItem, {
          serverId: HOME_SERVER,
          clubId,
          clubName,
          clubLevel,
          rank: first + i + 1,
          totalFight,
          memberCount: club.members.length,
          masterId: master.person.id,
          masterName: master.person.self.nick,
          autoInFightLevel: admission,
        })
      }),
    }),
  )
}

export function joinTip(player: Playing | undefined, type: number, club = '') {
  player?.post(messages.joinTipReply, { type, club })
}

// ---- to the whole club

export function tellEverybody(club: Club) {
  club.tell(messages.clubReply, describe(club))
}

/** What each has given, and whether he is there, stands in everybody's list. */
export function tellMates({ role }: { role: Role }) {
  for (const player of clubOf(role)?.players ?? []) tellMembers(player)
}

/** Who lists him, as a member or as one who would like to be, reads him anew. */
export function tellPerson(role: Role) {
  const club = clubOf(role)
  tellMates({ role })
  if (club) tellEverybody(club)
  for (const { applicants, officers } of clubsOf(role.world).byId.values()) {
    if (applicants.has(role)) officers.forEach(tellApplicants)
  }
}

// ---- his club over everybody's head

const shownOf = keep((player: Playing) => ({ sign: signOf(player.role), isDue: false }))

/** All who see him are told, and he himself. Between two maps he hears nothing: it waits until he has arrived. */
export function showClub(role: Role) {
  const hero = role.world.findHero(role.id)
  if (!hero) return
  const { player } = hero
  if (!player) return hero.tell(ProtocolCodes.PLAYER_CLUB_UPDATE, out => writeClub(role, out))
  const shown = shownOf(player)
  shown.isDue = !hero.zone
  // It opens his window, which is worth it for news only.
  if (shown.isDue || shown.sign === signOf(role)) return
  shown.sign = signOf(role)
  hero.tell(ProtocolCodes.PLAYER_CLUB_UPDATE, out => writeClub(role, out))
  role.world.ownData.send(player, clubData)
}

export function followArrivals(world: World) {
  // The login has told what he is in.
  world.entered.follow(player => shownOf(player))
  world.arrived.follow(player => {
    if (shownOf(player).isDue) showClub(player.role)
  })
}

function signOf({ self: { clubId, clubName, clubJob } }: Role) {
  return `${clubId} ${clubName} ${clubJob}`
}

function writeClub({ id, self }: Role, out: Parameters<Parameters<Playing['send']>[1] & object>[0]) {
  out.writeNumber(id)
  out.writeNumber(self.clubId)
  out.writeString(self.clubName)
  out.writeByte(self.clubJob)
}

// ---- records

function describe(club: Club) {
  const { id, level, name, wealth, notice: descript, fight, members, master, admission } = club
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
    masterName: master.person.self.nick,
    autoInFightLevel: admission,
    totalCopperCount: club.copperCount,
    godTreeNum: club.growth,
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
    gongxian: role?.account ? standingOf(role).contribution : fight >> 5,
    fight,
    onlineState: world.findHero(person.id) !== undefined,
    lastOnlineTime: seenAt,
    job,
    vipLevel,
  })
}
