import { QVSprite } from '../ui/widgets/QVSprite'
import { ServerButton } from './ServerButton'
import type { ServerItem } from './ServerItem'
import type { StartController } from './StartController'

/** Flags by server state: 1 and 3 are new servers, 2 are crowded ones. */
const FLAG_BY_STATE: Readonly<Record<number, string>> = {
  1: 'flag/ui_serverStateFlag1.png',
  2: 'flag/ui_serverStateFlag2.png',
  3: 'flag/ui_serverStateFlag1.png',
}

/** A recommended or recently used server, with a flag for its state. */
export class ServerItemView extends ServerButton {
  constructor(controller: StartController) {
    super('startServerItem1.ExportJson', controller)
  }

  override setServerInfo(server: ServerItem) {
    super.setServerInfo(server)
    const flag = FLAG_BY_STATE[server.state]
    const image = this.find('stateImg', QVSprite)
    image.visible = flag !== undefined
    if (flag) image.setFrame(flag)
  }

  getHasInfo() {
    return this._serverItemInfo !== undefined
  }
}
