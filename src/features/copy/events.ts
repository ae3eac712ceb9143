import type { ByteArray } from '../../net/ByteArray'
import type { FigurePlayerInfo } from '../player/FigurePlayerInfo'
import type { CopySweepInfo } from './CopySweepInfo'
import type { TeamKind } from './teamMessages'

/** The result of a duel and its rewards. */
export type DuelResult = readonly [
  isWon: boolean,
  rank: number,
  exp: number,
  honour: number,
  items: readonly (readonly [id: number, count: number])[],
]

declare module '../../data/EventData' {
  interface EventData {
    copy_awardStateUpdate: number
    copy_sweepComplate: CopySweepInfo
    /** The id of the copy that the player has left. */
    copy_exit: number
    /** For a copy, the result is the server's undecoded message. For a duel, the copy id is 0. */
    copy_showComplatePanel: readonly [copyId: number, result: ByteArray | DuelResult]
    /** The team members by slot, the leader first. */
    team_update: readonly (FigurePlayerInfo | null)[]
    /** The slot of the member who has left, from 0. */
    team_quit: number
    /** `bounty` is the position of the leader's bounty. For guard teams and for other members it is 0. */
    common_showTeamPanel: readonly [kind: TeamKind, isLeader: boolean, bounty: number]
  }
}
