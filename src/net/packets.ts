import { ByteArray } from './ByteArray'

/** A packet is its length (of all that follows), its code and its payload. */
const LENGTH_SIZE = 2
const CODE_SIZE = 2
const MOST_BYTES = LENGTH_SIZE + 0x7fff

/**
 * Hands out the packets of a frame one after the other, each with its own payload to read. Answers false when a
 * length cannot be true; the rest of the frame is dropped then.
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

/** A message with its code written and room for the longest payload; given a buffer, it is written there. */
export function startPacket(code: number, message = new ByteArray(MOST_BYTES)) {
  message.setPosition(0)
  message.writeShort(0)
  message.writeShort(code)
  return message
}

/** The bytes to send, with their length at the front. */
export function endPacket(message: ByteArray) {
  const size = message.getPosition()
  message.setPosition(0)
  message.writeShort(size - LENGTH_SIZE)
  return message.getBuffer().slice(0, size)
}
