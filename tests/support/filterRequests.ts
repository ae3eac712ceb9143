import { vi } from 'vitest'
import { ProtocolCodes } from '../../src/data/ProtocolCodes'
import { readPackets } from '../../src/net/packets'
import { PROBE } from '../../src/net/Requests'
import type { Game } from './Game'

/**
 * Requests that the client sends by itself. Without answers to the first two, it takes the connection for broken. It
 * sends `PROBE` after every other request: the answer ends the wait for that request.
 */
export const AUTOMATIC_REQUESTS: readonly number[] = [
  ProtocolCodes.HEARTBEAT,
  ProtocolCodes.MAP_ROUND_INFO,
  PROBE,
]

/**
 * From now on the server receives only the requests whose codes `isDelivered` accepts. Returns a function that ends
 * this.
 */
export function filterRequests({ world }: Game, isDelivered: (code: number) => boolean) {
  const { receive } = world
  const spy = vi.spyOn(world, 'receive').mockImplementation((player, frame) => {
    readPackets(frame, code => {
      if (isDelivered(code)) receive.call(world, player, frame)
    })
  })
  return () => spy.mockRestore()
}

/** The name of a request in `ProtocolCodes`. */
export const nameRequest = (code: number) =>
  Object.entries(ProtocolCodes).find(([, each]) => each === code)?.[0] ?? `request ${code}`
