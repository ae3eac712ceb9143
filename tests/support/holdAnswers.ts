import { vi } from 'vitest'
import type { Player } from '../../sandbox/server/Player'
import { startPacket } from '../../src/net/packets'

/**
 * From now on holds back what the server sends to a player, as a slow connection does. Messages with the code
 * `exceptCode` still arrive. Returns a function that delivers everything and ends this.
 */
export function holdAnswers(player: Player, exceptCode?: number) {
  const heldMessages: (() => void)[] = []
  const { send } = player
  const spy = vi.spyOn(player, 'send').mockImplementation((code, fill) => {
    if (code === exceptCode) return send.call(player, code, fill)
    // Written now: what the message describes may have changed by the time it is delivered.
    const packet = startPacket(code)
    const start = packet.getPosition()
    fill?.(packet)
    const size = packet.getPosition() - start
    heldMessages.push(() => send.call(player, code, out => out.copyFrom(packet, start, size)))
  })
  return () => {
    spy.mockRestore()
    for (const deliver of heldMessages) deliver()
  }
}
