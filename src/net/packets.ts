import { ByteArray } from './ByteArray'

// A packet consists of the length of the rest (int16), the message code (int16) and the payload.
const LENGTH_SIZE = 2
const CODE_SIZE = 2
const MAX_PACKET_SIZE = LENGTH_SIZE + 0x7fff

/**
 * Passes each packet of a web socket frame to `handle`. Returns false if the length of a packet is invalid; the rest of
 * the frame is then skipped.
 */
export function readPackets(bytes: Uint8Array, handle: (code: number, payload: ByteArray) => void) {
  const frame = new ByteArray()
  frame.initFromBytes(bytes)
  for (let start = 0; start < bytes.length; ) {
    const payloadStart = start + LENGTH_SIZE + CODE_SIZE
    if (payloadStart > bytes.length) return false
    frame.setPosition(start)
    const end = start + LENGTH_SIZE + frame.readShort()
    if (end < payloadStart || end > bytes.length) return false
    const code = frame.readShort()
    const payload = new ByteArray()
    payload.initFromBytes(bytes.subarray(payloadStart, end))
    handle(code, payload)
    start = end
  }
  return true
}

/** Begins a packet: returns a buffer to which the payload is written. Reuses `message` if it is given. */
export function startPacket(code: number, message = new ByteArray(MAX_PACKET_SIZE)) {
  message.setPosition(0)
  message.writeShort(0)
  message.writeShort(code)
  return message
}

/** Completes a packet with its length and returns the bytes to send. */
export function endPacket(message: ByteArray) {
  const size = message.getPosition()
  message.setPosition(0)
  message.writeShort(size - LENGTH_SIZE)
  return message.getBuffer().slice(0, size)
}
