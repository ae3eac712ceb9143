const HIGH = 4294967296

/** Strict, so that a damaged text is noticed, and a leading byte-order mark stays part of the text. */
const decoder = new TextDecoder('utf-8', { fatal: true, ignoreBOM: true })
const encoder = new TextEncoder()

/** Reads and writes big-endian values at one position that moves on: packets, packed files, records. */
export class ByteArray {
  private bytes: Uint8Array = new Uint8Array(0)
  private view = new DataView(this.bytes.buffer)
  private position = 0

  constructor(size = 0) {
    if (size > 0) this.initFromBytes(new Uint8Array(size))
  }

  /** Takes the bytes as its storage, without a copy. */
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

  /** A signed 64-bit number; digits above 2^53 are lost. */
  readNumber() {
    const high = this.readInt()
    return high * HIGH + this.readUInt()
  }

  /** A whole number and the power of ten that divides it. */
  readTmpFloat() {
    const mantissa = this.readInt()
    return mantissa / 10 ** this.readByte()
  }

  readString() {
    return this.readText(this.readShort())
  }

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
    const low = ((value % HIGH) + HIGH) % HIGH
    this.writeInt((value - low) / HIGH)
    this.writeInt(low)
  }

  /** A missing text is written as an empty one. */
  writeString(text?: string | null) {
    const bytes = encoder.encode(text ?? '')
    if (bytes.length > 0x7fff) throw new RangeError(`text of ${bytes.length} bytes is too long for a packet`)
    if (this.position + 2 + bytes.length > this.bytes.length) throw new RangeError('text runs past the end')
    this.writeShort(bytes.length)
    this.bytes.set(bytes, this.position)
    this.position += bytes.length
  }

  /** Copies from an absolute index of another one, whose position stays. */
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
