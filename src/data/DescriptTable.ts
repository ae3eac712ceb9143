import { facade } from '../core/roots'
import { ByteArray } from '../net/ByteArray'

/** The longer texts of the game, by their ids: explanations, dialogues, tips. */
export class DescriptTable {
  private readonly list = new Map<string, string>()

  /** Given the packed file. */
  init(datas: Uint8Array | ArrayBuffer) {
    const packed = new ByteArray()
    packed.initFromBytes(datas)
    const bytes = facade.stringUtils.inflate(packed)
    for (let count = bytes.readInt(); count > 0; count--) {
      const key = bytes.readString()
      this.list.set(key, bytes.readString())
    }
  }

  /** The empty text for what is missing. */
  getDescript(id?: string | number | null) {
    return this.list.get(String(id ?? ''))?.replaceAll('\\n', '\n') ?? ''
  }

  /** Puts the values into the placeholders, one after the other and each only once. */
  getDescriptReplace(id?: string | number | null, args?: readonly unknown[] | null) {
    return (args ?? []).reduce<string>(
      (text, value, i) => text.replace(`{${i}}`, () => String(value)),
      this.getDescript(id),
    )
  }
}
