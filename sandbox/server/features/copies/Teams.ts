import { TeamKind, TeamMemberRecord, teamMessages } from '../../../../src/features/copy/teamMessages'
import type { Message } from '../../../../src/net/message'
import { filled } from '../../../../src/net/wire'
import { copies } from '../../../content/copies'
import { areClubMates, clubOf } from '../../clubs'
import { areFriends, friendsOf } from '../../friends'
import { keep } from '../../keep'
import type { World } from '../../World'
import type { Hero } from '../../world/Hero'
import { Wayfarer } from '../../world/Wayfarer'
import { findRefusal, mayEnter, Refusal } from './mayEnter'
import { waitFor } from './waitFor'

const GOALS: Readonly<Record<TeamKind, number>> = {
  [TeamKind.guard]: copies.SHOUHU_COPYID,
  [TeamKind.bounty]: copies.TGXS_COPYID,
}

const SLOTS = 3
const LEADER = 1
/** Who says nothing for so long has refused; a client does it by itself before. */
const PATIENCE = 15000

/** What became of an invitation or an answer, as the client reads it. */
const Result = {
  fine: 0,
  offline: 2,
  stranger: 3,
  refused: 9,
  taken: 12,
  noEntries: 13,
  inCopy: 14,
  dissolved: 15,
  fullWhenAsked: 16,
  fullWhenAnswered: 19,
}

/** Other refusals have no code. */
const REFUSALS: Readonly<Record<string, number>> = {
  [Refusal.noEntries]: Result.noEntries,
  [Refusal.inCopy]: Result.inCopy,
}

const CLUB = 1

/** Some who go into a copy or for a bounty together. */
export class Team {
  /** The leader's is the first; who leaves keeps nobody else from his place. */
  readonly slots: (Hero | null)[]

  constructor(
    readonly kind: TeamKind,
    leader: Hero,
    /** The bounty's, from 1. */
    readonly position: number,
  ) {
    this.slots = [leader, ...Array<null>(SLOTS - 1).fill(null)]
  }

  get members() {
    return this.slots.filter(hero => hero !== null)
  }

  get leader() {
    return this.slots[0]
  }

  get messages() {
    return teamMessages[this.kind]
  }

  /** Where somebody can stand, or -1. A wayfarer, who decides sooner, makes room for who plays. */
  findRoom({ player }: Hero) {
    const free = this.slots.indexOf(null)
    return free < 0 && player ? this.slots.findIndex(hero => !hero?.player) : free
  }

  tell<T>(message: Message<T>, values: T) {
    for (const { player } of this.members) player?.post(message, values)
  }

  /** He has asked somebody: with which result, or why that one cannot come. */
  tellLeader(outcome: number | string) {
    const player = this.leader?.player
    const result = typeof outcome === 'number' ? outcome : REFUSALS[outcome]
    if (result === undefined) player?.tip(`对方无法同行：${outcome}`)
    else player?.post(this.messages.inviteResult, { result })
  }

  tellMembers() {
    const members = this.slots.flatMap((hero, i) => (hero ? describe(hero, i + 1) : []))
    this.tell(this.messages.members, { members })
  }
}

/** The teams of a world, and who is asked to join one. */
export class Teams {
  private readonly teams = new Set<Team>()
  private readonly invitations = new Map<Hero, { team: Team; forget(): void }>()

  constructor(private readonly world: World) {}

  find(hero: Hero) {
    return [...this.teams].find(team => team.slots.includes(hero))
  }

  create(hero: Hero, kind: TeamKind, position = 0) {
    const known = this.find(hero)
    // A second press finds the team of the first.
    if (known?.leader === hero && known.kind === kind && known.position === position)
      return known.tellMembers()
    waitFor(hero, () => this.quit(hero))
    const team = new Team(kind, hero, position)
    this.teams.add(team)
    team.tellMembers()
  }

  /**
   * Whom somebody leads into the copy of his team: himself, and all who may enter. The team ends with that, and only
   * who has to stay behind is told.
   */
  take(hero: Hero, kind: TeamKind, position = 0): readonly Hero[] {
    const team = this.find(hero)
    if (team?.leader !== hero || team.kind !== kind || team.position !== position) return []
    this.teams.delete(team)
    const heroes = team.members.filter(each => each === hero || mayEnter(each.role, GOALS[kind], 0))
    for (const member of team.members) {
      if (!heroes.includes(member)) member.player?.post(team.messages.hasQuit, { slot: LEADER })
    }
    return heroes
  }

