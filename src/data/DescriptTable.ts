import { facade } from '../core/roots'
import { ByteArray } from '../net/ByteArray'

/** The longer texts of the game, by their ids: explanations, dialogues, tips. */
export class DescriptTable {
  private readonly list = new Map<string, string>()

  /** Reads the compressed file. */
  init(datas: Uint8Array | ArrayBuffer) {
    const packed = new ByteArray()
    packed.initFromBytes(datas)
    const bytes = facade.stringUtils.inflate(packed)
    for (let count = bytes.readInt(); count > 0; count--) {
      const key = bytes.readString()
      this.list.set(key, bytes.readString())
    }
  }

  /** Returns an empty text if the id is missing or unknown. */
  getDescript(id?: string | number | null) {
    return this.list.get(String(id ?? ''))?.replaceAll('\\n', '\n') ?? ''
  }

  /**
   * Replaces "{0}" by the first value, "{1}" by the second and so on. Only the first occurrence of each is replaced.
   */
  getDescriptReplace(id?: string | number | null, args?: readonly unknown[] | null) {
    return (args ?? []).reduce<string>(
      (text, value, i) => text.replace(`{${i}}`, () => String(value)),
      this.getDescript(id),
    )
  }
}
