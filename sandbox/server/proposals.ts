import { oathDoneReply } from '../../src/features/social/bondMessages'
import { bondRules, type Proposal, type Refusal } from './bondRules'
import { isBound, makePledge, pledgesOf } from './bonds'
import { clientTables } from './clientTables'
import { areFriends } from './friends'
import { pay } from './goods'
import { sendStrength } from './growth'
import { keep } from './keep'
import { countMoney } from './money'
import { tellName } from './names'
import type { Role } from './Role'
import { updateStrength } from './strength'
import type { World } from './World'
import { Wayfarer } from './world/Wayfarer'

/** Who says nothing for so long has refused; a client does it by itself before. */
const PATIENCE = 15000

/** What became of a proposal, as the client reads it for both kinds. */
export const Result = {
  asked: 0,
  tooYoung: 1,
  away: 2,
  stranger: 3,
  noSuchPledge: 4,
  otherTooYoung: 5,
  otherTooPoor: 6,
  bound: 7,
  otherBound: 8,
  refused: 9,
  twiceTheSame: 12,
}

interface Waiting extends Proposal {
  readonly willing: Set<Role>
  /** It has come to something or to nothing, but somebody may still have the question before him. */
  isOver: boolean
}

export interface Answer {
  readonly kind: Proposal['kind']
  readonly userId: number
  readonly isAccept: boolean
  /** What he read that he would pay. */
  readonly price: number
}

/**
 * Proposals of marriage and oaths that wait for their answers. Everybody has a part in one at a time, and who was asked
 * until he has answered, also when the others have gone.
 */
export class Proposals {
  private readonly waiting = new Map<Role, Waiting>()

  constructor(private readonly world: World) {
    world.left.follow(({ role }) => {
      const proposal = this.waiting.get(role)
      this.waiting.delete(role)
      if (proposal) this.fail(proposal, Result.away)
    })
  }

  /** Says why not, where it comes to nothing at once: a suitor without a client has nobody else who tells him. */
  propose(proposal: Proposal): Refusal | null {
    const { kind, suitor, others } = proposal
    const { busy, result, ask } = bondRules[kind]
    const people = [suitor, ...others]
    const refusal = this.judge(proposal) ?? (people.some(role => this.waiting.has(role)) ? busy : null)
    if (refusal !== null) {
      this.refuse(proposal, refusal)
      return refusal
    }

    const waiting: Waiting = { ...proposal, willing: new Set(), isOver: false }
    for (const role of people) this.waiting.set(role, waiting)
    this.world.clock.after(PATIENCE, () => {
      this.fail(waiting, Result.refused)
      this.free(waiting, people)
    })
    this.world.findPlayer(suitor.id)?.post(result, { result: Result.asked })
    for (const role of others) {
      const hero = this.world.findHero(role.id)
      if (hero?.player) ask(hero.player, proposal)
      if (!(hero instanceof Wayfarer)) continue
      const answer = { kind, userId: suitor.id, price: Number.POSITIVE_INFINITY }
      hero.decide(isAccept => this.answer(role, { ...answer, isAccept }))
    }
    return null
  }

  /** Only who was asked can answer, and late words may belong to an earlier question: nobody pays more than he read. */
  answer(role: Role, { kind, userId, isAccept, price }: Answer) {
    const proposal = this.waiting.get(role)
    const isAsked = proposal?.kind === kind && proposal.suitor.id === userId && proposal.suitor !== role
    if (isAsked && (proposal.isOver || !isAccept)) this.waiting.delete(role)
    if (!isAsked || proposal.isOver || (isAccept && price < priceOf(proposal, role))) {
      if (isAccept) this.world.findPlayer(role.id)?.tip('对方的请求已失效')
      return
    }
    if (!isAccept) return this.fail(proposal, Result.refused)
    proposal.willing.add(role)
    if (proposal.willing.size < proposal.others.length) return
    // Much may have changed since it was asked for.
    const refusal = this.judge(proposal)
    if (refusal !== null) return this.fail(proposal, refusal)
    this.end(proposal)
    this.bind(proposal)
  }

