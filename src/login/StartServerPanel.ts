import { gameData } from '../core/roots'
import type { Size } from '../engine/geometry'
import { QVListView } from '../ui/widgets/QVListView'
import { QVPanel } from '../ui/widgets/QVPanel'
import { QVTileContainer } from '../ui/widgets/QVTileContainer'
import { ServerAreaButton } from './ServerAreaButton'
import type { ServerButton } from './ServerButton'
import { ServerItemView } from './ServerItemView'
import { ServerItemView2 } from './ServerItemView2'
import type { StartController } from './StartController'

interface Grid {
  size: Readonly<Size>
  perRow: number
  cell: Readonly<Size>
}

/** Below the recommended servers. */
const LAST_SERVERS: Grid = {
  size: { width: 560, height: 240 },
  perRow: 2,
  cell: { width: 280, height: 80 },
}
const AREA_SERVERS: Grid = {
  size: { width: 560, height: 400 },
  perRow: 3,
  cell: { width: 187, height: 75 },
}

/** Where the player chooses a game server: the newest and his last ones in the first tab, then a tab for each area. */
export class StartServerPanel extends QVPanel {
  private readonly _serverScrollView = this.find('serverItemScrollView__1', QVTileContainer)
  /** Of the recommended servers. */
  private readonly places = ['itemPanel1', 'itemPanel2'].map(name => this.find(name))
  /** Between them and the ones that were used last. */
  private readonly heading = ['descLabel', 'ImageView_754757'].map(name => this.find(name))
  private readonly _btnList2: ServerAreaButton[] = []
  private _selectedBtn: ServerAreaButton | null = null
  /** The servers of the shown tab, each with what makes its button. */
  private serverList: readonly (() => ServerButton)[] = []

  constructor(private readonly _controller: StartController) {
    super('startServerChooseView.ExportJson', { mask: 100 })
    this._serverScrollView.setCallbacks(this.getItemByIndex, this.getIdByIndex, this)
    this.onPress({ backBtn: () => _controller.hideSelectServerView() })
    this.initView()
  }

  initView() {
    const { accountInfo } = gameData
    const buttonList = this.find('btnListView', QVListView)
    const areas = accountInfo.serverList.filter(({ list }) => list.length > 0)
    for (const tab of [{ name: '新服区' }, ...areas]) {
      const button = this.own(new ServerAreaButton(tab))
      button.setCallBack(this.btnCallBack, this)
      buttonList.pushBackItem(button)
      this._btnList2.push(button)
    }
    accountInfo.getNewServerList(2).forEach((server, i) => {
      const view = this.own(new ServerItemView(this._controller))
      view.setServerInfo(server)
      this.places[i]!.addChild(view, 1)
    })
    this.btnCallBack(this._btnList2[0]!)
  }

  btnCallBack(button: ServerAreaButton) {
    if (button === this._selectedBtn) return
    this._selectedBtn?.setSelect(false)
    this._selectedBtn = button
    button.setSelect(true)
    const { list } = button.getServerInfo()
    this.serverList =
      list?.map(server => () => new ServerItemView2(this._controller, server)) ?? this.listLastServers()
    for (const node of this.places) node.visible = !list
    for (const node of this.heading) node.visible = !list && this.serverList.length > 0
    this.showGrid(list ? AREA_SERVERS : LAST_SERVERS)
  }

  getItemByIndex(index: number) {
    return this.serverList[index]?.() ?? null
  }

  getIdByIndex(index: number) {
    return index < this.serverList.length ? index : -1
  }

  /** The newest one stands in for a server that is gone. */
  private listLastServers() {
    const { accountInfo } = gameData
    const servers = accountInfo.lastServer.map(({ aid, sid }) => accountInfo.getInfo(aid, sid))
    return servers
      .filter(server => server !== undefined)
      .map(server => () => {
        const view = new ServerItemView(this._controller)
        view.setServerInfo(server)
        return view
      })
  }

  private showGrid({ size, perRow, cell }: Grid) {
    this._serverScrollView.resetSize(size)
    this._serverScrollView.clearAllItems()
    this._serverScrollView.setFormat(perRow, this.serverList.length, cell, 0, 0, true)
  }
}
