import { onClickInList } from '../ui/common/onClick'
import { QVImageView } from '../ui/widgets/QVImageView'
import { QVLabel } from '../ui/widgets/QVLabel'
import { QVNode } from '../ui/widgets/QVNode'
import type { ServerArea } from './ServerArea'

/** An area, or the tab with the newest servers, which is no area and only has a name. */
export type ServerTab = ServerArea | { readonly name: string; readonly list?: undefined }

type TabCallback = (button: ServerAreaButton) => unknown

/** A tab of the server selection. */
export class ServerAreaButton extends QVNode {
  private readonly _areaBtn = this.find('areaBtn__1', QVImageView)
  private _callBack: TabCallback | null = null
  /** The `this` of the callback. */
  private _executor: unknown = null

  constructor(private readonly _serverInfo: ServerTab) {
    super('startServerBtn.ExportJson')
    this.find('titleLabel', QVLabel).text = _serverInfo.name
    onClickInList(this._areaBtn, () => this._callBack?.call(this._executor, this), this)
  }

  setCallBack(callback: TabCallback, executor: unknown) {
    this._callBack = callback
    this._executor = executor
  }

  getServerInfo() {
    return this._serverInfo
  }

  setSelect(isSelected: boolean) {
    this._areaBtn.setFrame(isSelected ? 'btn/ui_btn1_2.png' : 'btn/ui_btn1_1.png')
  }
}
