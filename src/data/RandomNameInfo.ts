import { EventDispatcher } from '../core/EventDispatcher'
import type { ByteArray } from '../net/ByteArray'
import { pickOne } from './pickOne'

/** Suggests random names for new characters. */
export class RandomNameInfo extends EventDispatcher {
  private _xingList: string[] = [] // family names
  private _ming1List: string[] = [] // given names for career 1
  private _ming2List: string[] = [] // given names for all other careers

  initData(datas: ByteArray) {
    const _unused = datas.readInt()
    this._xingList = datas.readIntString().split(',')
    this._ming1List = datas.readIntString().split(',')
    this._ming2List = datas.readIntString().split(',')
  }

  getName(career: number) {
    return `${pickOne(this._xingList)}${pickOne(career === 1 ? this._ming1List : this._ming2List)}`
  }
}
