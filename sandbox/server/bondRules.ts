import { CommonStaticType } from '../../src/data/CommonStaticType'
import { LevelType } from '../../src/data/LevelType'
import {
  breakOathReply,
  divorceReply,
  marryInfoReply,
  marryResultReply,
  OathRequest,
  oathInfoReply,
  oathProposalReply,
  oathResultReply,
  proposalReply,
} from '../../src/features/social/bondMessages'
import type { Message } from '../../src/net/message'
import { filled } from '../../src/net/wire'
import { type BondKind, partnersOf, pledgesOf } from './bonds'
import { announce } from './notices'
import type { ActivePlayer } from './Player'
import type { Role } from './Role'

/** A proposal of marriage or of an oath (sworn brotherhood). */
export interface Proposal {
  readonly kind: BondKind
  readonly proposer: Role
  readonly others: readonly Role[]
  readonly grade: number
  /** Whether all partners share the price. */
  readonly isAA: boolean
}

/** A result code that the client knows, or a text of the server's own. */
export type Refusal = number | string

interface BondRules {
  /** The type in the table of bonds. */
  type: number
  size: number
  level: number
  /** The replies about the result of a proposal, and about the end of a bond. */
  result: Message<{ result: number }>
  broken: Message<{ result: number }>
  /** Sent to the proposer while one of the players has another proposal open. */
  busy: Refusal
  /** Shown to those who had accepted when the proposal fails. */
  failure: string
  /** Shown to the partners when one of them ends the bond. */
  end: string
  ask(player: ActivePlayer, proposal: Proposal): void
  /** Sends the state of the bond. */
  tell(player: ActivePlayer): void
  /** Announces the new bond to all players. */
  celebrate(members: readonly Role[], grade: number): void
}

export const bondRules: Readonly<Record<BondKind, BondRules>> = {
  marriage: {
    type: CommonStaticType.sheJiao_marry,
    size: 2,
    level: LevelType.marryLevel,
    result: marryResultReply,
    broken: divorceReply,
    busy: 17,
    failure: '结缘未成',
    end: '仙侣已与你解除仙缘，婚戒为你保留',
    ask(player, { proposer, grade, isAA }) {
      player.post(proposalReply, { userId: proposer.id, ringType: grade, nick: proposer.self.nick, isAA })
    },
    tell(player) {
      const { grade, level } = pledgesOf(player.role).marriage
      const [spouse] = partnersOf(player.role, 'marriage')
      const named = { marryId: spouse?.id ?? 0, marryName: spouse?.self.nick ?? '' }
      player.post(marryInfoReply, { ...named, marryType: grade, marryLevel: level })
    },
    celebrate([one, other], grade) {
      announce(one!.world.activePlayers(), 67, [one!.self.nick, other!.self.nick, grade])
    },
  },
  oath: {
    type: CommonStaticType.sheJiao_oath,
    size: 3,
    level: LevelType.jieYiLevel,
    result: oathResultReply,
    broken: breakOathReply,
    // The client has no result code for this.
    busy: '操作中,请稍后',
    failure: '结义未成',
    end: '有人解除了结义，信物为你保留',
    ask(player, { proposer, others, grade, isAA }) {
      const [other] = others.filter(role => role !== player.role)
      const request = filled(OathRequest, {
        firstId: proposer.id,
        firstName: proposer.self.nick,
        firstCareer: proposer.self.career,
        otherId: other!.id,
        otherName: other!.self.nick,
        otherCareer: other!.self.career,
        type: grade,
        pos: others.indexOf(player.role) + 2,
        isAA: Number(isAA),
      })
      player.post(oathProposalReply, request)
    },
    tell(player) {
      const { grade, level, members } = pledgesOf(player.role).oath
      const oathPos = members.indexOf(player.role) + 1
      player.post(oathInfoReply, { oathPos, oathType: grade, oathLevel: level })
    },
    celebrate(members, grade) {
      const [first, second, third] = members.map(({ self }) => self.nick)
      announce(members[0]!.world.activePlayers(), 80, [first!, second!, third!, grade])
    },
  },
}
