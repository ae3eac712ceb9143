import type { ByteArray } from '../../net/ByteArray'
import type { FigurePlayerInfo } from '../player/FigurePlayerInfo'
import type { CopySweepInfo } from './CopySweepInfo'
import type { TeamKind } from './teamMessages'

/** How a duel ended, and what it gave: items by template id and count. */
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
    /** The copy that was left. */
    copy_exit: number
    /** The copy, with its result as the server writes it; 0 for a duel. */
    copy_showComplatePanel: readonly [copyId: number, result: ByteArray | DuelResult]
    /** By slot, the leader first. */
    team_update: readonly (FigurePlayerInfo | null)[]
    /** The slot that is free again, from 0. */
    team_quit: number
    /** The boss is the one on whom the bounty is set, or 0. */
    common_showTeamPanel: readonly [kind: TeamKind, isLeader: boolean, boss: number]
  }
}
