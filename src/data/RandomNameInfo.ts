import { EventDispatcher } from '../core/EventDispatcher'
import type { ByteArray } from '../net/ByteArray'
import { pickOne } from './pickOne'

/** Proposes names to new players. */
export class RandomNameInfo extends EventDispatcher {
  private _xingList: string[] = []
  /** Given names for the first career, and for the others. */
  private _ming1List: string[] = []
  private _ming2List: string[] = []

  initData(datas: ByteArray) {
    datas.readInt()
    this._xingList = datas.readIntString().split(',')
    this._ming1List = datas.readIntString().split(',')
    this._ming2List = datas.readIntString().split(',')
  }

  getName(career: number) {
    return `${pickOne(this._xingList)}${pickOne(career === 1 ? this._ming1List : this._ming2List)}`
  }
}
