import { ClubAdmission, ClubJob } from '../../src/features/club/clubRecords'
import { MAX_MEMBERS } from '../../src/features/club/clubRules'
import type { Message } from '../../src/net/message'
import { DAY } from './Clock'
import type { ActivePlayer } from './Player'
import { perOwner } from './perOwner'
import type { Role } from './Role'
import { Signal } from './Signal'
import type { World } from './World'

const WEALTH_PER_CLUB_LEVEL = 20_000
const MAX_LEVEL = 10

/** What lists show of a club's member. Clubs that the server has created also list members who have no role. */
export interface Person {
  readonly id: number
  readonly self: Pick<Role['self'], 'nick' | 'level' | 'combat' | 'vipLevel' | 'serverId'>
}

export interface Member {
  readonly person: Person
  /** In seconds. */
  readonly joinedAt: number
  /** One of `ClubJob`. */
  job: number
  /** When the member was last online, in seconds. */
  seenAt: number
}

export class Club {
  wealth = 0
  notice = ''
  /** One of `ClubAdmission`. */
  admission: number = ClubAdmission.nobody
  /** How often members have donated copper today. */
  copperDonations = 0
  /** Today's growth of the club's tree. */
  treeGrowth = 0
  readonly members: Member[] = []
  readonly applicants = new Set<Role>()
  /** All wealth that the club has ever earned. It determines the club's level. */
  private totalWealth = 0
  /** Whether a leader who is a bot accepts applications. */
  acceptsApplicants = true

  constructor(
    readonly world: World,
    readonly id: number,
    readonly name: string,
    /** In seconds. */
    readonly foundedAt: number,
  ) {}

  get level() {
    return Math.min(MAX_LEVEL, 1 + Math.floor(this.totalWealth / WEALTH_PER_CLUB_LEVEL))
  }

  /** The combat power of all members. */
  get combatPower() {
    return this.members.reduce((sum, { person }) => sum + person.self.combat, 0)
  }

  get leader() {
    return this.members.find(({ job }) => job === ClubJob.leader) ?? this.members[0]!
  }

  get isFull() {
    return this.members.length >= MAX_MEMBERS
  }

  /** The members who are online, without bots. */
  get players(): ActivePlayer[] {
    return this.world.activePlayers().filter(({ role }) => role.self.clubId === this.id)
  }

  get officers() {
    return this.players.filter(({ role }) => role.self.clubJob !== ClubJob.member)
  }

  /** Whether the member is a player, not a bot or a member who exists only in the club's list. */
  isPlayer({ person }: Member) {
    return Boolean(this.world.roles.get(person.id)?.account)
  }

  findMember(userId: number) {
    return this.members.find(({ person }) => person.id === userId)
  }

  addWealth(wealth: number) {
    this.wealth += wealth
    this.totalWealth += Math.max(0, wealth)
  }

  postToPlayers<T>(message: Message<T>, values: T) {
    for (const player of this.players) player.post(message, values)
  }
}

/** The clubs of a world. Joining and leaving are in `features/clubs/`. */
class Clubs {
  readonly byId = new Map<number, Club>()
  readonly memberJoined = new Signal<[Role, Club]>()
  readonly memberLeft = new Signal<[Role, Club]>()

  /** All clubs, those with the highest combat power first. */
  list() {
    return [...this.byId.values()].sort(
      (one, other) => other.combatPower - one.combatPower || one.id - other.id,
    )
  }
}

export const clubsOf = perOwner((_world: World) => new Clubs())

export function clubOf({ world, self }: Role) {
  return clubsOf(world).byId.get(self.clubId)
}

export function areClubMates({ self }: Role, other: Role) {
  return self.clubId > 0 && self.clubId === other.self.clubId
}

/** Members who joined less than a day ago may not fight the club's boss. */
export function isNewMember(role: Role) {
  const member = clubOf(role)?.findMember(role.id)
  return !member || role.world.clock.seconds - member.joinedAt < DAY
}

/** What a role keeps when it joins another club. */
class ClubHistory {
  /** How often the role has trained club skills, in all its clubs. */
  trainings = 0
  /** When the role last left a club without being expelled, in seconds. */
  leftAt = Number.NEGATIVE_INFINITY
  /** The page of the club list that the player is looking at. */
  page = 1

  // Reset every day:
  applications = 0
  diamondDonations = 0
  copperDonations = 0
  readonly claimedTreeAwards = new Set<number>()

  beginDay() {
    this.applications = this.diamondDonations = this.copperDonations = 0
    this.claimedTreeAwards.clear()
  }
}

export const clubHistoryOf = perOwner((_role: Role) => new ClubHistory())
