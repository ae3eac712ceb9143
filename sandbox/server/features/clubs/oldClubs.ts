import { ClubAdmission, ClubJob } from '../../../../src/features/club/clubRecords'
import { MOST_MEMBERS } from '../../../../src/features/club/clubRules'
import { DAY } from '../../Clock'
import { Club, clubsOf, type Person } from '../../clubs'
import { HOME_SERVER } from '../../gameServers'
import type { Role } from '../../Role'
import type { World } from '../../World'
import { expeditionProgressOf } from './ExpeditionProgress'

interface OldClub {
  name: string
  /** Number of members that exist only in the club's list. */
  members: number
  admission?: number
  /** Whether its leader accepts applications, as nearly all do. */
  isKind?: boolean
}

const { level60, vip } = ClubAdmission

const oldClubs: readonly OldClub[] = [
  { name: '凌霄阁', members: 9 },
  { name: '青云门', members: MOST_MEMBERS },
  { name: '沧海盟', members: 16, admission: level60 },
  { name: '紫金殿', members: 15, admission: vip },
  { name: '听雨轩', members: 13 },
  { name: '孤鸿会', members: 12, isKind: false },
  ...[
    ['落霞山庄', 12],
    ['明月楼', 11],
    ['天机阁', 11],
    ['踏雪堂', 10],
    ['流云宗', 10],
    ['百花谷', 9],
    ['醉剑坊', 9],
    ['长风镖局', 8],
    ['寒江渡', 8],
    ['碧落宫', 7],
    ['烟雨坞', 7],
    ['玄武堂', 6],
    ['归雁坡', 6],
    ['松涛书院', 5],
    ['竹影居', 5],
    ['星罗门', 4],
    ['白鹿洞', 4],
    ['半山亭', 3],
  ].map(([name, members]) => ({ name: String(name), members: Number(members) })),
]

const FAMILY_NAMES = '李王张刘陈杨赵黄周吴徐孙朱马胡郭何林高罗'
const GIVEN_NAMES = ['云飞', '若水', '长风', '清欢', '子衿', '星河', '青崖', '知秋']

const WEAKEST_COMBAT = 40_000
const STRONGEST_COMBAT = 160_000
/** One in so many bots is in a club. */
const BOTS_PER_MEMBER = 2
/** Three fifths of these bots are in the first club: enough to fight its bosses beside a player. */
const isInFirstClub = (i: number) => i % 5 < 3
const HOST_CLUB_COUNT = 3
/** Of the first members in the list. */
const OFFICES = [ClubJob.leader, ClubJob.deputy]

/** Adds the clubs that exist before any player comes. */
export function foundOldClubs(world: World) {
  const bots = world.bots.filter((_, i) => i % BOTS_PER_MEMBER === 0).map(({ role }) => role)
  for (const [place, oldClub] of oldClubs.entries()) foundOldClub(world, oldClub, place)
  const [first, ...others] = [...clubsOf(world).byId.values()]
  // The other bots join clubs to which players are likely to apply, and help them there.
  const hosts = others
    .filter(({ acceptsApplicants, isFull }) => acceptsApplicants && !isFull)
    .slice(0, HOST_CLUB_COUNT)
  bots.forEach((role, i) => {
    const club = isInFirstClub(i) && !first!.isFull ? first! : hosts[i % hosts.length]!
    addRole(role, club)
  })
}

/** Clubs further down the list are weaker. */
function foundOldClub(world: World, { name, members, admission, isKind = true }: OldClub, place: number) {
  const club = new Club(world, world.nextId(), name, world.openTime - 30 * DAY)
  clubsOf(world).byId.set(club.id, club)
  if (admission !== undefined) club.admission = admission
  club.acceptsApplicants = isKind
  club.addWealth(20_000 + 4000 * (oldClubs.length - place))
  club.notice = `${name}欢迎四方道友。`
  const combat = STRONGEST_COMBAT - ((STRONGEST_COMBAT - WEAKEST_COMBAT) * place) / oldClubs.length
  for (let i = 0; i < members; i++) {
    const person = makePerson(world, place * MOST_MEMBERS + i, Math.round(combat * (1 - i / 40)))
    addListedMember(club, person, i)
  }
}

/** 云中鹤, a role with the progress of an old player, becomes deputy of the first club. */
export function addOldPlayer(role: Role) {
  const [first] = [...clubsOf(role.world).byId.values()]
  if (!first) return
  while (first.isFull) first.members.pop()
  first.addWealth(200_000)
  first.treeGrowth = 430
  const progress = expeditionProgressOf(first)
  for (let stage = 0; stage < 7; stage++) progress.finishStage()
  progress.damage += 600_000
  addRole(role, first, ClubJob.deputy)
  return first
}

function addRole(role: Role, club: Club, job: number = ClubJob.member) {
  club.members.push({ person: role, joinedAt: club.foundedAt, job, seenAt: club.world.clock.seconds })
  Object.assign(role.self, { clubId: club.id, clubName: club.name, clubLevel: club.level, clubJob: job })
}

function addListedMember(club: Club, person: Person, place: number) {
  const job = OFFICES[place] ?? ClubJob.member
  const seenAt = club.world.clock.seconds - 5000 - place * 23_000
  club.members.push({ person, joinedAt: club.foundedAt, job, seenAt })
}

function makePerson(world: World, seed: number, combat: number): Person {
  const family = FAMILY_NAMES[(seed * 7 + Math.floor(seed / MOST_MEMBERS)) % FAMILY_NAMES.length]!
  const given = GIVEN_NAMES[Math.floor(seed / FAMILY_NAMES.length + seed) % GIVEN_NAMES.length]!
  const self = {
    nick: family + given,
    level: 45 + ((seed * 7) % 30),
    combat,
    vipLevel: seed % 4,
    serverId: HOME_SERVER,
  }
  return { id: world.nextId(), self }
}
