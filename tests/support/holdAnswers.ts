import { vi } from 'vitest'
import type { Player } from '../../sandbox/server/Player'

/**
 * On a slow line: the server does what it is asked, and what it says arrives only when the result is called. A code that
 * is named gets through.
 */
export function holdAnswers(player: Player, except?: number) {
  const held: (() => void)[] = []
  const { send } = player
  const line = vi.spyOn(player, 'send').mockImplementation((...news) => {
    if (news[0] === except) send.apply(player, news)
    else held.push(() => send.apply(player, news))
  })
  return () => {
    line.mockRestore()
    for (const tell of held) tell()
  }
}
