import { gameData } from '../core/roots'
import { onClickInList } from '../ui/common/onClick'
import { QVImageView } from '../ui/widgets/QVImageView'
import { QVLabel } from '../ui/widgets/QVLabel'
import { QVNode } from '../ui/widgets/QVNode'
import { QVSprite } from '../ui/widgets/QVSprite'
import type { ServerItem } from './ServerItem'
import type { StartController } from './StartController'

/** A button that chooses a server and closes the server selection. */
export abstract class ServerButton extends QVNode {
  protected _serverItemInfo?: ServerItem

  constructor(
    layoutName: string,
    private readonly _controller: StartController,
  ) {
    super(layoutName)
    onClickInList(this.find('serverBtn__1', QVImageView), this.chooseServer, this)
  }

  setServerInfo(server: ServerItem) {
    this._serverItemInfo = server
    this.find('serverName', QVLabel).text = server.name
    const icon = server.isUnderMaintenance ? 3 : 2
    this.find('stateIcon', QVSprite).setFrame(`icon/ui_serverStateIcon${icon}.png`)
  }

  private chooseServer() {
    gameData.accountInfo.setCurrent(this._serverItemInfo)
    this._controller.hideSelectServerView()
  }
}
