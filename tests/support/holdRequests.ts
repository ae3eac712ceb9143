import { readPackets } from '../../src/net/packets'
import type { Game } from './Game'

/** Holds back everything that the client sends, until `release` is called. */
export function holdRequests({ world }: Game) {
  const { receive } = world
  const packets: Parameters<typeof receive>[] = []
  world.receive = (...packet) => void packets.push(packet)
  return {
    /** Whether a message with this code is held back. */
    has(code: number) {
      let isThere = false
      for (const [, frame] of packets) readPackets(frame, each => (isThere ||= each === code))
      return isThere
    },
    release() {
      world.receive = receive
      for (const packet of packets) world.receive(...packet)
    },
  }
}