  /** One by his id, or with 0 a group: 1 the club, 2 the friends. */
  invite(hero: Hero, kind: TeamKind, userId: number, group: number) {
    const team = this.find(hero)
    if (team?.kind !== kind || team.leader !== hero) {
      hero.player?.post(teamMessages[kind].inviteResult, { result: Result.dissolved })
    } else if (!team.slots.includes(null)) team.tellLeader(Result.fullWhenAsked)
    else if (userId > 0) team.tellLeader(this.ask(team, userId))
    else {
      const mates = clubOf(hero.role)?.members.map(({ person }) => person) ?? []
      const results = [...(group === CLUB ? mates : friendsOf(hero.role))].map(({ id }) => this.ask(team, id))
      if (results.includes(Result.fine)) team.tellLeader(Result.fine)
      else hero.player?.tip('当前没有可以邀请的玩家')
    }
  }

  answer(hero: Hero, kind: TeamKind, leaderId: number, isWilling: boolean) {
    const { team, forget } = this.invitations.get(hero) ?? {}
    const result = (code: number) => hero.player?.post(teamMessages[kind].answerResult, { result: code })
    if (!team || team.kind !== kind || team.leader?.id !== leaderId) {
      if (isWilling) result(Result.dissolved)
      return
    }
    forget?.()
    const isThere = this.teams.has(team)
    if (isWilling && isThere) this.join(hero, team)
    else if (isWilling) result(Result.dissolved)
    else if (isThere) team.leader.player?.post(team.messages.answerResult, { result: Result.refused })
  }

  /**
   * Panels send it whenever they close: from who is in no team it is no news. He himself knows, and a late answer would
   * close his next team.
   */
  quit(hero: Hero) {
    const team = this.find(hero)
    if (!team) return
    const others = team.members.filter(member => member !== hero)
    this.remove(team, team.slots.indexOf(hero), team.messages.hasQuit, others)
  }

  kick(hero: Hero, slot: number) {
    const team = this.find(hero)
    const member = team?.slots[slot - 1]
    if (team?.leader !== hero || slot <= 1 || !member) return
    this.remove(team, slot - 1, team.messages.kick, team.members)
    member.player?.tip('你已被请出队伍')
  }

  private join(hero: Hero, team: Team) {
    const refusal = findRefusal(hero.role, GOALS[team.kind], 0)
    const free = team.findRoom(hero)
    if (refusal) {
      hero.player?.tip(refusal)
      team.tellLeader(refusal)
      return
    }
    const result = free < 0 ? Result.fullWhenAnswered : Result.fine
    hero.player?.post(team.messages.answerResult, { result })
    if (free < 0) return
    waitFor(hero, () => this.quit(hero))
    team.slots[free] = hero
    team.tellMembers()
  }

  private remove(team: Team, index: number, message: Message<{ slot: number }>, concerned: readonly Hero[]) {
    for (const { player } of concerned) player?.post(message, { slot: index + 1 })
    if (index === 0) this.teams.delete(team)
    else {
      team.slots[index] = null
      team.tellMembers()
    }
  }

  /** With which result, or why he cannot come. */
  private ask(team: Team, userId: number): number | string {
    const { leader } = team
    const hero = this.world.findHero(userId)
    if (!leader || !hero) return Result.offline
    if (hero === leader || this.find(hero) || this.invitations.has(hero)) return Result.taken
    const isKnown = areFriends(leader.role, hero.role) || areClubMates(leader.role, hero.role)
    if (!isKnown) return Result.stranger
    const refusal = findRefusal(hero.role, GOALS[team.kind], 0)
    if (refusal) return refusal
    const answer = (isWilling: boolean) => this.answer(hero, team.kind, leader.id, isWilling)
    const cancel = this.world.clock.after(PATIENCE, () => answer(false))
    const forget = () => {
      cancel()
      this.invitations.delete(hero)
    }
    this.invitations.set(hero, { team, forget })
    hero.player?.post(team.messages.notice, { userId: leader.id, nick: leader.role.self.nick })
    if (hero instanceof Wayfarer) hero.decide(answer)
    return Result.fine
  }
}

export const teamsOf = keep((world: World) => new Teams(world))

function describe({ id, role }: Hero, slot: number) {
  const { career, combat, nick, styles } = role.self
  return filled(TeamMemberRecord, { userId: id, slot, career, combat, nick, styles })
}
