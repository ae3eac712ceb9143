import { vi } from 'vitest'
import type { Player } from '../../sandbox/server/Player'

/**
 * From now on holds back what the server sends to a player, as a slow connection does. Messages with the code
 * `exceptCode` still arrive. Returns a function that delivers everything and ends this.
 */
export function holdAnswers(player: Player, exceptCode?: number) {
  const heldMessages: (() => void)[] = []
  const { send } = player
  const spy = vi.spyOn(player, 'send').mockImplementation((...message) => {
    if (message[0] === exceptCode) send.apply(player, message)
    else heldMessages.push(() => send.apply(player, message))
  })
  return () => {
    spy.mockRestore()
    for (const deliver of heldMessages) deliver()
  }
}
