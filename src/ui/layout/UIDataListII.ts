import { facade } from '../../core/roots'
import { ByteArray } from '../../net/ByteArray'
import { UIDataII } from './UIDataII'

/** Every layout of the game by its name. The file is looked through once; a layout is read when it is first shown. */
export class UIDataListII {
  private source: ByteArray | null = null
  /** Where each layout begins. */
  private readonly offsets = new Map<string, number>()
  private readonly cache = new Map<string, UIDataII>()

  /** Takes the whole packed file. */
  initFromData(bytes: Uint8Array) {
    const packed = new ByteArray()
    packed.initFromBytes(bytes)
    const source = facade.stringUtils.inflate(packed)
    this.offsets.clear()
    this.cache.clear()
    const count = source.readShort()
    console.log('文件数量', count)
    for (let i = 0; i < count; i++) {
      const name = source.readString()
      const length = source.readInt()
      console.log('路径', name, length)
      this.offsets.set(name, source.getPosition())
      source.addPosition(length)
    }
    this.source = source
  }

  isComplete() {
    return this.source !== null
  }

  getUIData(name: string) {
    const known = this.cache.get(name)
    if (known) return known
    const offset = this.offsets.get(name)
    if (offset === undefined || !this.source) return null
    this.source.setPosition(offset)
    const layout = new UIDataII().readFrom(this.source)
    this.cache.set(name, layout)
    return layout
  }
}
