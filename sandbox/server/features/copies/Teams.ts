import { TeamKind, TeamMemberRecord, teamMessages } from '../../../../src/features/copy/teamMessages'
import type { Message } from '../../../../src/net/message'
import { filled } from '../../../../src/net/wire'
import { copies } from '../../../content/copies'
import { areClubMates, clubOf } from '../../clubs'
import { areFriends, friendsOf } from '../../friends'
import { perOwner } from '../../perOwner'
import type { World } from '../../World'
import { Bot } from '../../world/Bot'
import type { Hero } from '../../world/Hero'
import { findRefusal, mayEnter, Refusal } from './mayEnter'
import { startWaiting } from './waiting'

const COPY_BY_TEAM_KIND: Readonly<Record<TeamKind, number>> = {
  [TeamKind.guard]: copies.SHOUHU_COPYID,
  [TeamKind.bounty]: copies.TGXS_COPYID,
}

export const TEAM_SIZE = 3
const LEADER_SLOT = 1
/** An invitation without an answer counts as refused after this time. Clients refuse by themselves a little earlier. */
const INVITATION_TIMEOUT_MS = 15000

/** The client's codes for the result of an invitation or an answer. */
const Result = {
  fine: 0,
  offline: 2,
  /** Neither a friend nor in the same club. */
  stranger: 3,
  refused: 9,
  /** The player is in a team with others, or has an open invitation. */
  busy: 12,
  noEntries: 13,
  inCopy: 14,
  dissolved: 15,
  fullWhenAsked: 16,
  fullWhenAnswered: 19,
}

/** The client's codes for some refusals. All other refusals are sent as text. */
const REFUSAL_CODES: Readonly<Record<string, number>> = {
  [Refusal.noEntries]: Result.noEntries,
  [Refusal.inCopy]: Result.inCopy,
}

/** The `group` of an invitation to the whole club. Group 2 are the friends. */
const CLUB_GROUP = 1

interface Invitation {
  team: Team
  forget(): void
}

/** A team that enters a copy or fights for a bounty together. */
export class Team {
  /** The leader has the first slot. When a member leaves, the others keep their slots. */
  readonly slots: (Hero | null)[]

  constructor(
    readonly kind: TeamKind,
    leader: Hero,
    /** The position of the bounty in the leader's list, from 1. 0 if the team is for another copy. */
    readonly position: number,
  ) {
    this.slots = [leader, ...Array<null>(TEAM_SIZE - 1).fill(null)]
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

  /** Returns the index of a slot for this hero, or -1. A player can take a bot's slot, since bots answer sooner. */
  findSlotFor({ player }: Hero) {
    const freeSlot = this.slots.indexOf(null)
    if (freeSlot >= 0 || !player) return freeSlot
    return this.slots.findIndex(member => !member?.player)
  }

  postToMembers<T>(message: Message<T>, values: T) {
    for (const { player } of this.members) player?.post(message, values)
  }

  /** Sends the leader the result of an invitation, or the reason why the invited player cannot come. */
  sendInviteResult(outcome: number | string) {
    const player = this.leader?.player
    const result = typeof outcome === 'number' ? outcome : REFUSAL_CODES[outcome]
    if (result === undefined) player?.tip(`对方无法同行：${outcome}`)
    else player?.post(this.messages.inviteResult, { result })
  }

  sendMembers() {
    const members = this.slots.flatMap((hero, i) => (hero ? describeMember(hero, i + 1) : []))
    this.postToMembers(this.messages.members, { members })
  }
}

/** The teams of a world, and the open invitations. */
export class Teams {
  private readonly teams = new Set<Team>()
  /** The open invitations, by the invited hero. */
  private readonly invitations = new Map<Hero, Invitation>()

  constructor(private readonly world: World) {}

  find(hero: Hero) {
    return [...this.teams].find(team => team.slots.includes(hero))
  }

  create(hero: Hero, kind: TeamKind, position = 0) {
    const present = this.find(hero)
    // A second press on the button must not make a second team.
    if (present?.leader === hero && present.kind === kind && present.position === position)
      return present.sendMembers()
    startWaiting(hero, () => this.quit(hero))
    const team = new Team(kind, hero, position)
    this.teams.add(team)
    team.sendMembers()
  }

  /**
   * Dissolves the team and returns the heroes who go into the copy: the leader, and all members who may enter it. With
   * `isExpected` the caller can leave some members behind.
   */
  takeIntoCopy(
    hero: Hero,
    kind: TeamKind,
    position = 0,
    isExpected = (_member: Hero) => true,
  ): readonly Hero[] {
    const team = this.find(hero)
    if (team?.leader !== hero || team.kind !== kind || team.position !== position) return []
    this.teams.delete(team)
    const canCome = (member: Hero) => isExpected(member) && mayEnter(member.role, COPY_BY_TEAM_KIND[kind], 0)
    const heroes = team.members.filter(member => member === hero || canCome(member))
    for (const member of team.members) {
      if (!heroes.includes(member)) member.player?.post(team.messages.hasQuit, { slot: LEADER_SLOT })
    }
    return heroes
  }

  /** Invites a player by his id, or with the id 0 a whole group. */
  invite(hero: Hero, kind: TeamKind, userId: number, group: number) {
    const team = this.find(hero)
    if (team?.kind !== kind || team.leader !== hero) {
      hero.player?.post(teamMessages[kind].inviteResult, { result: Result.dissolved })
    } else if (userId > 0) team.sendInviteResult(this.sendInvitation(team, userId))
    else this.inviteClubOrFriends(team, hero, group)
  }

