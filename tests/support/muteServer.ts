import { vi } from 'vitest'
import type { Player } from '../../sandbox/server/Player'
import { PROBE } from '../../src/net/Requests'

/**
 * From now on the server still does what the player asks for, but posts no messages to him. Only the client's probes
 * are answered, which follow each request (see `PROBE`). Returns a function that ends this.
 */
export function muteServer(player: Player) {
  const { post } = player
  const spy = vi.spyOn(player, 'post').mockImplementation((message, values) => {
    if (message.code === PROBE) post.call(player, message, values)
  })
  return () => spy.mockRestore()
}
