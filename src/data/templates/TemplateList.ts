import { ByteArray } from '../../net/ByteArray'

/** A table of the template file. Long tables are read in slices over several frames. */
export class TemplateList {
  /** The file while the table is being read, then an empty array. */
  protected _data = new ByteArray()
  private _recordCount = 0
  private _parsedCount = 0
  parseComplete = false

  /** Begins to read the table. The position of `data` must be at its row count. */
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

  /** The number of rows that a call of `parse` reads. Long tables override this. */
  getSliceSize() {
    return this._recordCount
  }

  /** Reads a row and stores it. */
  parseItem() {}

  /** Called after the last row. Some tables override this to sort their rows. */
  finishParse() {
    this._data = new ByteArray()
    this.parseComplete = true
  }
}
