import { CommonStaticType } from '../../src/data/CommonStaticType'
import { LevelType } from '../../src/data/LevelType'
import {
  breakOathReply,
  divorceReply,
  marryInfoReply,
  marryProposalReply,
  marryResultReply,
  OathProposal,
  oathInfoReply,
  oathProposalReply,
  oathResultReply,
} from '../../src/features/social/bondMessages'
import { NoticeType } from '../../src/features/social/PlayerNoticeMessageSender'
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
  /** The number of partners. */
  size: number
  /** The level that each partner needs. */
  level: number
  /** The replies about the result of a proposal, and about the end of a bond. */
  resultReply: Message<{ result: number }>
  breakReply: Message<{ result: number }>
  /** The proposer gets this refusal if one of the players has another proposal open. */
  busyRefusal: Refusal
  /** When a proposal fails, the partners who had already accepted it see this text. */
  failureTip: string
  /** Tells the partners which of them has ended the bond. */
  describeBreak(nick: string): string
  sendQuestion(player: ActivePlayer, proposal: Proposal): void
  /** Sends the state of the bond. */
  sendState(player: ActivePlayer): void
  /** Announces the new bond to all players. */
  announceBond(members: readonly Role[], grade: number): void
}

/** The client's result code for a marriage proposal to a player who has another proposal open. */
const MARRIAGE_BUSY = 17

export const bondRules: Readonly<Record<BondKind, BondRules>> = {
  marriage: {
    type: CommonStaticType.sheJiao_marry,
    size: 2,
    level: LevelType.marryLevel,
    resultReply: marryResultReply,
    breakReply: divorceReply,
    busyRefusal: MARRIAGE_BUSY,
    failureTip: '结缘未成',
    describeBreak: () => '仙侣已与你解除仙缘，婚戒为你保留',
    sendQuestion(player, { proposer, grade, isAA }) {
      player.post(marryProposalReply, {
        userId: proposer.id,
        ringType: grade,
        nick: proposer.self.nick,
        isAA,
      })
    },
    sendState(player) {
      const { grade, level } = pledgesOf(player.role).marriage
      const [spouse] = partnersOf(player.role, 'marriage')
      player.post(marryInfoReply, {
        marryId: spouse?.id ?? 0,
        marryName: spouse?.self.nick ?? '',
        marryType: grade,
        marryLevel: level,
      })
    },
    announceBond([one, other], grade) {
      announce(one!.world.activePlayers(), NoticeType.marriage, [one!.self.nick, other!.self.nick, grade])
    },
  },
  oath: {
    type: CommonStaticType.sheJiao_oath,
    size: 3,
    level: LevelType.jieYiLevel,
    resultReply: oathResultReply,
    breakReply: breakOathReply,
    // The client has no result code for this.
    busyRefusal: '操作中,请稍后',
    failureTip: '结义未成',
    describeBreak: nick => `${nick}解除了结义，信物为你保留`,
    sendQuestion(player, { proposer, others, grade, isAA }) {
      const otherAsked = others.find(role => role !== player.role)!
      const request = filled(OathProposal, {
        firstId: proposer.id,
        firstName: proposer.self.nick,
        firstCareer: proposer.self.career,
        otherId: otherAsked.id,
        otherName: otherAsked.self.nick,
        otherCareer: otherAsked.self.career,
        type: grade,
        // The proposer is the first of the three.
        pos: others.indexOf(player.role) + 2,
        isAA: Number(isAA),
      })
      player.post(oathProposalReply, request)
    },
    sendState(player) {
      const { grade, level, members } = pledgesOf(player.role).oath
      const oathPos = members.indexOf(player.role) + 1
      player.post(oathInfoReply, { oathPos, oathType: grade, oathLevel: level })
    },
    announceBond(members, grade) {
      const [first, second, third] = members.map(({ self }) => self.nick)
      announce(members[0]!.world.activePlayers(), NoticeType.oath, [first!, second!, third!, grade])
    },
  },
}
