import { oathDoneReply } from '../../src/features/social/bondMessages'
import { bondRules, type Proposal, type Refusal } from './bondRules'
import { hasBond, makePledge, pledgesOf } from './bonds'
import { clientTables } from './clientTables'
import { areFriends } from './friends'
import { pay } from './goods'
import { updateAndSendStrength } from './growth'
import { countMoney } from './money'
import { broadcastName } from './names'
import type { ActivePlayer } from './Player'
import { perOwner } from './perOwner'
import type { Role } from './Role'
import { updateStrength } from './strength'
import type { World } from './World'
import { Bot } from './world/Bot'

/** A proposal without an answer is refused after this time. The client refuses it a little earlier. */
const ANSWER_TIMEOUT_MS = 15000

/** The result codes of the client, for both kinds of bond. */
export const Result = {
  asked: 0,
  levelTooLow: 1,
  offline: 2,
  notFriends: 3,
  unknownPledge: 4,
  otherLevelTooLow: 5,
  otherTooPoor: 6,
  bound: 7,
  otherBound: 8,
  refused: 9,
  sameRoleTwice: 12,
}

interface PendingProposal extends Proposal {
  readonly accepted: Set<Role>
  /** The proposal is decided, but a player may still have the question on his screen. */
  isOver: boolean
}

export interface Answer {
  readonly kind: Proposal['kind']
  readonly userId: number
  readonly isAccept: boolean
  /** The price that the player was shown. */
  readonly price: number
}

/**
 * Open proposals of marriage and oaths. A player can take part in only one at a time. A player who was asked takes part
 * until he has answered, even if the others have left.
 */
export class Proposals {
  private readonly pendingByRole = new Map<Role, PendingProposal>()

  constructor(private readonly world: World) {
    world.playerLeft.listen(({ role }) => {
      const proposal = this.pendingByRole.get(role)
      this.pendingByRole.delete(role)
      if (proposal) this.fail(proposal, Result.offline)
    })
  }

  /** Returns the reason if the proposal fails at once. A bot that proposes has no client that would show it. */
  propose(proposal: Proposal): Refusal | null {
    const { kind, proposer, others } = proposal
    const participants = [proposer, ...others]
    const isSomebodyBusy = participants.some(role => this.pendingByRole.has(role))
    const refusal = this.findRefusal(proposal) ?? (isSomebodyBusy ? bondRules[kind].busyRefusal : null)
    if (refusal !== null) {
      this.refuse(proposal, refusal)
      return refusal
    }

    const pending: PendingProposal = { ...proposal, accepted: new Set(), isOver: false }
    for (const role of participants) this.pendingByRole.set(role, pending)
    this.world.clock.after(ANSWER_TIMEOUT_MS, () => {
      this.fail(pending, Result.refused)
      this.release(pending, participants)
    })
    this.world.findPlayer(proposer.id)?.post(bondRules[kind].resultReply, { result: Result.asked })
    for (const role of others) this.ask(role, proposal)
    return null
  }

  private ask(role: Role, proposal: Proposal) {
    const { kind, proposer } = proposal
    const hero = this.world.findHero(role.id)
    if (hero?.player) bondRules[kind].sendQuestion(hero.player, proposal)
    if (hero instanceof Bot) {
      // Bots accept any price.
      const price = Number.POSITIVE_INFINITY
      hero.answerInvitation(isAccept => this.answer(role, { kind, userId: proposer.id, isAccept, price }))
    }
  }

  /**
   * Ignores answers from players who were not asked. A late answer may belong to an earlier question, so nobody pays
   * more than the price he was shown.
   */
  answer(role: Role, answer: Answer) {
    const proposal = this.findAnswered(role, answer)
    // The player can take part in other proposals again.
    if (proposal && (proposal.isOver || !answer.isAccept)) this.pendingByRole.delete(role)
    if (!answer.isAccept) {
      if (proposal) this.fail(proposal, Result.refused)
      return
    }
    const isValid = proposal && !proposal.isOver && answer.price >= priceOf(proposal, role)
    if (isValid) this.accept(proposal, role)
    else this.world.findPlayer(role.id)?.tip('对方的请求已失效')
  }

  /** The proposal to which a player's answer belongs. */
  private findAnswered(role: Role, { kind, userId }: Answer) {
    const proposal = this.pendingByRole.get(role)
    const isAsked = proposal?.kind === kind && proposal.proposer.id === userId && proposal.proposer !== role
    return isAsked ? proposal : undefined
  }

  private accept(proposal: PendingProposal, role: Role) {
    proposal.accepted.add(role)
    if (proposal.accepted.size < proposal.others.length) return
    // The conditions may have changed since the proposal was made.
    const refusal = this.findRefusal(proposal)
    if (refusal !== null) return this.fail(proposal, refusal)
    this.close(proposal)
    this.createBond(proposal)
  }