  private judge(proposal: Proposal): Refusal | null {
    const { kind, suitor, others, grade } = proposal
    const { type, size, level } = bondRules[kind]
    const row = clientTables.marryOathTemplateList.getTemplate(type, grade)
    const canPay = (role: Role) =>
      this.isRich(role) || countMoney(role, 'diamonds') >= priceOf(proposal, role)
    const rules: readonly (readonly [isBroken: boolean, refusal: Refusal])[] = [
      [!row, Result.noSuchPledge],
      [suitor.self.level < level, Result.tooYoung],
      [isBound(suitor, kind), Result.bound],
      [others.length > new Set(others).size, Result.twiceTheSame],
      [others.length < size - 1 || others.some(role => !areFriends(suitor, role)), Result.stranger],
      [others.some(role => !this.world.findHero(role.id)), Result.away],
      [others.some(role => role.self.level < level), Result.otherTooYoung],
      [others.some(role => isBound(role, kind)), Result.otherBound],
      [kind === 'marriage' && others[0]?.self.career === suitor.self.career, '只能与异性结缘'],
      [!canPay(suitor), '钻石不足'],
      [!others.every(canPay), Result.otherTooPoor],
    ]
    return rules.find(([isBroken]) => isBroken)?.[1] ?? null
  }

  /** Wayfarers have whatever it takes. */
  private isRich({ id }: Role) {
    return this.world.findHero(id) instanceof Wayfarer
  }

  private refuse({ kind, suitor }: Proposal, refusal: Refusal) {
    const player = this.world.findPlayer(suitor.id)
    if (typeof refusal === 'string') player?.tip(refusal)
    else player?.post(bondRules[kind].result, { result: refusal })
  }

  private fail(proposal: Waiting, refusal: Refusal) {
    if (proposal.isOver) return
    this.end(proposal)
    this.refuse(proposal, refusal)
    for (const role of proposal.willing) this.world.findPlayer(role.id)?.tip(bondRules[proposal.kind].failure)
  }

  /** Who has done his part is free again. */
  private end(proposal: Waiting) {
    proposal.isOver = true
    this.free(proposal, [proposal.suitor, ...proposal.willing])
  }

  private free(proposal: Waiting, people: readonly Role[]) {
    for (const role of people) if (this.waiting.get(role) === proposal) this.waiting.delete(role)
  }

  /** The new pledge has the best of what each of them brings. */
  private bind(proposal: Proposal) {
    const { kind, suitor, others, grade } = proposal
    const { celebrate } = bondRules[kind]
    const members = [suitor, ...others]
    for (const role of members) {
      const player = this.world.findPlayer(role.id)
      if (player) pay(player, { diamonds: priceOf(proposal, role) })
    }
    const brought = members.map(role => pledgesOf(role)[kind])
    const best = (of: 'grade' | 'level') => Math.max(...brought.map(pledge => pledge[of]))
    const pledge = makePledge(Math.max(grade, best('grade')), best('level'), members)
    for (const role of members) pledgesOf(role)[kind] = pledge
    tellBond(members, kind, true)
    celebrate(members, pledge.grade)
  }
}

export const proposalsOf = keep((world: World) => new Proposals(world))

function priceOf({ kind, suitor, grade, isAA }: Proposal, role: Role) {
  const { type, size } = bondRules[kind]
  const fee = clientTables.marryOathTemplateList.getTemplate(type, grade)?.fee ?? 0
  if (isAA) return getShare(fee, size)
  return role === suitor ? fee : 0
}

/** What each of so many pays. */
export function getShare(price: number, size: number) {
  return Math.ceil(price / size)
}

/** After a change: how the bond stands, what it makes of them, and the signs beside their names. */
export function tellBond(members: readonly Role[], kind: Proposal['kind'], isNew = false) {
  for (const role of members) {
    const { player } = role.world.findHero(role.id) ?? {}
    if (!player) {
      updateStrength(role)
      continue
    }
    bondRules[kind].tell(player)
    if (isNew && kind === 'oath') player.post(oathDoneReply, { result: 0 })
    sendStrength(player)
  }
  for (const role of members) {
    const hero = role.world.findHero(role.id)
    if (hero) tellName(hero)
  }
}
