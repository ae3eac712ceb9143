const TWO_POW_32 = 4294967296
/** The greatest signed 16-bit integer. */
const MAX_SHORT = 0x7fff
const SHORT_SIZE = 2

/** Throws on invalid UTF-8, and keeps a leading byte-order mark as part of the text. */
const decoder = new TextDecoder('utf-8', { fatal: true, ignoreBOM: true })
const encoder = new TextEncoder()

/** A byte buffer with a position. Reads and writes big-endian values there and moves the position on. */
export class ByteArray {
  private bytes: Uint8Array = new Uint8Array(0)
  private view = new DataView(this.bytes.buffer)
  private position = 0

  constructor(size = 0) {
    if (size > 0) this.initFromBytes(new Uint8Array(size))
  }

  /** Uses a given `Uint8Array` as its storage, without copying it. */
  initFromBytes(bytes: Uint8Array | ArrayBuffer | readonly number[]) {
    this.bytes = bytes instanceof Uint8Array ? bytes : new Uint8Array(bytes)
    this.view = new DataView(this.bytes.buffer, this.bytes.byteOffset, this.bytes.byteLength)
    this.position = 0
  }

  getBuffer() {
    return this.bytes
  }

  getLength() {
    return this.bytes.length
  }

  getPosition() {
    return this.position
  }

  setPosition(position: number) {
    this.position = position
  }

  addPosition(count: number) {
    this.position += count
  }

  readByte() {
    const value = this.view.getInt8(this.position)
    this.position += 1
    return value
  }

  readUByte() {
    const value = this.view.getUint8(this.position)
    this.position += 1
    return value
  }

  /** Only the byte 1 is true. */
  readBoolean() {
    return this.readByte() === 1
  }

  readShort() {
    const value = this.view.getInt16(this.position)
    this.position += 2
    return value
  }

  readUShort() {
    const value = this.view.getUint16(this.position)
    this.position += 2
    return value
  }

  readInt() {
    const value = this.view.getInt32(this.position)
    this.position += 4
    return value
  }

  readUInt() {
    const value = this.view.getUint32(this.position)
    this.position += 4
    return value
  }

  /** A signed 64-bit integer. It is exact up to 2^53. */
  readNumber() {
    const high = this.readInt()
    return high * TWO_POW_32 + this.readUInt()
  }

  /** A decimal fraction: an int32, then the number of its decimals. */
  readTmpFloat() {
    const digits = this.readInt()
    const decimals = this.readByte()
    return digits / 10 ** decimals
  }

  /** A text with its byte length as an int16. */
  readString() {
    return this.readText(this.readShort())
  }

  /** A text with its byte length as an int32. */
  readIntString() {
    return this.readText(this.readInt())
  }

  writeByte(value: number) {
    this.view.setInt8(this.position, value)
    this.position += 1
  }

  writeBoolean(value: boolean) {
    this.writeByte(value ? 1 : 0)
  }

  writeShort(value: number) {
    this.view.setInt16(this.position, value)
    this.position += 2
  }

  writeInt(value: number) {
    this.view.setInt32(this.position, value)
    this.position += 4
  }

  writeNumber(value: number) {
    // The remainder of a negative number is negative, so 2^32 is added to it.
    const low = ((value % TWO_POW_32) + TWO_POW_32) % TWO_POW_32
    this.writeInt((value - low) / TWO_POW_32)
    this.writeInt(low)
  }

  /** A missing text is written as an empty one. */
  writeString(text?: string | null) {
    const bytes = encoder.encode(text ?? '')
    if (bytes.length > MAX_SHORT)
      throw new RangeError(`text of ${bytes.length} bytes is too long for a packet`)
    const end = this.position + SHORT_SIZE + bytes.length
    if (end > this.bytes.length) throw new RangeError('text runs past the end')
    this.writeShort(bytes.length)
    this.bytes.set(bytes, this.position)
    this.position += bytes.length
  }

  /** Copies bytes from an absolute index of another array. The position of that array stays. */
  copyFrom(source: ByteArray, startIndex: number, count: number) {
    const part = source.bytes.subarray(startIndex, startIndex + count)
    if (part.length !== count) throw new RangeError(`${count} bytes from ${startIndex} run past the end`)
    this.bytes.set(part, this.position)
    this.position += count
  }

  byteAt(index: number) {
    return this.view.getUint8(index)
  }

  toArray() {
    return Array.from(this.bytes)
  }

  private readText(count: number) {
    const end = this.position + count
    if (count < 0 || end > this.bytes.length) throw new RangeError(`text of ${count} bytes runs past the end`)
    const text = decoder.decode(this.bytes.subarray(this.position, end))
    this.position = end
    return text
  }
}
