import { ByteArray } from '../../net/ByteArray'

/** One table of the template file. It reads its rows in slices, so that a long one spreads over several frames. */
export class TemplateList {
  /** The file, from `init` until the last row is read. */
  protected _data = new ByteArray()
  private _recordCount = 0
  private _parsedCount = 0
  parseComplete = false

  /** The position must be at the table's record count. */
  init(data: ByteArray) {
    const count = data.readInt()
    if (count < 0) throw new RangeError(`a table of ${count} records`)
    this._data = data
    this._recordCount = count
    this._parsedCount = 0
    this.parseComplete = false
    if (count === 0) this.finishParse()
  }

  /** Reads the next slice. */
  parse() {
    const end = Math.min(this._parsedCount + this.getSliceSize(), this._recordCount)
    while (this._parsedCount < end) {
      this.parseItem()
      this._parsedCount++
    }
    if (this._parsedCount >= this._recordCount) this.finishParse()
  }

  /** How many records a call of `parse` reads: all of them, unless a long table says otherwise. */
  getSliceSize() {
    return this._recordCount
  }

  /** Reads one record and files it. */
  parseItem() {}

  /** A table that sorts its rows does it here. */
  finishParse() {
    this._data = new ByteArray()
    this.parseComplete = true
  }
}
