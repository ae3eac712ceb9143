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
import type { Playing } from './Player'
import type { Role } from './Role'

/** What somebody asks the others for. */
export interface Proposal {
  readonly kind: BondKind
  readonly suitor: Role
  readonly others: readonly Role[]
  readonly grade: number
  /** All share the price. */
  readonly isAA: boolean
}

/** A number of the client's, or words of the server's own. */
export type Refusal = number | string

interface BondRules {
  /** Of its rows. */
  type: number
  size: number
  level: number
  /** How a proposal went, as its suitor hears it, and how the end of a bond did. */
  result: Message<{ result: number }>
  broken: Message<{ result: number }>
  /** What a second suitor hears while somebody thinks. */
  busy: Refusal
  /** What the others hear when it comes to nothing. */
  failure: string
  /** What the others read when one has broken it. */
  end: string
  ask(player: Playing, proposal: Proposal): void
  /** How it stands. */
  tell(player: Playing): void
  /** The world hears of it. */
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
    ask(player, { suitor, grade, isAA }) {
      player.post(proposalReply, { userId: suitor.id, ringType: grade, nick: suitor.self.nick, isAA })
    },
    tell(player) {
      const { grade, level } = pledgesOf(player.role).marriage
      const [spouse] = partnersOf(player.role, 'marriage')
      const named = { marryId: spouse?.id ?? 0, marryName: spouse?.self.nick ?? '' }
      player.post(marryInfoReply, { ...named, marryType: grade, marryLevel: level })
    },
    celebrate([one, other], grade) {
      announce(one!.world.playing(), 67, [one!.self.nick, other!.self.nick, grade])
    },
  },
  oath: {
    type: CommonStaticType.sheJiao_oath,
    size: 3,
    level: LevelType.jieYiLevel,
    result: oathResultReply,
    broken: breakOathReply,
    // Its numbers know no word for it.
    busy: '操作中,请稍后',
    failure: '结义未成',
    end: '有人解除了结义，信物为你保留',
    ask(player, { suitor, others, grade, isAA }) {
      const [other] = others.filter(role => role !== player.role)
      const request = filled(OathRequest, {
        firstId: suitor.id,
        firstName: suitor.self.nick,
        firstCareer: suitor.self.career,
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
      announce(members[0]!.world.playing(), 80, [first!, second!, third!, grade])
    },
  },
}