  private inviteClubOrFriends(team: Team, { role, player }: Hero, group: number) {
    const clubMates = clubOf(role)?.members.map(({ person }) => person) ?? []
    const people = group === CLUB_GROUP ? clubMates : [...friendsOf(role)]
    const results = people.map(({ id }) => this.sendInvitation(team, id))
    const result = [Result.fine, Result.fullWhenAsked].find(code => results.includes(code))
    if (result !== undefined) team.sendInviteResult(result)
    else player?.tip('当前没有可以邀请的玩家')
  }

  /** Handles the answer of an invited hero. The invitation may have expired, or the team may have gone. */
  answer(hero: Hero, kind: TeamKind, leaderId: number, isAccepted: boolean) {
    const invitation = this.invitations.get(hero)
    const isMeant = invitation?.team.kind === kind && invitation.team.leader?.id === leaderId
    if (isMeant) invitation.forget()
    const team = isMeant && this.teams.has(invitation.team) ? invitation.team : undefined
    if (team && isAccepted) this.join(hero, team)
    else if (team) team.leader?.player?.post(team.messages.answerResult, { result: Result.refused })
    else if (isAccepted) hero.player?.post(teamMessages[kind].answerResult, { result: Result.dissolved })
  }

  /** Refuses the open invitation of a player who has logged out or lost the connection. */
  refuseInvitationOf(hero: Hero) {
    const team = this.invitations.get(hero)?.team
    if (team?.leader) this.answer(hero, team.kind, team.leader.id, false)
  }

  /**
   * Removes a player at his own request. Panels send this request whenever they close, also for players without a team.
   * The player gets no answer: it might arrive late and close the panel of his next team.
   */
  quit(hero: Hero) {
    const team = this.find(hero)
    if (!team) return
    const others = team.members.filter(member => member !== hero)
    this.removeMember(team, team.slots.indexOf(hero), team.messages.hasQuit, others)
  }

  kick(hero: Hero, slot: number) {
    const team = this.find(hero)
    const member = team?.slots[slot - 1]
    if (team?.leader !== hero || slot <= 1 || !member) return
    this.removeMember(team, slot - 1, team.messages.kick, team.members)
    member.player?.tip('你已被请出队伍')
  }

  private join(hero: Hero, team: Team) {
    const refusal = findRefusal(hero.role, COPY_BY_TEAM_KIND[team.kind], 0)
    if (refusal) {
      hero.player?.tip(refusal)
      team.sendInviteResult(refusal)
      return
    }
    const slot = team.findSlotFor(hero)
    const hasRoom = slot >= 0
    const result = hasRoom ? Result.fine : Result.fullWhenAnswered
    hero.player?.post(team.messages.answerResult, { result })
    if (!hasRoom) return
    startWaiting(hero, () => this.quit(hero))
    team.slots[slot] = hero
    team.sendMembers()
  }

  /** Removes a member and sends this message to the receivers. Without its leader the team is dissolved. */
  private removeMember(
    team: Team,
    index: number,
    message: Message<{ slot: number }>,
    receivers: readonly Hero[],
  ) {
    for (const { player } of receivers) player?.post(message, { slot: index + 1 })
    if (index === 0) this.teams.delete(team)
    else {
      team.slots[index] = null
      team.sendMembers()
    }
  }

  /** Invites a player or bot. Returns a result code, or the reason why he cannot come. */
  private sendInvitation(team: Team, userId: number): number | string {
    const { leader } = team
    const hero = this.world.findHero(userId)
    if (!leader || !hero) return Result.offline
    const refusal =
      this.findInvitationRefusal(team, leader, hero) ??
      findRefusal(hero.role, COPY_BY_TEAM_KIND[team.kind], 0)
    if (refusal !== undefined) return refusal
    const answer = (isAccepted: boolean) => this.answer(hero, team.kind, leader.id, isAccepted)
    const cancel = this.world.clock.after(INVITATION_TIMEOUT_MS, () => answer(false))
    const forget = () => {
      cancel()
      this.invitations.delete(hero)
    }
    this.invitations.set(hero, { team, forget })
    hero.player?.post(team.messages.notice, { userId: leader.id, nick: leader.role.self.nick })
    if (hero instanceof Bot) hero.answerInvitation(answer)
    return Result.fine
  }

  /** A player who is alone in his own team can be invited: two friends may have opened the team's window at once. */
  private findInvitationRefusal(team: Team, leader: Hero, hero: Hero) {
    const { role } = leader
    // If both accepted, each would dissolve the team that the other one joins.
    if (this.invitations.get(leader)?.team.leader === hero) return '正在等你答复'
    const hasCompany = (this.find(hero)?.members.length ?? 0) > 1
    if (hasCompany || this.invitations.has(hero)) return Result.busy
    const isKnown = areFriends(role, hero.role) || areClubMates(role, hero.role)
    if (!isKnown) return Result.stranger
    return team.findSlotFor(hero) < 0 ? Result.fullWhenAsked : undefined
  }
}

export const teamsOf = perOwner((world: World) => new Teams(world))

function describeMember({ id, role }: Hero, slot: number) {
  const { career, combat, nick, styles } = role.self
  return filled(TeamMemberRecord, { userId: id, slot, career, combat, nick, styles })
}