  private findRefusal(proposal: Proposal): Refusal | null {
    const { kind, proposer, others, grade } = proposal
    const { type, size, level } = bondRules[kind]
    const row = clientTables.marryOathTemplateList.getTemplate(type, grade)
    const canPay = (role: Role) =>
      this.hasUnlimitedMoney(role) || countMoney(role, 'diamonds') >= priceOf(proposal, role)
    const rules: readonly (readonly [isBroken: boolean, refusal: Refusal])[] = [
      [!row, Result.unknownPledge],
      [proposer.self.level < level, Result.levelTooLow],
      [hasBond(proposer, kind), Result.bound],
      [others.length > new Set(others).size, Result.sameRoleTwice],
      [others.length < size - 1 || others.some(role => !areFriends(proposer, role)), Result.notFriends],
      [others.some(role => !this.world.findHero(role.id)), Result.offline],
      [others.some(role => role.self.level < level), Result.otherLevelTooLow],
      [others.some(role => hasBond(role, kind)), Result.otherBound],
      [kind === 'marriage' && others[0]?.self.career === proposer.self.career, '只能与异性结缘'],
      [!canPay(proposer), '钻石不足'],
      [!others.every(canPay), Result.otherTooPoor],
    ]
    return rules.find(([isBroken]) => isBroken)?.[1] ?? null
  }

  /** Bots can pay any price. */
  private hasUnlimitedMoney({ id }: Role) {
    return this.world.findHero(id) instanceof Bot
  }

  private refuse({ kind, proposer }: Proposal, refusal: Refusal) {
    const player = this.world.findPlayer(proposer.id)
    if (typeof refusal === 'string') player?.tip(refusal)
    else player?.post(bondRules[kind].resultReply, { result: refusal })
  }

  /** Does nothing if the proposal is decided already. */
  private fail(proposal: PendingProposal, refusal: Refusal) {
    if (proposal.isOver) return
    this.close(proposal)
    this.refuse(proposal, refusal)
    for (const role of proposal.accepted)
      this.world.findPlayer(role.id)?.tip(bondRules[proposal.kind].failureTip)
  }

  /** Lets the proposer and those who have accepted take part in other proposals. */
  private close(proposal: PendingProposal) {
    proposal.isOver = true
    this.release(proposal, [proposal.proposer, ...proposal.accepted])
  }

  private release(proposal: PendingProposal, roles: readonly Role[]) {
    for (const role of roles) if (this.pendingByRole.get(role) === proposal) this.pendingByRole.delete(role)
  }

  /** The new ring or token has the highest grade and the highest level that one of the partners brings. */
  private createBond(proposal: Proposal) {
    const { kind, proposer, others, grade } = proposal
    const members = [proposer, ...others]
    for (const role of members) {
      const player = this.world.findPlayer(role.id)
      if (player) pay(player, { diamonds: priceOf(proposal, role) })
    }
    const formerPledges = members.map(role => pledgesOf(role)[kind])
    const bestGrade = Math.max(grade, ...formerPledges.map(pledge => pledge.grade))
    const bestLevel = Math.max(...formerPledges.map(pledge => pledge.level))
    const pledge = makePledge(bestGrade, bestLevel, members)
    for (const role of members) pledgesOf(role)[kind] = pledge
    sendBond(members, kind, { isNew: true })
    bondRules[kind].announceBond(members, bestGrade)
  }
}

export const proposalsOf = perOwner((world: World) => new Proposals(world))

function priceOf({ kind, proposer, grade, isAA }: Proposal, role: Role) {
  const { type, size } = bondRules[kind]
  const fee = clientTables.marryOathTemplateList.getTemplate(type, grade)?.fee ?? 0
  if (isAA) return getShare(fee, size)
  return role === proposer ? fee : 0
}

/** The share of each partner if all of them share the price. */
export function getShare(price: number, size: number) {
  return Math.ceil(price / size)
}

/** Sends a changed bond to its partners, with their new properties and the icons beside their names. */
export function sendBond(members: readonly Role[], kind: Proposal['kind'], { isNew = false } = {}) {
  for (const role of members) {
    const player = role.world.findPlayer(role.id)
    if (player) sendBondTo(player, kind, isNew)
    else updateStrength(role)
  }
  for (const role of members) {
    const hero = role.world.findHero(role.id)
    if (hero) broadcastName(hero)
  }
}

function sendBondTo(player: ActivePlayer, kind: Proposal['kind'], isNew: boolean) {
  bondRules[kind].sendState(player)
  if (isNew && kind === 'oath') player.post(oathDoneReply, { result: 0 })
  updateAndSendStrength(player)
}
