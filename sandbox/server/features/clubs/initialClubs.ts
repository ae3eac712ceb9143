import { ClubAdmission, ClubJob } from '../../../../src/features/club/clubRecords'
import { MAX_MEMBERS } from '../../../../src/features/club/clubRules'
import { DAY } from '../../Clock'
import { Club, clubsOf, type Person } from '../../clubs'
import { HOME_SERVER } from '../../gameServers'
import type { Role } from '../../Role'
import type { World } from '../../World'
import { expeditionProgressOf } from './ExpeditionProgress'

interface InitialClub {
  name: string
  /** Number of members that exist only in the club's list. */
  members: number
  admission?: number
  /** Whether the club's leader accepts applications. True by default. */
  acceptsApplicants?: boolean
}

const { level60, vip } = ClubAdmission

/** The clubs that exist before any player comes, the strongest first. */
const initialClubs: readonly InitialClub[] = [
  { name: '凌霄阁', members: 9 },
  { name: '青云门', members: MAX_MEMBERS },
  { name: '沧海盟', members: 16, admission: level60 },
  { name: '紫金殿', members: 15, admission: vip },
  { name: '听雨轩', members: 13 },
  { name: '孤鸿会', members: 12, acceptsApplicants: false },
  { name: '落霞山庄', members: 12 },
  { name: '明月楼', members: 11 },
  { name: '天机阁', members: 11 },
  { name: '踏雪堂', members: 10 },
  { name: '流云宗', members: 10 },
  { name: '百花谷', members: 9 },
  { name: '醉剑坊', members: 9 },
  { name: '长风镖局', members: 8 },
  { name: '寒江渡', members: 8 },
  { name: '碧落宫', members: 7 },
  { name: '烟雨坞', members: 7 },
  { name: '玄武堂', members: 6 },
  { name: '归雁坡', members: 6 },
  { name: '松涛书院', members: 5 },
  { name: '竹影居', members: 5 },
  { name: '星罗门', members: 4 },
  { name: '白鹿洞', members: 4 },
  { name: '半山亭', members: 3 },
]

const FAMILY_NAMES = '李王张刘陈杨赵黄周吴徐孙朱马胡郭何林高罗'
const GIVEN_NAMES = ['云飞', '若水', '长风', '清欢', '子衿', '星河', '青崖', '知秋']

/** The leaders of the initial clubs have a combat power between these limits. */
const MIN_LEADER_COMBAT_POWER = 40_000
const MAX_LEADER_COMBAT_POWER = 160_000
/** Every second bot is a member of an initial club. */
const BOTS_PER_CLUB_MEMBER = 2
/** Of the bots in clubs, three in five join the strongest one: enough to fight its bosses beside a player. */
const isInFirstClub = (i: number) => i % 5 < 3
/** The bots that do not join the strongest club are spread over this many others. */
const HOST_CLUB_COUNT = 3
/** The first members in a club's list have these jobs. */
const OFFICER_JOBS = [ClubJob.leader, ClubJob.deputy]

/** Adds the clubs that exist before any player comes. */
export function createInitialClubs(world: World) {
  for (const [index, club] of initialClubs.entries()) createInitialClub(world, club, index)
  const [firstClub, ...otherClubs] = [...clubsOf(world).byId.values()]
  // The bots that do not join the first club help players in other clubs that admit them.
  const hosts = otherClubs
    .filter(({ acceptsApplicants, isFull }) => acceptsApplicants && !isFull)
    .slice(0, HOST_CLUB_COUNT)
  const bots = world.bots.filter((_, i) => i % BOTS_PER_CLUB_MEMBER === 0)
  for (const [i, { role }] of bots.entries()) {
    const joinsFirst = isInFirstClub(i) && !firstClub.isFull
    addRole(role, joinsFirst ? firstClub : hosts[i % hosts.length])
  }
}

/** Clubs with a higher index are weaker. */
function createInitialClub(
  world: World,
  { name, members, admission, acceptsApplicants = true }: InitialClub,
  index: number,
) {
  const club = new Club(world, world.nextId(), name, world.openTime - 30 * DAY)
  clubsOf(world).byId.set(club.id, club)
  if (admission !== undefined) club.admission = admission
  club.acceptsApplicants = acceptsApplicants
  club.addWealth(20_000 + 4000 * (initialClubs.length - index))
  club.notice = `${name}欢迎四方道友。`
  const leadersCombat =
    MAX_LEADER_COMBAT_POWER -
    ((MAX_LEADER_COMBAT_POWER - MIN_LEADER_COMBAT_POWER) * index) / initialClubs.length
  for (let i = 0; i < members; i++) {
    const combat = Math.round(leadersCombat * (1 - i / 40))
    addListedMember(club, makePerson(world, index * MAX_MEMBERS + i, combat), i)
  }
}

/** Makes the test role 云中鹤 deputy of the strongest club. This club gets wealth and progress that suit him. */
export function addVeteranToClub(role: Role) {
  const [club] = clubsOf(role.world).byId.values()
  if (!club) return
  while (club.isFull) club.members.pop()
  club.addWealth(200_000)
  club.treeGrowth = 430
  const progress = expeditionProgressOf(club)
  for (let stage = 0; stage < 7; stage++) progress.finishStage()
  // The eighth boss is wounded.
  progress.damage += 600_000
  addRole(role, club, ClubJob.deputy)
}

function addRole(role: Role, club: Club, job: number = ClubJob.member) {
  club.members.push({ person: role, joinedAt: club.foundedAt, job, seenAt: club.world.clock.seconds })
  Object.assign(role.self, { clubId: club.id, clubName: club.name, clubLevel: club.level, clubJob: job })
}

/** Members further down the list were online a longer time ago. */
function addListedMember(club: Club, person: Person, index: number) {
  const job = OFFICER_JOBS[index] ?? ClubJob.member
  const seenAt = club.world.clock.seconds - 5000 - index * 23_000
  club.members.push({ person, joinedAt: club.foundedAt, job, seenAt })
}

/** Names, levels and VIP levels vary with the seed. */
function makePerson(world: World, seed: number, combat: number): Person {
  const familyName = FAMILY_NAMES[(seed * 7 + Math.floor(seed / MAX_MEMBERS)) % FAMILY_NAMES.length]
  const givenName = GIVEN_NAMES[Math.floor(seed / FAMILY_NAMES.length + seed) % GIVEN_NAMES.length]
  const self = {
    nick: familyName + givenName,
    level: 45 + ((seed * 7) % 30),
    combat,
    vipLevel: seed % 4,
    serverId: HOME_SERVER,
  }
  return { id: world.nextId(), self }
}
