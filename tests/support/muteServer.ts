import { vi } from 'vitest'
import type { Player } from '../../sandbox/server/Player'
import { PROBE } from '../../src/net/Requests'

/**
 * The server still does what the player asks for, but posts no messages to him. Only the probe that follows each request
 * is answered (see `PROBE`). Returns a function that ends this.
 */
export function muteServer(player: Player) {
  const { post } = player
  const silence = vi.spyOn(player, 'post').mockImplementation((message, values) => {
    if (message.code === PROBE) post.call(player, message, values)
  })
  return () => silence.mockRestore()
}
