import { gameData } from '../core/roots'
import type { Size } from '../engine/geometry'
import { QVListView } from '../ui/widgets/QVListView'
import { QVPanel } from '../ui/widgets/QVPanel'
import { QVTileContainer } from '../ui/widgets/QVTileContainer'
import { ServerAreaButton } from './ServerAreaButton'
import type { ServerButton } from './ServerButton'
import type { ServerItem } from './ServerItem'
import { ServerItemView } from './ServerItemView'
import { ServerItemView2 } from './ServerItemView2'
import type { StartController } from './StartController'

interface Grid {
  size: Readonly<Size>
  perRow: number
  cell: Readonly<Size>
}

/** The servers that the player used last are below the recommended ones, so they have less room. */
const LAST_SERVERS_GRID: Grid = {
  size: { width: 560, height: 240 },
  perRow: 2,
  cell: { width: 280, height: 80 },
}
const AREA_SERVERS_GRID: Grid = {
  size: { width: 560, height: 400 },
  perRow: 3,
  cell: { width: 187, height: 75 },
}

/**
 * The server selection. The first tab shows the newest servers and those that the player used last. Each area has a tab
 * of its own.
 */
export class StartServerPanel extends QVPanel {
  private readonly _serverScrollView = this.find('serverItemScrollView__1', QVTileContainer)
  /** Places in the layout for the recommended servers. */
  private readonly recommendedPlaces = ['itemPanel1', 'itemPanel2'].map(name => this.find(name))
  /** The heading above the servers that the player used last. */
  private readonly lastServersHeading = ['descLabel', 'ImageView_754757'].map(name => this.find(name))
  /** The buttons of the tabs. */
  private readonly _btnList2: ServerAreaButton[] = []
  private _selectedBtn: ServerAreaButton | null = null
  /** Functions that create the buttons of the current tab. */
  private buttonMakers: readonly (() => ServerButton)[] = []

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
      const view = this.own(this.makeServerView(server))
      this.recommendedPlaces[i]!.addChild(view, 1)
    })
    this.btnCallBack(this._btnList2[0]!)
  }

  btnCallBack(button: ServerAreaButton) {
    if (button === this._selectedBtn) return
    this._selectedBtn?.setSelect(false)
    this._selectedBtn = button
    button.setSelect(true)
    const { list } = button.getServerInfo()
    if (list) this.showArea(list)
    else this.showNewAndLastServers()
  }

  getItemByIndex(index: number) {
    return this.buttonMakers[index]?.() ?? null
  }

  getIdByIndex(index: number) {
    return index < this.buttonMakers.length ? index : -1
  }

  private showArea(servers: readonly ServerItem[]) {
    this.buttonMakers = servers.map(server => () => new ServerItemView2(this._controller, server))
    for (const node of [...this.recommendedPlaces, ...this.lastServersHeading]) node.visible = false
    this.showGrid(AREA_SERVERS_GRID)
  }

  private showNewAndLastServers() {
    this.buttonMakers = this.listLastServers().map(server => () => this.makeServerView(server))
    for (const node of this.recommendedPlaces) node.visible = true
    for (const node of this.lastServersHeading) node.visible = this.buttonMakers.length > 0
    this.showGrid(LAST_SERVERS_GRID)
  }

  private makeServerView(server: ServerItem) {
    const view = new ServerItemView(this._controller)
    view.setServerInfo(server)
    return view
  }

  /** The servers that the player used last. The newest server replaces one that no longer exists. */
  private listLastServers() {
    const { accountInfo } = gameData
    return accountInfo.lastServer
      .map(({ aid, sid }) => accountInfo.getInfo(aid, sid))
      .filter(server => server !== undefined)
  }

  private showGrid({ size, perRow, cell }: Grid) {
    this._serverScrollView.resetSize(size)
    this._serverScrollView.clearAllItems()
    this._serverScrollView.setFormat(perRow, this.buttonMakers.length, cell, 0, 0, true)
  }
}
