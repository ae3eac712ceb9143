import { vi } from 'vitest'
import type { Player } from '../../sandbox/server/Player'

/**
 * Holds back what the server sends to a player, as a slow connection does, but for messages with the code `except`.
 * Returns a function that delivers everything and ends this.
 */
export function holdAnswers(player: Player, except?: number) {
  const heldMessages: (() => void)[] = []
  const { send } = player
  const spy = vi.spyOn(player, 'send').mockImplementation((...message) => {
    if (message[0] === except) send.apply(player, message)
    else heldMessages.push(() => send.apply(player, message))
  })
  return () => {
    spy.mockRestore()
    for (const deliver of heldMessages) deliver()
  }
}
