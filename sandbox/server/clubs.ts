import { ClubAdmission, ClubJob } from '../../src/features/club/clubRecords'
import { MOST_MEMBERS } from '../../src/features/club/clubRules'
import type { Message } from '../../src/net/message'
import { keep } from './keep'
import { countMoney } from './money'
import type { Playing } from './Player'
import type { Role } from './Role'
import { Signal } from './Signal'
import type { World } from './World'

export const DAY = 86400
const LEVEL_WORTH = 20_000
const TOP_LEVEL = 10

/** What a list of members says of somebody. Old clubs have some who exist nowhere else. */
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
  /** When he was last there, in seconds. */
  seenAt: number
}

export class Club {
  wealth = 0
  notice = ''
  /** One of `ClubAdmission`. */
  admission: number = ClubAdmission.nobody
  /** How often copper was given today. */
  copperCount = 0
  /** Of the tree, today. */
  growth = 0
  readonly members: Member[] = []
  readonly applicants = new Set<Role>()
  /** All that it ever gained. */
  private earned = 0
  /** Whether a leader whom nobody plays takes who asks. */
  isKind = true

  constructor(
    readonly world: World,
    readonly id: number,
    readonly name: string,
    /** In seconds. */
    readonly foundedAt: number,
  ) {}

  get level() {
    return Math.min(TOP_LEVEL, 1 + Math.floor(this.earned / LEVEL_WORTH))
  }

  get fight() {
    return this.members.reduce((sum, { person }) => sum + person.self.combat, 0)
  }

  get master() {
    return this.members.find(({ job }) => job === ClubJob.leader) ?? this.members[0]!
  }

  get isFull() {
    return this.members.length >= MOST_MEMBERS
  }

  /** Those of its members who play at this moment. */
  get players(): Playing[] {
    return this.world.playing().filter(({ role }) => role.self.clubId === this.id)
  }

  get officers() {
    return this.players.filter(({ role }) => role.self.clubJob !== ClubJob.member)
  }

  /** The others are wayfarers, or exist only in its list. */
  hasPlayer({ person }: Member) {
    return Boolean(this.world.roles.get(person.id)?.account)
  }

  find(userId: number) {
    return this.members.find(({ person }) => person.id === userId)
  }

  gain(wealth: number) {
    this.wealth += wealth
    this.earned += Math.max(0, wealth)
  }

  tell<T>(message: Message<T>, values: T) {
    for (const player of this.players) player.post(message, values)
  }
}

/** The clubs of a world. How one comes into a club and out of it is written in `features/clubs/`. */
class Clubs {
  readonly byId = new Map<number, Club>()
  readonly joined = new Signal<[Role, Club]>()
  readonly left = new Signal<[Role, Club]>()

  /** The strongest first. */
  list() {
    return [...this.byId.values()].sort((one, other) => other.fight - one.fight || one.id - other.id)
  }
}

export const clubsOf = keep((_world: World) => new Clubs())

export function clubOf({ world, self }: Role) {
  return clubsOf(world).byId.get(self.clubId)
}

export function areClubMates({ self }: Role, other: Role) {
  return self.clubId > 0 && self.clubId === other.self.clubId
}

/** Who joined within the last day may not fight the club's boss. */
export function isNewMember(role: Role) {
  const member = clubOf(role)?.find(role.id)
  return !member || role.world.clock.seconds - member.joinedAt < DAY
}

/** How a role stands with clubs, whichever he is in. */
class Standing {
  /** What he has learned in all his clubs. */
  trainings = 0
  /** When he left a club by himself, in seconds. */
  leftAt = Number.NEGATIVE_INFINITY
  /** The page of the clubs that he looks at. */
  page = 1

  // Of today
  applications = 0
  diamondGifts = 0
  copperGifts = 0
  readonly treeAwards = new Set<number>()

  private total = 0
  private counted = 0

  constructor(private readonly role: Role) {}

  /** All that he ever earned: it stays when he spends. */
  get contribution() {
    const count = countMoney(this.role, 'contribution')
    this.total += Math.max(0, count - this.counted)
    this.counted = count
    return this.total
  }

  beginDay() {
    this.applications = this.diamondGifts = this.copperGifts = 0
    this.treeAwards.clear()
  }
}

export const standingOf = keep((role: Role) => new Standing(role))
