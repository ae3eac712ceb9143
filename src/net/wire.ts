import { ByteArray } from './ByteArray'

// Fractions are written with as many decimals as they have, up to this many.
const MAX_DECIMALS = 6
/** Fractions are not exact in memory: 0.07 times 100 is a little more than 7. */
const ROUNDING_ERROR = 1e-7

/** Reads and writes a value of one type. Used for messages and for the rows of the template tables. */
export interface Codec<T> {
  read(bytes: ByteArray): T
  write(bytes: ByteArray, value: T): void
  /** The value of the field in a new record. */
  initial(): T
}

/** Field names with their codecs, in the order in which the fields are written. */
export type Fields = Record<string, Codec<unknown>>
/** The values that the codecs of `Fields` read and write, by field name. */
export type Values<F extends Fields> = { -readonly [K in keyof F]: F[K] extends Codec<infer T> ? T : never }

/** A record: an object that reads and writes its own fields. */
export interface WireRecord {
  readFrom(bytes: ByteArray): this
  writeTo(bytes: ByteArray): void
}

export type RecordClass<T> = new () => T

function codec<T>(initial: T, read: (b: ByteArray) => T, write: (b: ByteArray, value: T) => void): Codec<T> {
  return { read, write, initial: () => initial }
}

export const i8 = codec(
  0,
  b => b.readByte(),
  (b, v) => b.writeByte(v),
)
export const u8 = codec(
  0,
  b => b.readUByte(),
  (b, v) => b.writeByte(v),
)
export const i16 = codec(
  0,
  b => b.readShort(),
  (b, v) => b.writeShort(v),
)
export const u16 = codec(
  0,
  b => b.readUShort(),
  (b, v) => b.writeShort(v),
)
export const i32 = codec(
  0,
  b => b.readInt(),
  (b, v) => b.writeInt(v),
)
export const u32 = codec(
  0,
  b => b.readUInt(),
  (b, v) => b.writeInt(v),
)
export const num64 = codec(
  0,
  b => b.readNumber(),
  (b, v) => b.writeNumber(v),
)
export const bool = codec<boolean>(
  false,
  b => b.readBoolean(),
  (b, v) => b.writeBoolean(v),
)
export const str = codec(
  '',
  b => b.readString(),
  (b, v) => b.writeString(v),
)
/** A text that may be longer than 32767 bytes. */
export const longStr = codec('', b => b.readIntString(), writeIntString)
export const float = codec(0, b => b.readTmpFloat(), writeTmpFloat)

/** A list with its length in front. `count` is the codec of the length. */
export function list<T>(count: Codec<number>, item: Codec<T>): Codec<T[]> {
  return {
    read(bytes) {
      const length = count.read(bytes)
      if (length < 0) throw new RangeError(`list of ${length} entries`)
      return repeat(length, () => item.read(bytes))
    },
    write(bytes, values) {
      count.write(bytes, values.length)
      for (const value of values) item.write(bytes, value)
    },
    initial: () => [],
  }
}

/** A value that may be missing. A flag in front says whether it is there. */
export function optional<T>(item: Codec<T>): Codec<T | null> {
  return {
    read: bytes => (bytes.readBoolean() ? item.read(bytes) : null),
    write(bytes, value) {
      bytes.writeBoolean(value !== null)
      if (value !== null) item.write(bytes, value)
    },
    initial: () => null,
  }
}

/** A list of fixed length. Only its items are written, not the length. */
export function times<T>(length: number, item: Codec<T>): Codec<T[]> {
  return {
    read: bytes => repeat(length, () => item.read(bytes)),
    write(bytes, values) {
      for (let i = 0; i < length; i++) item.write(bytes, values[i] ?? item.initial())
    },
    initial: () => repeat(length, () => item.initial()),
  }
}

/** A plain object with these fields, in this order. */
export function struct<F extends Fields>(fields: F): Codec<Values<F>> {
  const entries = Object.entries(fields)
  const collect = (get: (field: Codec<unknown>) => unknown) =>
    Object.fromEntries(entries.map(([name, field]) => [name, get(field)])) as Values<F>
  return {
    read: bytes => collect(field => field.read(bytes)),
    write(bytes, values: Record<string, unknown>) {
      for (const [name, field] of entries) field.write(bytes, values[name])
    },
    initial: () => collect(field => field.initial()),
  }
}

