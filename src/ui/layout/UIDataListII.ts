import { facade } from '../../core/roots'
import { ByteArray } from '../../net/ByteArray'
import { UIDataII } from './UIDataII'

/** All layouts of the game, in one packed file. A layout is parsed when it is first needed. */
export class UIDataListII {
  private source: ByteArray | null = null
  /** The position of each layout in the file. */
  private readonly offsets = new Map<string, number>()
  private readonly cache = new Map<string, UIDataII>()

  /** Unpacks the file and finds the position of each layout. */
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
    const cached = this.cache.get(name)
    if (cached) return cached
    const offset = this.offsets.get(name)
    if (offset === undefined || !this.source) return null
    this.source.setPosition(offset)
    const layout = new UIDataII().readFrom(this.source)
    this.cache.set(name, layout)
    return layout
  }
}
