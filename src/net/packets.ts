import { ByteArray } from './ByteArray'

/** A packet is its length (of all that follows), its code and its payload. */
const LENGTH_SIZE = 2
const CODE_SIZE = 2
const MOST_BYTES = LENGTH_SIZE + 0x7fff

/**
 * Hands out the packets of a frame one after the other, however much of each is read. Answers false when a length
 * cannot be true; the rest of the frame is dropped then.
 */
export function readPackets(frame: ByteArray, handle: (code: number, frame: ByteArray) => void) {
  const end = frame.getLength()
  while (frame.getPosition() < end) {
    if (end - frame.getPosition() < LENGTH_SIZE + CODE_SIZE) return false
    const length = frame.readShort()
    const next = frame.getPosition() + length
    if (length < CODE_SIZE || next > end) return false
    handle(frame.readShort(), frame)
    frame.setPosition(next)
  }
  return true
}

/** A message with its code written and room for the longest payload. */
export function startPacket(code: number) {
  const message = new ByteArray(MOST_BYTES)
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