/** An array of values of different types. */
export function tuple<T extends unknown[]>(...items: { [K in keyof T]: Codec<T[K]> }): Codec<T> {
  return {
    read: bytes => items.map(item => item.read(bytes)) as T,
    write(bytes, values) {
      for (let i = 0; i < items.length; i++) items[i]!.write(bytes, values[i])
    },
    initial: () => items.map(item => item.initial()) as T,
  }
}

/** A plain loop is several times faster than `Array.from`, and tens of thousands of template rows are read with it. */
function repeat<T>(length: number, make: () => T) {
  const values: T[] = []
  for (let i = 0; i < length; i++) values.push(make())
  return values
}

/** A value that is written in another form, for example a point as a text. */
export function mapped<W, T>(wire: Codec<W>, toValue: (w: W) => T, toWire: (value: T) => W): Codec<T> {
  return {
    read: bytes => toValue(wire.read(bytes)),
    write: (bytes, value) => wire.write(bytes, toWire(value)),
    initial: () => toValue(wire.initial()),
  }
}

/** A fraction that is written as an integer, multiplied by `factor`. */
export function scaled(wire: Codec<number>, factor: number): Codec<number> {
  return mapped(
    wire,
    stored => stored / factor,
    value => Math.round(value * factor),
  )
}

/** A record as the field of another one. When writing, a plain object with the same fields will do, too. */
export function record<T extends WireRecord>(type: RecordClass<T>): Codec<T> {
  return {
    read: bytes => new type().readFrom(bytes),
    write: (bytes, value) => ('writeTo' in value ? value : filled<T>(type, value)).writeTo(bytes),
    initial: () => new type(),
  }
}

class EmptyRecord implements WireRecord {
  readFrom(_bytes: ByteArray) {
    return this
  }

  writeTo(_bytes: ByteArray) {}
}

/**
 * Creates the base class of a record with these fields, which are read and written in this order. The fields of a
 * `base` record come first. A record whose later fields depend on earlier ones overrides `readFrom` and `writeTo`.
 */
export function wireRecord<F extends Fields>(fields: F): RecordClass<Values<F> & WireRecord>
export function wireRecord<F extends Fields, B extends WireRecord>(
  fields: F,
  base: RecordClass<B>,
): RecordClass<Values<F> & B>
export function wireRecord(fields: Fields, base: RecordClass<WireRecord> = EmptyRecord) {
  const names = Object.keys(fields)
  const codecs = Object.values(fields)
  const count = names.length
  return class extends base {
    [name: string]: unknown

    constructor() {
      super()
      for (let i = 0; i < count; i++) this[names[i]!] = codecs[i]!.initial()
    }

    override readFrom(bytes: ByteArray) {
      super.readFrom(bytes)
      for (let i = 0; i < count; i++) this[names[i]!] = codecs[i]!.read(bytes)
      return this
    }

    override writeTo(bytes: ByteArray) {
      super.writeTo(bytes)
      for (let i = 0; i < count; i++) codecs[i]!.write(bytes, this[names[i]!])
    }
  }
}

/** Returns the bytes that `write` writes. `capacity` limits their number. */
export function packed(write: (bytes: ByteArray) => void, capacity = 1 << 20): Uint8Array {
  const bytes = new ByteArray(capacity)
  write(bytes)
  return bytes.getBuffer().slice(0, bytes.getPosition())
}

/** A new record with these values. All other fields keep their initial values. */
export function filled<T extends object>(type: RecordClass<T>, values: Partial<T>): T {
  return Object.assign(new type(), values)
}

function writeIntString(bytes: ByteArray, text: string) {
  const encoded = new TextEncoder().encode(text)
  bytes.writeInt(encoded.length)
  const source = new ByteArray()
  source.initFromBytes(encoded)
  bytes.copyFrom(source, 0, encoded.length)
}

function writeTmpFloat(bytes: ByteArray, value: number) {
  const decimals = countDecimals(value)
  bytes.writeInt(Math.round(value * 10 ** decimals))
  bytes.writeByte(decimals)
}

function countDecimals(value: number) {
  for (let decimals = 0; decimals < MAX_DECIMALS; decimals++) {
    const scaledValue = value * 10 ** decimals
    if (Math.abs(scaledValue - Math.round(scaledValue)) <= ROUNDING_ERROR) return decimals
  }
  return MAX_DECIMALS
}
