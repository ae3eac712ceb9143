import { vi } from 'vitest'
import type { Player } from '../../sandbox/server/Player'
import { QUESTION } from '../../src/net/Requests'

/**
 * The server does what it is asked and says nothing of it: only the question behind each request is answered, as it is
 * on every line. Gives how to let it speak again.
 */
export function muteServer(player: Player) {
  const { post } = player
  const silence = vi.spyOn(player, 'post').mockImplementation((message, values) => {
    if (message.code === QUESTION) post.call(player, message, values)
  })
  return () => silence.mockRestore()
}
