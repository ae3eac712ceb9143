import { readPackets } from '../../src/net/packets'
import type { Game } from './Game'

/** Holds back everything that the client sends, until `release` is called. */
export function holdRequests({ world }: Game) {
  const { receive } = world
  const packets: Parameters<typeof receive>[] = []
  world.receive = (...packet) => void packets.push(packet)
  return {
    /** Whether a request with this code is held back. */
    has(code: number) {
      const codes = new Set<number>()
      for (const [, frame] of packets) readPackets(frame, each => codes.add(each))
      return codes.has(code)
    },
    release() {
      world.receive = receive
      for (const packet of packets) world.receive(...packet)
    },
  }
}
