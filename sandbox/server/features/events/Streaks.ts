import { ProtocolCodes } from '../../../../src/data/ProtocolCodes'
import { NoticeType } from '../../../../src/features/social/PlayerNoticeMessageSender'
import { announce } from '../../notices'
import type { Player } from '../../Player'
import type { Role } from '../../Role'
import type { Hero } from '../../world/Hero'

/** The end of a shorter streak is not announced. */
const MIN_BROKEN_STREAK = 3

/** How many opponents each fighter of an event has beaten in a row. */
export class Streaks {
  private readonly countByRole = new Map<Role, number>()

  /** Counts a victory, and announces it to these players. */
  addVictory(winner: Hero, fallen: Hero, players: readonly Player[]) {
    const streak = this.countOf(winner) + 1
    const brokenStreak = this.countOf(fallen)
    this.setCount(fallen, 0)
    this.setCount(winner, streak)
    const winnerName = winner.role.self.nick
    const fallenName = fallen.role.self.nick
    announce(players, NoticeType.killStreak, [winnerName, streak])
    if (brokenStreak >= MIN_BROKEN_STREAK)
      announce(players, NoticeType.streakEnded, [fallenName, winnerName, brokenStreak])
  }

  private countOf({ role }: Hero) {
    return this.countByRole.get(role) ?? 0
  }

  private setCount({ role, player }: Hero, count: number) {
    this.countByRole.set(role, count)
    player?.send(ProtocolCodes.LIANZHAN, out => out.writeShort(count))
  }
}
